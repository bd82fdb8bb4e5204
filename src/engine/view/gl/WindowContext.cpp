/*
 * Wraps an SDL window with an OpenGL 3.3 core context as an IContext and turns SDL's events into
 * calls on Input, App() and the current World. OpenWindowContext makes a WindowContext and hands
 * it out only when Open succeeds, so Size, ReadEvents and Present can count on a window.
 * ReadEvents drains SDL's queue through Read, which translates keys with KeyOf and places with
 * ToPixels or PlaceOf. Both kinds of place end in InShares, so mouse and touch share one pixel
 * grid whose y grows upwards.
 */
#include <SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/scene/World.h"
#include "engine/ui/Input.h"
#include "engine/view/gl/Context.h"

namespace Engine {

namespace {

constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    {SDLK_SPACE, Key::Space},   {SDLK_RETURN, Key::Enter},   {SDLK_KP_ENTER, Key::Enter},
    {SDLK_ESCAPE, Key::Escape}, {SDLK_AC_BACK, Key::Escape}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete}, {SDLK_TAB, Key::Tab},        {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},          {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},        {SDLK_LSHIFT, Key::Shift},
    {SDLK_RSHIFT, Key::Shift},  {SDLK_LCTRL, Key::Control},  {SDLK_RCTRL, Key::Control},
    {SDLK_LALT, Key::Alt},      {SDLK_RALT, Key::Alt},
};

// Letters and digits are found by their distance from the first one, which needs Key to list A to
// Z and Digit0 to Digit9 in unbroken order: SDLK_c is two after SDLK_a and gives the Key two after
// Key::A. Other codes are looked up in KEYS, and those not listed there give Key::None.
Key KeyOf(SDL_Keycode code)
{
    const auto after = [](Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); };
    if (code >= SDLK_a && code <= SDLK_z)
        return after(Key::A, code - SDLK_a);
    if (code >= SDLK_0 && code <= SDLK_9)
        return after(Key::Digit0, code - SDLK_0);
    const auto found = std::ranges::find(KEYS, code, &std::pair<SDL_Keycode, Key>::first);
    return found == std::end(KEYS) ? Key::None : found->second;
}

Key KeyOf(const SDL_MouseButtonEvent& event)
{
    return event.button == SDL_BUTTON_LEFT  ? Key::MouseLeft
        : event.button == SDL_BUTTON_RIGHT  ? Key::MouseRight
        : event.button == SDL_BUTTON_MIDDLE ? Key::MouseMiddle
                                            : Key::None;
}

class WindowContext final : public IContext {
public:
    // Goes in the reverse order of Open, as the context belongs to the window and the window to
    // the video subsystem. The checks let it also clear up after an Open that stopped halfway.
    ~WindowContext() override
    {
        if (_context)
            SDL_GL_DeleteContext(_context);
        if (_window)
            SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    bool Open(const std::string& title, int width, int height)
    {
        // A finger's own events tell more than the mouse events that the system makes of them.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            return false;
        // SDL takes this driver when there is no screen.
        if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
            // This case is no error to SDL itself, so the text is set here for OpenWindowContext
            // to log.
            SDL_SetError("there is no screen");
            return false;
        }
        // SDL reads these attributes when it creates the window and the context, so they must be
        // set before both.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        // The window needs no depth, as it only shows a picture that was drawn elsewhere.
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        // With SDL_WINDOW_ALLOW_HIGHDPI the picture may have more pixels than the window has
        // units, which is why Size asks for the drawable size and ToPixels has to convert.
        constexpr Uint32 FLAGS = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
        _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, FLAGS);
        _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
        // A window that failed leaves the context null too, so one check covers both.
        if (!_context)
            return false;
        // The interval applies to the current context, so this has to follow SDL_GL_CreateContext,
        // which makes the new one current.
        SDL_GL_SetSwapInterval(App().VerticalSync);
        SDL_StartTextInput();
        Input::SetHasKeyboard(true);
        return true;
    }

    Vector2Int Size() const override
    {
        Vector2Int size;
        SDL_GL_GetDrawableSize(_window, &size.x, &size.y);
        return size;
    }

    void ReadEvents() override
    {
        // The exchange stores the new setting and yields the old one, so SDL is told only when the
        // setting has changed since the last call.
        if (std::exchange(_sleepAllowed, App().SleepAllowed) != App().SleepAllowed)
            App().SleepAllowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
        SDL_Event event;
        while (SDL_PollEvent(&event))
            Read(event);
    }

    void Present() override { SDL_GL_SwapWindow(_window); }

