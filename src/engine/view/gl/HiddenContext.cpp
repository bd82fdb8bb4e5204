#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include "engine/base/Log.h"
#include "engine/view/gl/Context.h"

namespace Engine {

namespace {

/// A context that needs neither a screen nor a graphics card, as the system's software renderer will do.
class HiddenContext final : public IContext {
public:
    HiddenContext(int width, int height)
        : _size{width, height}
    {
    }
    ~HiddenContext() override
    {
        if (_context == EGL_NO_CONTEXT)
            return;
        eglMakeCurrent(SystemDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(SystemDisplay(), _context);
    }

    /// Opens the context and tells what went wrong, or null when it is ready.
    const char* Open()
    {
        const EGLDisplay display = SystemDisplay();
        if (display == EGL_NO_DISPLAY)
            return "the graphics library does not start without a screen";
        constexpr EGLint WANTED[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_BIT, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint count = 0;
        constexpr EGLint VERSION[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 3, EGL_NONE};
        if (!eglBindAPI(EGL_OPENGL_API) || !eglChooseConfig(display, WANTED, &config, 1, &count) || count == 0)
            return "it has no OpenGL";
        _context = eglCreateContext(display, config, EGL_NO_CONTEXT, VERSION);
        if (_context == EGL_NO_CONTEXT || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, _context))
            return "it has no OpenGL 3.3";
        return nullptr;
    }

    Vector2Int Size() const override { return _size; }

private:
    /// Gives the system's display. It is opened once and kept to the end of the program, as opening takes longer than
    /// many a picture.
    static EGLDisplay SystemDisplay()
    {
        static const EGLDisplay opened = []() -> EGLDisplay {
            if (!epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless"))
                return EGL_NO_DISPLAY;
            const EGLDisplay display =
                eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
            return display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr) ? display : EGL_NO_DISPLAY;
        }();
        return opened;
    }

    Vector2Int _size;
    EGLContext _context = EGL_NO_CONTEXT;
};

} // namespace

std::unique_ptr<IContext> OpenHiddenContext(int width, int height)
{
    auto context = std::make_unique<HiddenContext>(width, height);
    if (const char* fault = context->Open()) {
        Log::Error("Cannot draw pictures on this machine: {0}", fault);
        return nullptr;
    }
    return context;
}

} // namespace Engine
