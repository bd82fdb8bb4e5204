#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

class Afterimage;
class Canvas;
class CanvasGroup;
class Graphic;
class Mask;
class Rectangle;
class SceneObject;

/// The order in which graphics are drawn, and the surroundings of each of them. It is kept until the tree changes.
class DrawOrder final {
public:
    /// The number counts how often the order was found anew.
    explicit DrawOrder(int64_t& count)
        : _count(count)
    {
    }

    void MarkOld() { _isOld = true; }
    /// Adds a graphic that has no canvas above, and so stands in the world.
    void AddLoose(Graphic& graphic) { _loose.push_back(&graphic); }
    void RemoveLoose(Graphic& graphic) { std::erase(_loose, &graphic); }

    /// Gives the graphics that hide everything behind them now.
    const std::vector<DrawCover>& Covers(const std::vector<Canvas*>& canvases);
    /// Adds the parts of a camera's picture that a graphic hides from all cameras before it, as shares from the lower
    /// left corner. They are those of the latest list.
    void AddHiddenParts(const BaseCamera& camera, std::vector<Rect>& parts) const;
    /// Gives the graphics that are seen, and whose triangles are to be made anew.
    std::vector<Ref<Graphic>> OldMeshes(const std::vector<Canvas*>& canvases);
    void List(const std::vector<Canvas*>& canvases, DrawList& list);
    /// Puts the seen graphics of an object, with all below it, into an image. Some parts of it shrink there.
    void Keep(const std::vector<Canvas*>& canvases, const SceneObject& object,
              const std::vector<const Engine::Rectangle*>& shrinking, Afterimage& image);
    std::vector<PointerHit> HitsAt(const std::vector<Canvas*>& canvases, Vector2 point);

private:
    /// The canvas, group and mask that a part of the tree has in common, from the outermost in.
    struct Surroundings {
        int Outer = -1;
        const Engine::Canvas* Canvas = nullptr;
        const CanvasGroup* Group = nullptr;
        const Engine::Mask* Mask = nullptr;
        Engine::Sorting Sorting;
        BaseCamera* Camera = nullptr;
        bool OnScreen = false;

        // --- Values of this moment
        float Alpha = 1.0f;
        bool TakesHits = true;
        Vector3 Shift; ///< The shift in the world.
        int Clip = -1;
    };
    struct Entry {
        Engine::Graphic* Graphic;
        int Around;
        bool IsCovered = false; ///< The graphic is covered at this moment.
    };

    void Update(const std::vector<Canvas*>& canvases);
    void Walk(SceneObject& object, int around);
    int Enter(int outer);
    void UpdateGroups();
    void UpdateCovers();
    bool IsOpaque(const Entry& entry) const;
    Rect OpaquePart(const Entry& entry) const;
    void ListClips(DrawList& list);
    void ListGraphic(const Entry& entry, DrawList& list);
    bool IsSeenAt(int around, const Ray& ray) const;

    std::vector<Surroundings> _surroundings; ///< Outer surroundings come first.
    std::vector<Entry> _entries; ///< The furthest graphic comes first.
    std::vector<DrawCover> _covers;
    std::vector<Graphic*> _loose;
    int64_t& _count;
    uint32_t _treeVersion = 0;
    bool _isOld = true;
};

} // namespace Engine
