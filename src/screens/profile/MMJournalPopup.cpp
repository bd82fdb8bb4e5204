/*
 * Plays one message as a single timeline of about 2.7 seconds: the popup drops into view, rests
 * for reading and sinks out below. Show switches the object on and builds the timeline, whose end
 * calls Hide to switch it off and raise OnHide.
 */
#include "screens/profile/MMJournalPopup.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTweens.h"

using namespace Engine;

namespace UISystem {

namespace {

struct Pose {
    float Height; ///< The height in units of the parent.
    float Scale;
    float BackAlpha;
    float TextAlpha;
};
constexpr Pose ABOVE{364.0f, 1.15f, 0.0f, 0.0f};
constexpr Pose SEEN{164.0f, 1.0f, 0.5f, 1.0f};
constexpr Pose BELOW{-64.0f, 1.15f, 0.0f, 0.0f};

constexpr float MOVE_SECONDS = 0.3f;
constexpr float READING_SECONDS = 2.0f;

} // namespace

void MMJournalPopup::Show(std::string_view message)
{
    Owner()->SetActive(true);
    _lblTitle->SetText(message);
    const auto moveTo = [this](const Pose& pose, float seconds) {
        _animationSequence->Append(LocalMoveYTo(*Owner(), pose.Height, seconds)->SetEase(Ease::InCubic))
            .Join(ScaleTo(*Owner(), pose.Scale, seconds)->SetEase(Ease::InCubic))
            .Join(FadeTo(*_imgBack, pose.BackAlpha, seconds)->SetEase(Ease::InCubic))
            .Join(FadeTo(*_lblTitle, pose.TextAlpha, seconds)->SetEase(Ease::InCubic));
    };
    _animationSequence = Timeline::Make();
    // Sets the starting pose almost at once, since an earlier run ends at BELOW.
    moveTo(ABOVE, 0.01f);
    moveTo(SEEN, MOVE_SECONDS);
    _animationSequence->AppendWait(READING_SECONDS);
    moveTo(BELOW, MOVE_SECONDS);
    _animationSequence->AppendWait(0.1f);
    _animationSequence->OnCompleted({*this, &MMJournalPopup::Hide});
}

// OnHide is raised last, so a listener that calls Show again keeps its new timeline and its active
// object.
void MMJournalPopup::Hide()
{
    _animationSequence.reset();
    Owner()->SetActive(false);
    OnHide.Raise();
}

} // namespace UISystem
