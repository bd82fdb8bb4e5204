#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/DrawList.h"

namespace Engine {

class Canvas;

/// What was seen of a part of the interface right before it was switched off. It stays a moment longer and fades.
/// Nothing of it can be pressed.
class Afterimage final {
public:
    static constexpr float SECONDS = 0.14f;

    explicit Afterimage(const Canvas& canvas);

    void SetClips(const std::vector<DrawClip>& clips);
    /// Keeps all that the item points to. It may shrink towards a place in the world.
    void Add(const DrawItem& item, std::shared_ptr<Engine::Material> material, std::optional<Vector3> middle);

    /// Also when its screen is gone.
    bool IsOver() const;
    /// Puts it among what is there, by its sorting.
    void AppendTo(DrawList& list) const;

private:
    struct Part {
        DrawItem Item;
        std::shared_ptr<Engine::Material> Material;
        std::optional<Vector3> Middle;
    };

    Ref<const Canvas> _canvas;
    double _start;
    std::vector<Part> _parts;
    std::vector<DrawClip> _clips;
    std::deque<DrawMesh> _meshes;
    std::deque<DrawLook> _looks;
};

} // namespace Engine
