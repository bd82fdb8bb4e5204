/*
 * Fills a panel with emojis and phrases from the config, scales it open and shut, and passes on
 * the id of a pick. A click goes from the UIButton to InGameEmojiChatButton, which adds its stored
 * id, and on to the panel, which raises its own event and closes. The panel listens to its buttons
 * only from the end of the opening to the start of the closing. SetupEmojis just stores the ids,
 * so they appear with the next ShowPanel.
 */
#include "screens/match/chat/InGameEmojiChatPanel.h"

#include <optional>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "model/match/EmojiChat.h"
#include "resources/ResourceSystem.h"
#include "ui/widgets/UIButton.h"

using Client::ConfigLocator;
using Shared::Messages::EmojiChat::EmojiConfig;

namespace UISystem {

EmojiLook::EmojiLook(const Shared::Messages::EmojiChat::Emoji& emoji)
{
    if (!emoji.Visual.empty())
        Picture = ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
            Client::EntityTemplatesHolder::GetPathToEmojiIcon(emoji.Visual));
    if (!emoji.Message.empty())
        Message = Client::Localization::GetTranslation(emoji.Message);
    // Words make up for a picture that did not load: such an emoji is shown as a phrase and does
    // not count as missing.
    IsMissing = !emoji.Visual.empty() && !Picture && Message.empty();
}

// --- A button

void InGameEmojiChatButton::SetupEmoji(const Engine::Text& id, const EmojiLook& look)
{
    _emojiId = id;
    if (_label)
        _label->SetText(look.Message);
    if (_imgEmoji)
        _imgEmoji->SetSprite(look.Picture);
}

void InGameEmojiChatButton::OnEnabled()
{
    _subscriptions.Add(_button->Command().OnClick, {*this, &InGameEmojiChatButton::OnClick});
}

// The listeners get a copy of the id, so one that calls SetupEmoji meanwhile does not change it
// for the others.
void InGameEmojiChatButton::OnClick(UIButton& /*button*/) { OnEmojiClicked.Raise(Engine::Text(_emojiId)); }

// --- The panel

void InGameEmojiChatPanel::SetupEmojis(Ids emojiIds, Ids phraseIds)
{
    _emojiIds = std::move(emojiIds);
    _phrasesIds = std::move(phraseIds);
}

void InGameEmojiChatPanel::Fill(const Buttons& buttons, const Ids& ids)
{
    const auto config = ConfigLocator::BorrowTypedConfig<EmojiConfig>();
    for (size_t i = 0; i < buttons.size(); ++i) {
        // Buttons and ids pair up by index. With 6 buttons and 4 ids the last two buttons are
        // switched off, and an id without a usable emoji leaves a gap that later ids do not fill.
        const auto emoji = config && i < ids.size() ? config->GetEmoji(ids[i]) : nullptr;
        const auto look = emoji ? std::optional<EmojiLook>(*emoji) : std::nullopt;
        const bool isOffered = look && !look->IsMissing;
        buttons[i]->Owner()->SetActive(isOffered);
        if (isOffered)
            buttons[i]->SetupEmoji(emoji->Id, *look);
    }
}

void InGameEmojiChatPanel::ShowPanel()
{
    _isOpen = true;
    Owner()->SetActive(true);
    Fill(_btnEmojis, _emojiIds);
    Fill(_btnPhrases, _phrasesIds);
    Move(/*isOpening=*/true, {*this, &InGameEmojiChatPanel::OnOpened});
}

void InGameEmojiChatPanel::HidePanel()
{
    // The buttons go deaf before the closing starts, so a second click during the movement is not
    // sent as another pick.
    _subscriptions.Clear();
    const bool wasOpen = std::exchange(_isOpen, false);
    if (!Owner()->IsActive())
        OnClosed();
    else if (wasOpen) // A panel that closes already goes on closing.
        Move(/*isOpening=*/false, {*this, &InGameEmojiChatPanel::OnClosed});
}

void InGameEmojiChatPanel::Move(bool isOpening, Engine::Action<> onEnd)
{
    constexpr float SECONDS = 0.2f;
    constexpr float CLOSED_SCALE = 0.0001f;
    // A closing movement left running would fight the new one over the scale, and its OnClosed
    // would switch off a panel that has just been opened again.
    if (_movement)
        _movement->Kill();
    const float from = isOpening ? CLOSED_SCALE : 1.0f;
    _animatedPanel->SetLocalScale({from, from, from});
    const auto movement = ScaleTo(*_animatedPanel, isOpening ? 1.0f : CLOSED_SCALE, SECONDS);
    movement->From({from, from, from}).OnCompleted(std::move(onEnd));
    if (isOpening && !_animationCurve.Empty()) // The curve's overshoot would turn a closing panel inside out.
        movement->SetEase(_animationCurve);
    _movement = movement;
}

void InGameEmojiChatPanel::OnOpened()
{
    // Opening twice without a close between would otherwise subscribe twice, and report each pick
    // twice.
    _subscriptions.Clear();
    _subscriptions.Add(_btnClose->Command().OnClick, {*this, &InGameEmojiChatPanel::OnCloseClick});
    for (const Buttons* buttons : {&_btnEmojis, &_btnPhrases})
        for (const auto& button : *buttons)
            _subscriptions.Add(button->OnEmojiClicked, {*this, &InGameEmojiChatPanel::OnPicked});
}

void InGameEmojiChatPanel::OnPicked(const Engine::Text& emojiId)
{
    OnEmojiClicked.Raise(emojiId);
    HidePanel();
}

} // namespace UISystem
