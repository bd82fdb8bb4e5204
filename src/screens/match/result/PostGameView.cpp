/*
 * Fills the players' panels and the score rows of the result window from values that the caller
 * hands over. It keeps only the player's id, which a click on the panel's button passes on.
 */
#include "screens/match/result/PostGameView.h"

#include <algorithm>

#include "core/data/LocalConfigHolder.h"
#include "core/data/ProgressVisuals.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void PostGameUserPic::OnEnabled()
{
    // The id is read at the click, so Setup may come after the panel was enabled.
    if (_btnProfile)
        _subscriptions.Add(_btnProfile->Command().OnClick, [this](UIButton&) { OnProfileClick.Raise(_playerId); });
}

void PostGameUserPic::Setup(const Engine::Text& playerId, std::string_view name, std::string_view avatarId,
                            int32_t currentRating, int32_t previousRating,
                            const std::shared_ptr<Engine::Sprite>& consumableIcon, bool isPremium)
{
    _playerId = playerId;
    _lblNick->Setup(name, isPremium);
    _lblPreviousRating->SetText(std::to_string(std::max(previousRating, 0)));
    _lblCurrentRating->SetText(std::to_string(currentRating));
    _lblCurrentRating->SetColor(currentRating > previousRating       ? _clrMore
                                    : currentRating < previousRating ? _clrLess
                                                                     : Engine::Color::WHITE);
    // An avatar that the config does not know leaves the picture as it is.
    if (const auto* avatar = Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarData(avatarId))
        _avatar->SetSprite(avatar->AvatarTexture);
    // Without a booster's icon the images are hidden.
    for (const auto& image : _imgConsumables) {
        image->SetSprite(consumableIcon);
        image->Owner()->SetActive(consumableIcon != nullptr);
    }
}

void PostGameScore::SetThrowInfos(const MatchFrameInfos& throwInfos, const Engine::Text& playerId)
{
    // Every slot is reset first, so frames missing from the data keep the dash.
    for (const auto& row : {_slots, _opponentSlots})
        for (const auto& slot : row)
            slot->SetText("–"); // Nobody came to play these frames.
    int32_t playerTotal = 0, opponentTotal = 0;
    for (const auto& [id, frames] : throwInfos) {
        // Whoever is not the given player counts towards the opponent's row and total.
        const auto& slots = id == playerId ? _slots : _opponentSlots;
        int32_t& total = id == playerId ? playerTotal : opponentTotal;
        for (size_t i = 0; i < frames.size(); ++i) {
            const int32_t score = frames[i].FullScore();
            total += score;
            // Frames beyond the row still count: with three slots and scores of 10, 9, 8 and 10,
            // three are shown and the total is 37.
            if (i < slots.size())
                slots[i]->SetText(std::to_string(score));
        }
    }
    _playerTotal->SetText(std::to_string(playerTotal));
    _opponentTotal->SetText(std::to_string(opponentTotal));
}

} // namespace UISystem
