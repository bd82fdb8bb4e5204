/*
 * Steps the game world in fixed frames and presses its controls with simulated touches. A press by
 * name waits until a matching control can be reached, finds a free place on it, and then begins
 * and ends a touch there. Ordinary time passes in Wait, which measures each step and ties it to
 * the last recorded press, so that the slowest frames can be listed at the end. Pictures need an
 * album, and each is drawn on a hidden display opened just for it.
 */
#include "tools/tour/Player.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <stdexcept>
#include <thread>

#include "engine/base/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "engine/view/Display.h"
#include "engine/view/Picture.h"
#include "tools/SecondsOfThread.h"

using namespace Engine;

namespace {

constexpr int FINGER = 1;

} // namespace

Player::Player(Engine::World& world, std::string album)
    : _world(world)
    , _album(std::move(album))
{
    // The function keeps `this`, so a copy of the player would still draw through the first one.
    if (!_album.empty())
        Photograph = [this](std::string_view name) { Draw(name); };
}

void Player::Wait(float seconds)
{
    constexpr size_t FRAMES_A_BREATH = 5; // Disk and server take their own time.
    for (float passed = 0.0f; passed < seconds; passed += FRAME) {
        const double before = SecondsOfThread();
        _world.Step(FRAME);
        // Both indices are taken before the frame is added: after a press at 120 recorded frames,
        // the next one gets 0 and the one after it 1. The entry "the start" keeps `size() - 1`
        // valid before the first press.
        _frames.push_back({(SecondsOfThread() - before) * 1000.0, _pressed.size() - 1, _frames.size() - _pressedIn});
        if (_frames.size() % FRAMES_A_BREATH == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void Player::PassHours()
{
    // This is one step of 14,400 seconds, not 432,000 frames, and it isn't recorded in `_frames`.
    constexpr float HOURS = 4.0f * 3600.0f;
    _world.Step(HOURS);
}

void Player::GiveUp(std::string_view what, std::string_view trouble)
{
    throw std::runtime_error(Format("{0} {1}", what, trouble));
}

// Tries a grid of five by five places, the middle first, between two opposite corners. On a button
// from x = 100 to 300, the share 0.25 gives x = 150.
std::optional<Vector2> Player::FindPlace(const Control& control)
{
    // The button that closes a popup often lies behind it, and only its edges can be reached.
    constexpr float SHARES[] = {0.5f, 0.25f, 0.75f, 0.03f, 0.97f};
    const Canvas* canvas = Canvas::Of(*control.Owner());
    const Rectangle* rectangle = Rectangle::Find(*control.Owner());
    if (!control.IsUsable() || !canvas || !rectangle)
        return std::nullopt;
    const auto corners = rectangle->WorldCorners();
    const Vector2 from = WorldToScreenPoint(canvas->Camera(), corners[0]);
    const Vector2 to = WorldToScreenPoint(canvas->Camera(), corners[2]);
    for (const float y : SHARES)
        for (const float x : SHARES) {
            const Vector2 place{from.x + (to.x - from.x) * x, from.y + (to.y - from.y) * y};
            if (place.x < 0.0f || place.y < 0.0f || place.x > Screen::Size().x || place.y > Screen::Size().y)
                continue;
            const auto hits = HitsAt(place);
            // Only the foremost hit counts, so a place under another object is passed over even
            // when the control lies right behind it.
            if (!hits.empty() && FindListener<IPointerClick>(hits.front().Object) == control.Owner())
                return place;
        }
    return std::nullopt;
}

Control* Player::Find(std::string_view nameOrText) const
{
    for (Control* control : _world.AllBehaviours<Control>()) {
        const auto* label = control->Owner()->FindOnDescendants<Label>();
        // The reach test comes last because it may take 25 hit tests. Of several controls with the
        // same name or text, the first that can be reached wins.
        if ((control->Owner()->Name == nameOrText || (label && label->Text() == nameOrText)) && CanReach(*control))
            return control;
    }
    return nullptr;
}

void Player::Tap(std::string_view nameOrText)
{
    WaitFor(nameOrText, [&] { return Find(nameOrText) != nullptr; });
    // No frame passes between the last check in WaitFor and this search, so the control is still
    // there.
    Tap(*Find(nameOrText));
}

void Player::Tap(const Control& control)
{
    const auto place = FindPlace(control);
    if (!place)
        GiveUp(control.Owner()->Name, "cannot be reached");
    // Noted before the touch, so that the frames of the touch itself count for this press. Taps on
    // a bare place and drags add no entry.
    _pressed.push_back(control.Owner()->Name);
    _pressedIn = _frames.size();
    Tap(*place);
}

void Player::Tap(Vector2 place)
{
    Input::BeginTouch(FINGER, place);
    Wait(FRAME);
    Input::EndTouch(FINGER);
    Wait(FRAME);
}

void Player::Drag(Vector2 from, Vector2 to)
{
    constexpr int STEPS = 12;
    Input::BeginTouch(FINGER, from);
    Wait(FRAME);
    // Starting at 1 and ending at 12 puts the last move exactly on `to`. The cast keeps the
    // division from dropping to whole numbers: step 3 gives 0.25.
    for (int step = 1; step <= STEPS; ++step) {
        Input::MoveTouch(FINGER, Lerp(from, to, static_cast<float>(step) / STEPS));
        Wait(FRAME);
    }
}

void Player::Lift()
{
    Input::EndTouch(FINGER);
    Wait(FRAME);
}

void Player::TellUnrest(std::string_view name)
{
    if (_album.empty())
        return;
    constexpr float OPENING = 3.0f;
    constexpr int MOMENTS = 5;
    Wait(OPENING);
    UiWork least{.Layouts = INT64_MAX, .Texts = INT64_MAX};
    for (int moment = 0; moment < MOMENTS; ++moment) { // A clock may tick in one of these moments, but not in each.
        const UiWork before = UserInterface::Current().Work();
        Wait(3 * FRAME);
        const UiWork after = UserInterface::Current().Work();
        // The smallest growth of the five moments is kept. Layouts of 0, 2, 0, 0, 0 leave 0 and no
        // report, while 3, 5, 3, 4, 3 leave 3.
        least.Layouts = std::min(least.Layouts, after.Layouts - before.Layouts);
        least.Texts = std::min(least.Texts, after.Texts - before.Texts);
    }
    if (least.Layouts + least.Texts > 0)
        std::fprintf(
            stderr, "%s",
            Format("{0} never rests: {1} layouts and {2} texts in 3 frames\n", name, least.Layouts, least.Texts)
                .c_str());
}

void Player::TellDearestFrames(size_t count) const
{
    // Sorting works on a copy, since `_frames` has to stay in order of time for `Since` to be
    // right.
    std::vector<Frame> frames = _frames;
    std::ranges::sort(frames, std::ranges::greater(), &Frame::Milliseconds);
    frames.resize(std::min(frames.size(), count));
    for (const auto& [milliseconds, press, since] : frames)
        std::printf("%6.1f ms  %s, %zu frames later\n", milliseconds, _pressed[press].c_str(), since);
}

void Player::TakePicture(std::string_view name, float rest)
{
    if (!Photograph)
        return;
    // The rest is waited only when a picture follows, so a tour without an album spends no time
    // here.
    Wait(rest);
    Photograph(name);
    if (!PulledTo)
        return;
    constexpr float SETTLING = 0.2f;
    const Rect safeArea = Screen::SafeArea();
    const int width = Screen::Width(), height = Screen::Height();
    Screen::SetSize(PulledTo->first, PulledTo->second);
    Wait(SETTLING);
    Photograph(Format("{0}-pulled", name));
    Screen::SetSize(width, height);
    Screen::SetSafeArea(safeArea);
    Wait(SETTLING);
}

void Player::Draw(std::string_view name)
{
    // Drawing takes far longer than all the rest of a frame, so only pictures that are kept are drawn.
    const Rect safeArea = Screen::SafeArea();
    const auto display = Display::OpenHidden(Screen::Width(), Screen::Height());
    if (!display)
        GiveUp(name, "cannot be drawn on this machine");
    Screen::SetSafeArea(safeArea);
    // A step of zero seconds runs the world with the display open, without moving the game's time
    // on.
    _world.Step(0.0f);
    // Numbers start at 1 and have at least two digits: the third picture, "Home" in the album
    // "shots", becomes "shots/03-Home.png".
    const std::string file = Format("{0}/{1:00}-{2}.png", _album, ++_pictures, name);
    if (!SavePicture(*display->Picture(), file))
        GiveUp(file, "cannot be written");
}

void Player::See(std::string_view name, float rest)
{
    // The name is noted even when there is no album, so HasSeen answers the same with and without
    // pictures.
    if (_seen.emplace(name).second)
        TakePicture(name, rest);
}
