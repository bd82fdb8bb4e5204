#pragma once

#include <string>
#include <vector>

namespace Engine {
class SceneObject;
}

/// Lists what a player would stumble over in a window that is shown now, one line each: the object and what is wrong
/// with it. Texts must fit and have words for their keys, pictures must be there, and a thumb must be able to press
/// every control. Sizes are those of the design, 1080 units wide.
std::vector<std::string> WindowFaults(Engine::SceneObject& window);
