#pragma once

#include <memory>
#include <string>

#include "engine/base/Vector.h"

namespace Engine {

/// A place for OpenGL to draw, with the system's events. While it lives it is the current one.
class IContext {
public:
    virtual ~IContext() = default;

    /// Gives the size in pixels.
    virtual Vector2Int Size() const = 0;
    virtual void ReadEvents() { }
    /// Shows the picture that is in the context's own buffer.
    virtual void Present() { }
};

/// These open a context in a window, or an unseen one. The answer is null, with one line in the log, when it cannot be
/// had.
std::unique_ptr<IContext> OpenWindowContext(const std::string& title, int width, int height);
std::unique_ptr<IContext> OpenHiddenContext(int width, int height);

} // namespace Engine
