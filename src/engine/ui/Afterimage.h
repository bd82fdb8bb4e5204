#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/DrawList.h"

namespace Engine {

class Canvas;

/// A picture of a part of the interface right before it was switched off. It stays a moment longer and fades. Nothing
/// of it can be pressed.
class Afterimage final {
public:
    static constexpr float SECONDS = 0.14f;

    explicit Afterimage(const Canvas& canvas);

    void SetClips(const std::vector<DrawClip>& clips);
    /// Keeps an item and all that it points to. It may shrink towards a place in the world.
    void Add(const DrawItem& item, std::shared_ptr<Engine::Material> material, std::optional<Vector3> middle);

    /// Answers whether the image has faded away, or its screen is gone.
    bool IsOver() const;
    /// Puts the image into the list, at the place that its sorting gives.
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
