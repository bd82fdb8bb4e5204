#pragma once

#include <memory>
#include <string>

#include "engine/base/Vector.h"

namespace Engine {

/// Where OpenGL draws, and what the system tells of it. While it lives it is the current one.
class IContext {
public:
    virtual ~IContext() = default;

    /// In pixels.
    virtual Vector2Int Size() const = 0;
    virtual void ReadEvents() { }
    /// Shows what is in the context's own buffer.
    virtual void Present() { }
};

/// Null, with one line in the log, when it cannot be had.
std::unique_ptr<IContext> OpenWindowContext(const std::string& title, int width, int height);
std::unique_ptr<IContext> OpenHiddenContext(int width, int height);

} // namespace Engine
