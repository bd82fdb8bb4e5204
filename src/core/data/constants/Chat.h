#pragma once

#include <array>

/// What players can say in a match.
namespace Game::Constants {

inline constexpr float DELAY_AFTER_EMOJI_SENDED = 3.0f; ///< seconds

inline constexpr std::array DefaultChatEmojiIds{"emoji_angry", "emoji_cool",   "emoji_cry",
                                                "emoji_lol",   "emoji_thanks", "emoji_hello"};
inline constexpr std::array DefaultChatPhraseIds{"emoji_nice_shot", "emoji_good_luck", "emoji_oops", "emoji_good_game"};

} // namespace Game::Constants
