#pragma once

#include <memory>
#include <string>

#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Image;
class Label;
class Rectangle;
class Tween;
} // namespace Engine

namespace UISystem {

struct EmojiLook;

/// The bubble that shows what one side has said, for as long as it takes to read.
class InGameEmojiChatBubble final : public Engine::Behaviour {
public:
    static constexpr float SHOW_DURATION = 2.0f; ///< seconds

    Engine::Event<> OnHide;

    /// Shows an emoji whose middle is at a place in the world. Without a duration it stays for the usual one.
    void ShowEmoji(Engine::Vector3 position, const EmojiLook& look, float showDuration);
    /// Answers whether the bubble neither grows nor shrinks.
    bool IsTweenerCompleted() const { return _isTweenerCompleted; }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_imgEmoji), FIELD(_lblMessage), FIELD(_openAnimationCurve))

private:
    void Move(bool isOpening, Engine::Action<> onEnd);
    void OnShown();
    void Hide();
    void OnHidden();

    Engine::Ref<Engine::Image> _imgEmoji;
    Engine::Ref<Engine::Label> _lblMessage;
    Engine::Curve _openAnimationCurve;
    float _showDuration = SHOW_DURATION;
    bool _isTweenerCompleted = true;
    std::shared_ptr<Engine::Tween> _movement;
};

/// The bubbles of both sides, which go with the faces that they belong to. A bubble that still shows something takes
/// nothing new.
class InGameEmojiChatOutput final : public Engine::Behaviour {
public:
    /// Sets the places from which the two faces speak.
    void Init(Engine::Rectangle* playerEmojiRoot, Engine::Rectangle* opponentEmojiRoot);
    void ShowPlayerEmoji(const Engine::Text& emojiId, float showDuration = 0.0f);
    void ShowOpponentEmoji(const Engine::Text& emojiId, float showDuration = 0.0f);

    void OnLateUpdate() override;

    FIELDS(FIELD(_playerBubble), FIELD(_oppBubble))

private:
    static void Show(InGameEmojiChatBubble& bubble, const Engine::Rectangle* root, const Engine::Text& emojiId,
                     float showDuration);

    Engine::Ref<InGameEmojiChatBubble> _playerBubble;
    Engine::Ref<InGameEmojiChatBubble> _oppBubble;
    Engine::Ref<Engine::Rectangle> _playerEmojiRoot;
    Engine::Ref<Engine::Rectangle> _opponentEmojiRoot;
};

} // namespace UISystem