private:
    void Read(const SDL_Event& event)
    {
        switch (event.type) {
        case SDL_QUIT:
            App().Quit();
            break;
        case SDL_KEYDOWN:
            Input::Press(KeyOf(event.key.keysym.sym));
            break;
        case SDL_KEYUP:
            Input::Release(KeyOf(event.key.keysym.sym));
            break;
        case SDL_TEXTINPUT:
            Input::Type(event.text.text);
            break;
        case SDL_MOUSEMOTION:
            Input::MoveMouse(ToPixels(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONDOWN:
            // The place goes first, so that Input already has the pointer where the button went
            // down, even if no motion event came before.
            Input::MoveMouse(ToPixels(event.button.x, event.button.y));
            Input::Press(KeyOf(event.button));
            break;
        case SDL_MOUSEBUTTONUP:
            Input::MoveMouse(ToPixels(event.button.x, event.button.y));
            Input::Release(KeyOf(event.button));
            break;
        case SDL_FINGERDOWN:
            Input::BeginTouch(FingerOf(event.tfinger), PlaceOf(event.tfinger));
            break;
        case SDL_FINGERMOTION:
            Input::MoveTouch(FingerOf(event.tfinger), PlaceOf(event.tfinger));
            break;
        case SDL_FINGERUP:
            Input::EndTouch(FingerOf(event.tfinger));
            break;
        case SDL_WINDOWEVENT:
            Read(event.window);
            break;
        default:
            break;
        }
    }

    static void Read(const SDL_WindowEvent& event)
    {
        if (!World::HasCurrent())
            return;
        switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            World::Current().SetFocused(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // The system never tells of keys that are let go of elsewhere.
            Input::Reset();
            // Comes after the reset, so that the world learns of the lost focus when Input has
            // already let go of its keys.
            World::Current().SetFocused(false);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
            World::Current().SetPaused(true);
            break;
        case SDL_WINDOWEVENT_RESTORED:
            World::Current().SetPaused(false);
            break;
        default:
            break;
        }
    }

    /// Turns the window's own units, whose first row is the highest, into pixels.
    Vector2 ToPixels(int x, int y) const
    {
        int width = 1, height = 1;
        SDL_GetWindowSize(_window, &width, &height);
        // The half aims at the middle of a unit instead of its corner. In a window of 800 by 600
        // units with 1600 by 1200 pixels, the unit (0, 0) gives the shares 0.5/800 and 0.5/600,
        // and so the pixel place (1, 1199), the middle of the 2 by 2 pixels at the top left.
        return InShares((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                        (static_cast<float>(y) + 0.5f) / static_cast<float>(height));
    }
    // SDL gives a finger's place as shares of the window from 0 to 1, so no window size is needed.
    Vector2 PlaceOf(const SDL_TouchFingerEvent& event) const { return InShares(event.x, event.y); }
    // Shares count from the top and pixels from the bottom: y = 0.25 in a picture 1200 pixels high
    // becomes 900.
    Vector2 InShares(float x, float y) const
    {
        const Vector2Int size = Size();
        return {x * static_cast<float>(size.x), (1.0f - y) * static_cast<float>(size.y)};
    }
    // SDL's finger ids have 64 bits. Keeping the low 31 makes the number fit an int and never
    // negative: 0x80000005 becomes 5.
    static int FingerOf(const SDL_TouchFingerEvent& event) { return static_cast<int>(event.fingerId & 0x7fffffff); }

    SDL_Window* _window = nullptr;
    SDL_GLContext _context = nullptr;
    bool _sleepAllowed = true;
};

} // namespace

std::unique_ptr<IContext> OpenWindowContext(const std::string& title, int width, int height)
{
    auto context = std::make_unique<WindowContext>();
    if (context->Open(title, width, height))
        return context;
    // Logged while the context still exists, since its destructor calls SDL again and could change
    // the error text.
    Log::Error("Cannot open a window: {0}", SDL_GetError());
    return nullptr;
}

} // namespace Engine
