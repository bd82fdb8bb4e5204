#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Image;
class Label;
class Sprite;
class Tween;
} // namespace Engine
namespace Shared::Messages::EmojiChat {
struct Emoji;
}

namespace UISystem {

class UIButton;

/// The look of an emoji: a picture, or words.
struct EmojiLook {
    explicit EmojiLook(const Shared::Messages::EmojiChat::Emoji& emoji);

    std::shared_ptr<Engine::Sprite> Picture; ///< The emoji's picture, which is null for a phrase.
    std::string Message;
    bool IsMissing = false; ///< The emoji is a picture, and there is none.
};

class InGameEmojiChatButton final : public Engine::Behaviour {
public:
    Engine::Event<const Engine::Text&> OnEmojiClicked;

    void SetupEmoji(const Engine::Text& id, const EmojiLook& look);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_button), OPTIONAL(_label), OPTIONAL(_imgEmoji))

private:
    void OnClick(UIButton&);

    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::Label> _label;
    Engine::Ref<Engine::Image> _imgEmoji;
    Engine::Text _emojiId;
    Engine::Subscriptions _subscriptions;
};

/// The panel with everything that the player can say. It pops open, and closes with a pick.
class InGameEmojiChatPanel final : public Engine::Behaviour {
public:
    using Ids = std::vector<Engine::Text>;

    Engine::Event<const Engine::Text&> OnEmojiClicked;

    void SetupEmojis(Ids emojiIds, Ids phraseIds);
    void ShowPanel();
    void HidePanel();

    FIELDS(FIELD(_btnClose), FIELD(_animatedPanel), FIELD(_btnEmojis, 6), FIELD(_btnPhrases, 4), FIELD(_animationCurve))

private:
    using Buttons = Engine::List<Engine::Ref<InGameEmojiChatButton>>;

    static void Fill(const Buttons& buttons, const Ids& ids);
    void Move(bool isOpening, Engine::Action<> onEnd);
    void OnOpened();
    void OnClosed() { Owner()->SetActive(false); }
    void OnCloseClick(UIButton&) { HidePanel(); }
    void OnPicked(const Engine::Text& emojiId);

    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::SceneObject> _animatedPanel;
    Buttons _btnEmojis;
    Buttons _btnPhrases;
    Engine::Curve _animationCurve;

    Ids _emojiIds;
    Ids _phrasesIds;
    bool _isOpen = true; ///< The panel counts as open before it was first hidden.
    std::shared_ptr<Engine::Tween> _movement; ///< The latest movement.
    Engine::Subscriptions _subscriptions; ///< The subscriptions while the panel is open.
};

} // namespace UISystem
