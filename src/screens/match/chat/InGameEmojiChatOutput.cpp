/*
 * Shows what either side says in a bubble that grows, stays for a while and shrinks away.
 * InGameEmojiChatOutput looks the emoji up in the config and hands its look to the bubble of that
 * side. From there the bubble runs by itself: switching its object on starts the growth, the end
 * of the growth schedules Hide, and the end of the shrinking raises OnHide and switches the object
 * off. An active object therefore stands for a busy bubble. Init has to come first, because
 * nothing is shown without a root.
 */
#include "screens/match/chat/InGameEmojiChatOutput.h"

#include "core/data/ConfigLocator.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "foundation/Director.h"
#include "model/match/EmojiChat.h"
#include "screens/match/chat/InGameEmojiChatPanel.h"

using Client::ConfigLocator;
using Shared::Messages::EmojiChat::EmojiConfig;

namespace UISystem {

// --- A bubble

void InGameEmojiChatBubble::ShowEmoji(Engine::Vector3 position, const EmojiLook& look, float showDuration)
{
    constexpr float PICTURE_WIDTH = 214.0f;
    constexpr float PHRASE_WIDTH = 374.0f;
    constexpr float HEIGHT = 123.1708984375f;
    constexpr float HEIGHT_OF_TWO_LINES = 157.0f;
    constexpr float TEXT_SIZE = 40.0f;
    constexpr float TEXT_SIZE_OF_TWO_LINES = 36.0f;

    // Zero or less, such as the default of ShowPlayerEmoji, gives the usual 2 seconds. The time
    // counts from the end of the growth, not from this call.
    _showDuration = showDuration > 0.0f ? showDuration : SHOW_DURATION;
    Owner()->SetPosition(position);
    const bool hasPicture = look.Picture != nullptr;
    _imgEmoji->Owner()->SetActive(hasPicture);
    _lblMessage->Owner()->SetActive(!hasPicture);
    Engine::Rectangle& area = Engine::Rectangle::Of(*Owner());
    if (hasPicture) {
        _imgEmoji->SetSprite(look.Picture);
        area.SetSize({PICTURE_WIDTH, HEIGHT});
    } else {
        // Either form of a line break makes the phrase smaller and its bubble higher: the text
        // goes from 40 to 36, the height from about 123 to 157.
        const bool hasTwoLines =
            look.Message.find('\n') != std::string::npos || look.Message.find("<br>") != std::string::npos;
        _lblMessage->SetText(look.Message);
        _lblMessage->SetFontSize(hasTwoLines ? TEXT_SIZE_OF_TWO_LINES : TEXT_SIZE);
        area.SetSize({PHRASE_WIDTH, hasTwoLines ? HEIGHT_OF_TWO_LINES : HEIGHT});
    }
    // This comes last, because OnEnabled starts the growth and the content and size must be in
    // place by then.
    Owner()->SetActive(true);
}

void InGameEmojiChatBubble::OnEnabled() { Move(/*isOpening=*/true, {*this, &InGameEmojiChatBubble::OnShown}); }

void InGameEmojiChatBubble::OnDisabled()
{
    // A Hide that stayed scheduled would shrink a bubble that is already off, or cut the next
    // emoji short.
    Director::Instance().StateScheduler().Unschedule({*this, &InGameEmojiChatBubble::Hide});
    if (_movement)
        _movement->Kill();
}

void InGameEmojiChatBubble::Move(bool isOpening, Engine::Action<> onEnd)
{
    constexpr float SECONDS = 0.15f;
    constexpr float CLOSED_SCALE = 0.00001f;
    _isTweenerCompleted = false;
    const float from = isOpening ? CLOSED_SCALE : 1.0f;
    // The starting scale is set right away, so that the old size is not seen before the tween
    // takes its first step.
    Owner()->SetLocalScale({from, from, from});
    const auto movement = ScaleTo(*Owner(), isOpening ? 1.0f : CLOSED_SCALE, SECONDS);
    movement->From({from, from, from}).OnCompleted(std::move(onEnd));
    if (isOpening && !_openAnimationCurve.Empty()) // The curve's overshoot would turn a closing bubble inside out.
        movement->SetEase(_openAnimationCurve);
    _movement = movement;
}

void InGameEmojiChatBubble::OnShown()
{
    _isTweenerCompleted = true;
    Director::Instance().StateScheduler().Schedule({*this, &InGameEmojiChatBubble::Hide}, _showDuration);
}

void InGameEmojiChatBubble::Hide() { Move(/*isOpening=*/false, {*this, &InGameEmojiChatBubble::OnHidden}); }

void InGameEmojiChatBubble::OnHidden()
{
    _isTweenerCompleted = true;
    // The object is still active here, so an emoji that a listener asks for from within OnHide is
    // turned away by Show.
    OnHide.Raise();
    Owner()->SetActive(false);
}

// --- Both sides

void InGameEmojiChatOutput::Init(Engine::Rectangle* playerEmojiRoot, Engine::Rectangle* opponentEmojiRoot)
{
    _playerEmojiRoot = playerEmojiRoot;
    _opponentEmojiRoot = opponentEmojiRoot;
}

void InGameEmojiChatOutput::ShowPlayerEmoji(const Engine::Text& emojiId, float showDuration)
{
    Show(*_playerBubble, _playerEmojiRoot.Get(), emojiId, showDuration);
}

void InGameEmojiChatOutput::ShowOpponentEmoji(const Engine::Text& emojiId, float showDuration)
{
    Show(*_oppBubble, _opponentEmojiRoot.Get(), emojiId, showDuration);
}

void InGameEmojiChatOutput::OnLateUpdate()
{
    // The place is taken anew each time, so a visible bubble stays with a root that moves.
    for (const auto& [bubble, root] :
         {std::pair(_playerBubble.Get(), _playerEmojiRoot.Get()), {_oppBubble.Get(), _opponentEmojiRoot.Get()}})
        if (bubble && root && bubble->Owner()->IsActiveSelf())
            bubble->Owner()->SetPosition(root->WorldCenter());
}

void InGameEmojiChatOutput::Show(InGameEmojiChatBubble& bubble, const Engine::Rectangle* root,
                                 const Engine::Text& emojiId, float showDuration)
{
    // An emoji that comes while the bubble is busy is dropped, not queued.
    if (bubble.Owner()->IsActiveSelf() || !root)
        return;
    const auto config = ConfigLocator::BorrowTypedConfig<EmojiConfig>();
    if (const auto emoji = config ? config->GetEmoji(emojiId) : nullptr)
        if (const EmojiLook look(*emoji); !look.IsMissing)
            bubble.ShowEmoji(root->WorldCenter(), look, showDuration);
}

} // namespace UISystem
