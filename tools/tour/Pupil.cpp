#include "tools/tour/Pupil.h"

#include "core/data/VocabularyKeys.h"
#include "core/tutorial/ContextLessons.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/ui/Canvas.h"
#include "foundation/PlayerStorage.h"
#include "lane/control/TouchControl.h"
#include "screens/match/InGameController.h"
#include "tools/tour/Tour.h"
#include "tutorial/ComixUI.h"
#include "tutorial/InGameTutorialController.h"
#include "tutorial/TutorialRectMask.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace UISystem;

namespace {

template <class Window>
std::shared_ptr<Window> Find()
{
    return WindowsPool::Instance().GetActiveController<Window>();
}

/// Turns a text into the name of a file: its letters, without the tags that mark them.
std::string NameOf(std::string_view text)
{
    std::string name;
    bool isMark = false;
    for (const char sign : text) {
        isMark = (isMark || sign == '<') && sign != '>';
        if (!isMark && std::isalnum(static_cast<unsigned char>(sign)))
            name += sign;
        else if (!isMark && !name.empty() && name.back() != '-')
            name += '-';
    }
    return name;
}

/// Gives a place on the object's diagonal, from its lower left corner at 0 to the upper right one at 1.
Vector2 PlaceOnScreen(SceneObject& object, float share)
{
    const auto corners = Rectangle::Of(object).WorldCorners();
    return WorldToScreenPoint(Canvas::Of(object)->Camera(), Lerp(corners[0], corners[2], share));
}

} // namespace

bool Pupil::GoOn()
{
    if (TapLight() || FollowCoach() || PressWhatIsOffered())
        return true;
    if (const auto* mask = _player.World().FindBehaviour<Tutorial::TutorialRectMask>()) {
        // The tutorial waits for something, or tells the comic's first words.
        const auto* intro = _player.World().FindBehaviour<Tutorial::ComixIntro>();
        const auto* words = (intro ? intro->Owner() : mask->Owner())->FindOnDescendants<Label>();
        if (words && words->Owner()->IsActive())
            _player.See("wait-" + NameOf(words->Text()), intro ? 5.0f : 1.0f);
        _player.Wait(0.3f);
        return true;
    }
    if (Find<InGameTutorialController>()) {
        _player.Wait(0.3f);
        return true;
    }
    if (Find<InGameController>()) {
        ThrowUntilTheEnd(_player);
        return true;
    }
    return StepOn(_player);
}

void Pupil::TakeLesson(const std::function<bool()>& isEnough)
{
    constexpr float REST = 3.0f; ///< The seconds after which the game has nothing more to say.
    const auto progress = [] {
        std::string stages = PlayerStorage::GetString(Client::Vocabulary::LAST_TUTORIAL_STEP);
        for (const int lesson : Tutorial::ContextLessons::ALL)
            stages += Format(" {0}", Tutorial::ContextLessons::StageOf(lesson));
        return stages;
    };
    const std::string before = progress();
    float rest = 0.0f;
    _player.WaitFor("What follows on " + before, [&] {
        rest = GoOn() ? 0.0f : rest + Player::FRAME;
        if (rest > REST) {
            OpenBox();
            rest = 0.0f;
        }
        return progress() != before || isEnough();
    });
}

// --- The menu

bool Pupil::TapLight()
{
    const auto* light = _player.World().FindBehaviour<Tutorial::TutorialRectBlocker>();
    if (!light)
        return false;
    const auto* tooltip = light->Owner()->Parent()->FindOnDescendants<Label>();
    _player.TakePicture("light-" + NameOf(tooltip ? std::string_view(tooltip->Text()) : ""), 1.0f);
    _player.Tap(PlaceOnScreen(*light->Owner(), 0.5f));
    return true;
}

bool Pupil::PressWhatIsOffered()
{
    for (const char* button : {"BtnContinue", "BtnTutorialCompleteClose", "BtnTrySpin", "BtnMainMenu"})
        if (const Control* control = _player.Find(button)) {
            _player.TakePicture(button, 1.5f);
            _player.Tap(*control);
            return true;
        }
    return false;
}

void Pupil::OpenBox()
{
    _player.PassHours();
    if (const Control* home = _player.Find("Home"))
        _player.Tap(*home);
    _player.Wait(1.0f);
    // When there is no box yet, the next rest brings it.
    if (const Control* box = _player.Find("OpenBtn"))
        _player.Tap(*box);
    _player.Wait(1.0f);
}

// --- The lessons of the throw

bool Pupil::FollowCoach()
{
    const auto coach = Find<InGameTutorialController>();
    if (!coach || !coach->LocalView() || !coach->Panel().Owner()->IsActive())
        return false;
    const auto* words = coach->Panel().Owner()->FindOnDescendants<Label>();
    const auto name = [&] { return "coach-" + NameOf(words->Text()); };
    _player.Wait(1.6f);
    _player.See(name());
    if (const Control* next = _player.Find("BtnClose")) {
        _player.Tap(*next);
        return true;
    }
    if (const auto* pad = _player.World().FindBehaviour<Gameplay::TouchControl>()) {
        for (const char* name : {"ObjAimHelpHand", "ObjSpinHelpHand"})
            if (SceneObject* hand = pad->Owner()->FindChild(name); hand && hand->IsActive())
                DoAs(*hand);
        _player.Wait(0.5f);
        _player.See(name());
    }
    LetBallGo(_player, name() + "-pull");
    _player.Wait(0.5f);
    return true;
}

void Pupil::DoAs(SceneObject& hand)
{
    constexpr int FRAMES = 45; // This is more than the hand's way takes.
    Vector2 from, to;
    Vector2 before = PlaceOnScreen(hand, 0.5f);
    float longest = 0.0f;
    for (int frame = 0; frame < FRAMES; ++frame) {
        _player.Wait(Player::FRAME);
        const Vector2 place = PlaceOnScreen(hand, 0.5f);
        // The longest step is the hand's jump from the end to the start.
        if (const float step = (place - before).Length(); step > longest) {
            longest = step;
            from = place;
            to = before;
        }
        before = place;
    }
    _player.Drag(from, to);
    _player.Lift();
}

void Learn(Player& player)
{
    Clock::HoldWallClock(Clock::UtcNow()); // Boxes open in the game's time.
    Pupil pupil(player);
    while (!Tutorial::ContextLessons::AreOver())
        pupil.TakeLesson();
    while (player.World().FindBehaviour<Tutorial::TutorialRectMask>())
        pupil.GoOn(); // This is the end of the last lesson.
}
