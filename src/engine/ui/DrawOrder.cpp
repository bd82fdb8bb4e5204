/*
 * Turns the tree below the root canvases into a flat, sorted list of graphics, and answers from it
 * what is drawn, what is hidden and what a pointer hits. Each entry holds an index into a shared
 * vector of surroundings, which tell the canvas, group and mask around it and link to the outer
 * ones. That structure is rebuilt only after a change, while opacity, shifts, covers and clips are
 * worked out anew when asked for. The order counts: entries first, then group values, then covers
 * and clips, and last the items that read them.
 */
#include "engine/ui/DrawOrder.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <tuple>
#include <utility>

#include "engine/picture/Texture.h"
#include "engine/scene/World.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Mask.h"

namespace Engine {

namespace {

/// Graphics are only left out behind one that hides more than this share of a picture.
constexpr float LEAST_HIDDEN = 0.03f;

/// Gives the rest of an area when all corners are as round as the roundest.
Rect WithoutCorners(const Rect& area, const DrawBox* box)
{
    if (!box)
        return area;
    const auto& [a, b, c, d] = box->Corners;
    // The corner of the remaining area touches the arc at 45 degrees, which lies about 0.293 of
    // the radius inside either edge: a radius of 100 cuts 29.3 units from each side.
    const float cut = std::max({a, b, c, d}) * (1.0f - std::numbers::sqrt2_v<float> / 2);
    return {area.x + cut, area.y + cut, area.width - 2.0f * cut, area.height - 2.0f * cut};
}

Matrix Moved(Matrix place, Vector3 shift)
{
    // The last column holds the translation, so the shift is in the world's directions, whatever
    // the rotation and scale.
    place.Columns[3].x += shift.x;
    place.Columns[3].y += shift.y;
    place.Columns[3].z += shift.z;
    return place;
}

} // namespace

void DrawOrder::Update(const std::vector<Canvas*>& canvases)
{
    const uint32_t version = World::Current().TreeVersion();
    if (!_isOld && version == _treeVersion)
        return;
    ++_count;
    _isOld = false;
    _treeVersion = version;
    _surroundings.clear();
    _entries.clear();
    // Lower canvases are met on the walk from their root. To start from them as well would list
    // their graphics twice.
    for (Canvas* canvas : canvases)
        if (canvas->IsRoot())
            Walk(*canvas->Owner(), -1);
    for (Graphic* graphic : _loose)
        if (!graphic->Canvas()) // A canvas may have been put above the graphic since.
            _entries.push_back({graphic, Enter(-1)});

    // The sort must be stable: graphics with equal sorting keep the order of the tree, in which
    // parents come before their children. False sorts before true, so graphics on the screen
    // itself come last.
    std::ranges::stable_sort(_entries, {}, [&](const Entry& entry) {
        const Surroundings& around = _surroundings[entry.Around];
        return std::tuple(around.OnScreen, around.Sorting);
    });
    // Only entries are removed. The surroundings stay, as other entries refer to them by index.
    std::erase_if(_entries, [&](const Entry& entry) {
        return _surroundings[entry.Around].Sorting.Layer == HIDDEN_SORTING_LAYER;
    });
}

/// Begins new surroundings with the values of the outer ones, for something more to be added.
int DrawOrder::Enter(int outer)
{
    // The outer values are copied before the vector grows, which may move its elements. For the
    // same reason callers get an index. Outer surroundings thus always have a lower index than
    // inner ones, on which the single passes in `UpdateGroups` and `ListClips` rely.
    Surroundings inner = outer < 0 ? Surroundings() : _surroundings[outer];
    inner.Outer = outer;
    inner.Group = nullptr;
    inner.Mask = nullptr;
    _surroundings.push_back(inner);
    return static_cast<int>(_surroundings.size()) - 1;
}

// Adds the graphics of an object and of all below it, in the order of drawing. The canvas and the
// group are entered before the object's own graphics, so they affect these too. The mask is
// entered after them, so it clips only the children and not its own shape.
void DrawOrder::Walk(SceneObject& object, int around)
{
    if (!object.IsActive())
        return;
    if (const Rectangle* rectangle = Rectangle::Find(object)) {
        if (const Canvas* canvas = rectangle->Parts.Canvas) {
            if (!canvas->IsRunning())
                return;
            // This must be read before `Enter` changes the index, which is never negative
            // afterwards.
            const bool isRoot = around < 0;
            around = Enter(around);
            Surroundings& inner = _surroundings[around];
            inner.Canvas = canvas;
            inner.Camera = canvas->Camera();
            inner.OnScreen = !inner.Camera;
            // Other canvases keep the sorting copied from outside, and so stay in their place in
            // the tree.
            if (isRoot || canvas->OverridesSorting())
                inner.Sorting = canvas->Sorting();
        }
        if (rectangle->Parts.Group) {
            around = Enter(around);
            _surroundings[around].Group = rectangle->Parts.Group;
        }
        for (Graphic* graphic : rectangle->Parts.Graphics)
            _entries.push_back({graphic, around});
        if (rectangle->Parts.Mask) {
            around = Enter(around);
            _surroundings[around].Mask = rectangle->Parts.Mask;
        }
    }
    for (SceneObject* child : object.Children())
        Walk(*child, around);
}

std::vector<Ref<Graphic>> DrawOrder::OldMeshes(const std::vector<Canvas*>& canvases)
{
    Covers(canvases); // This marks the graphics that are hidden.
    std::vector<Ref<Graphic>> old;
    for (const Entry& entry : _entries)
        if (entry.Graphic->_hasOldMeshes && !entry.IsCovered)
            old.emplace_back(entry.Graphic);
    return old;
}

// --- Values of this moment

void DrawOrder::UpdateGroups()
{
    // Outer surroundings come earlier in the vector, so their values are already up to date here.
    for (Surroundings& inner : _surroundings) {
        const Surroundings* outer = inner.Outer < 0 ? nullptr : &_surroundings[inner.Outer];
        inner.Shift = outer ? outer->Shift : Vector3();
        if (inner.Group && inner.Group->Shift() != Vector2())
            inner.Shift += inner.Group->Owner()->ToWorld().Direction(inner.Group->Shift());
        // This comes after the shift, so a group that ignores outer ones still moves with them.
        // Only opacity and hits start afresh: 0.8 inside 0.5 gives 0.8 instead of 0.4.
        if (outer && inner.Group && inner.Group->IgnoresOuterGroups())
            outer = nullptr;
        inner.Alpha = (outer ? outer->Alpha : 1.0f) * (inner.Group ? inner.Group->Alpha() : 1.0f);
        inner.TakesHits = (!outer || outer->TakesHits) && (!inner.Group || inner.Group->TakesHits());
    }
}

/// Answers whether nothing shines through the graphic but at round corners, wherever it is.
bool DrawOrder::IsOpaque(const Entry& entry) const
{
    const Graphic& graphic = *entry.Graphic;
    // A graphic whose meshes are old, or that has a material of its own, is never taken for
    // opaque, since its meshes do not tell what will be seen.
    if (!graphic._isOpaque || graphic._hasOldMeshes || graphic._meshes.empty() || graphic._material
        || (graphic.Tint() * graphic._controlTint).a * _surroundings[entry.Around].Alpha < 1.0f)
        return false;
    const Texture* texture = graphic._meshes.front().Texture.get();
    const auto& parts = graphic.Rectangle().Parts;
    return (!texture || texture->IsOpaque) && parts.Effects.empty() && (!parts.Mask || parts.Mask->ShowsShape());
}

/// Gives the part of its picture in which nothing can be seen behind the graphic: an upright rectangle, as shares.
Rect DrawOrder::OpaquePart(const Entry& entry) const
{
    const Surroundings& around = _surroundings[entry.Around];
    if (!around.Canvas || !IsOpaque(entry))
        return {};
    const Graphic& graphic = *entry.Graphic;
    const Rectangle& rectangle = graphic.Rectangle();
    SceneObject& canvas = *around.Canvas->Root().Owner();
    const Rect picture = Rectangle::Of(canvas).Area();
    // Small graphics are dropped here, before the costlier work with matrices.
    if (rectangle.Width() * rectangle.Height() < LEAST_HIDDEN * picture.width * picture.height)
        return {};
    // A mask around may cut away any part of the graphic, so nothing is promised behind it.
    for (int outer = entry.Around; outer >= 0; outer = _surroundings[outer].Outer)
        if (_surroundings[outer].Mask)
            return {};

    const Rect area = WithoutCorners(rectangle.Area(), graphic._meshes.front().Box.get());
    // In the canvas's own space the graphic can be compared with the picture's rectangle, wherever
    // the camera stands.
    const Matrix toCanvas = canvas.ToWorld().Inverse() * Moved(graphic.Owner()->ToWorld(), around.Shift);
    const Vector3 low = toCanvas.Point(area.Min()), high = toCanvas.Point(area.Max());
    // This is the third corner. On an upright rectangle it shares x with the lowest point and y
    // with the highest.
    const Vector3 other = toCanvas.Point({area.x, area.Max().y, 0.0f});
    constexpr float ROUNDING = 0.1f; ///< The rounding in units, which is far less than a pixel.
    if (std::abs(other.x - low.x) > ROUNDING || std::abs(other.y - high.y) > ROUNDING) // The graphic is turned.
        return {};
    // Places near or beyond an edge become exactly 0 or 1, which the comparison in `UpdateCovers`
    // needs. In a picture from -540 with a size of 1080, 539.95 gives 1 and 0 gives 0.5.
    const auto share = [&](float place, float from, float size) {
        return place <= from + ROUNDING ? 0.0f : place >= from + size - ROUNDING ? 1.0f : (place - from) / size;
    };
    return Rect::FromCorners({share(low.x, picture.x, picture.width), share(low.y, picture.y, picture.height)},
                             {share(high.x, picture.x, picture.width), share(high.y, picture.y, picture.height)});
}

void DrawOrder::AddHiddenParts(const BaseCamera& camera, std::vector<Rect>& parts) const
{
    for (const Entry& entry : _entries) {
        // The marks come from the last `UpdateCovers`, so that must have run before.
        if (entry.IsCovered || _surroundings[entry.Around].Camera != &camera)
            continue;
        const Rect part = OpaquePart(entry);
        // The part is in shares, so its area is a share of the picture: 0.2 by 0.1 gives 0.02,
        // which is too little.
        if (part.width * part.height > LEAST_HIDDEN)
            parts.push_back(part);
    }
}

void DrawOrder::UpdateCovers()
{
    _covers.clear();
    // The pass goes from front to back. Once a cover is found, all later entries of the same
    // camera lie behind it. The cover itself is tested before it is added, so it stays visible,
    // and no camera gets a second one.
    for (auto entry = _entries.rbegin(); entry != _entries.rend(); ++entry) {
        const Surroundings& around = _surroundings[entry->Around];
        entry->IsCovered = around.Canvas && FindCover(_covers, around.Camera);
        if (!entry->IsCovered && OpaquePart(*entry) == Rect{0.0f, 0.0f, 1.0f, 1.0f})
            _covers.push_back({around.Camera, around.Sorting});
    }
}

const std::vector<DrawCover>& DrawOrder::Covers(const std::vector<Canvas*>& canvases)
{
    Update(canvases);
    UpdateGroups();
    UpdateCovers();
    return _covers;
}

void DrawOrder::ListClips(DrawList& list)
{
    for (Surroundings& inner : _surroundings) {
        // Without a mask of their own, surroundings take the clip of the outer ones.
        inner.Clip = inner.Outer < 0 ? -1 : _surroundings[inner.Outer].Clip;
        if (!inner.Mask)
            continue;
        SceneObject& object = *inner.Mask->Owner();
        const Rectangle& rectangle = Rectangle::Of(object);
        // At this point `inner.Clip` still names the mask around this one, which becomes the
        // clip's outer link. It is replaced only after the clip has been added.
        DrawClip clip{Moved(object.ToWorld(), inner.Shift), rectangle.Area(), {}, nullptr, inner.Clip};
        if (inner.Mask->UsesShape())
            for (const Graphic* graphic : rectangle.Parts.Graphics)
                if (!graphic->_meshes.empty()) {
                    // Of several graphics with meshes the last one gives the shape. A box gives
                    // its radii instead of its triangles, which do not show its round corners.
                    const DrawMesh& shape = graphic->_meshes.front();
                    clip.Shape = shape.Box ? nullptr : &shape;
                    clip.Corners = shape.Box ? shape.Box->Corners : Vector4();
                }
        list.Clips.push_back(clip);
        inner.Clip = static_cast<int>(list.Clips.size()) - 1;
    }
}

void DrawOrder::ListGraphic(const Entry& entry, DrawList& list)
{
    Graphic& graphic = *entry.Graphic;
    const Surroundings& around = _surroundings[entry.Around];
    const SceneObject& object = *graphic.Owner();
    Color tint = graphic.Tint() * graphic._controlTint;
    tint.a *= around.Alpha;
    if (graphic._meshes.empty() || tint.a <= 0.0f)
        return;
    const Rectangle& rectangle = graphic.Rectangle();
    // The graphic serves only as the shape of its mask and is not drawn itself.
    if (rectangle.Parts.Mask && rectangle.Parts.Mask->UsesShape() && !rectangle.Parts.Mask->ShowsShape())
        return;
    if (rectangle.Parts.Effects.empty()) {
        graphic._look.reset();
    } else {
        // The look is kept from list to list but set back to its defaults each time, as the
        // effects would otherwise build on their earlier changes.
        if (!graphic._look)
            graphic._look = std::make_unique<DrawLook>();
        *graphic._look = DrawLook();
        graphic._look->Area = rectangle.Area();
        for (GraphicEffect* effect : rectangle.Parts.Effects)
            effect->ChangeLook(*graphic._look);
    }
    for (const DrawMesh& mesh : graphic._meshes)
        list.Items.push_back({&mesh, Moved(object.ToWorld(), around.Shift), tint, graphic._material.get(),
                              graphic._look.get(), around.Clip, around.Sorting, object.Layer, around.Camera,
                              around.OnScreen});
}

void DrawOrder::List(const std::vector<Canvas*>& canvases, DrawList& list)
{
    // This comes first, as it also brings the entries and shifts up to date that the clips and
    // items are made from.
    list.Covers = Covers(canvases);
    list.Items.clear();
    list.Clips.clear();
    ListClips(list);
    for (const Entry& entry : _entries)
        if (!entry.IsCovered)
            ListGraphic(entry, list);
}

// Adds the graphics below an object to an afterimage. Covers are not asked here, so graphics
// behind one are added too.
void DrawOrder::Keep(const std::vector<Canvas*>& canvases, const SceneObject& object,
                     const std::vector<const Rectangle*>& shrinking, Afterimage& image)
{
    Update(canvases);
    UpdateGroups();
    DrawList list;
    ListClips(list);
    image.SetClips(list.Clips);
    for (const Entry& entry : _entries) {
        std::optional<Vector3> middle;
        const SceneObject* outer = entry.Graphic->Owner();
        // The climb ends at the object, or at null for a graphic that is not below it. Of several
        // shrinking rectangles on the way, the one nearest the object gives the middle.
        for (; outer && outer != &object; outer = outer->Parent())
            if (const auto part = std::ranges::find(shrinking, outer, &Rectangle::Owner); part != shrinking.end())
                middle = (*part)->WorldCenter();
        if (!outer)
            continue;
        // The list is emptied for each graphic, so that its items go with its own material and
        // middle.
        list.Items.clear();
        ListGraphic(entry, list);
        for (const DrawItem& item : list.Items)
            image.Add(item, entry.Graphic->_material, middle);
    }
}

// --- Hits

/// Answers whether a point lies inside all masks around.
bool DrawOrder::IsSeenAt(int around, const Ray& ray) const
{
    for (; around >= 0; around = _surroundings[around].Outer)
        if (const Mask* mask = _surroundings[around].Mask)
            if (!Rectangle::Of(*mask->Owner()).IsHitBy(ray))
                return false;
    return true;
}

std::vector<PointerHit> DrawOrder::HitsAt(const std::vector<Canvas*>& canvases, Vector2 point)
{
    Update(canvases);
    UpdateGroups();
    std::vector<PointerHit> hits;
    const BaseCamera* camera = nullptr;
    Ray ray = RayUnder(point, camera);
    // The entries are in the order of drawing, so going backwards puts the frontmost hit first.
    for (auto entry = _entries.rbegin(); entry != _entries.rend(); ++entry) {
        Graphic& graphic = *entry->Graphic;
        const Surroundings& around = _surroundings[entry->Around];
        if (!graphic.TakesHits() || !around.TakesHits || !around.Canvas)
            continue;
        // The exchange stores the new camera and gives the last one, so a new ray is made only
        // when the camera changes.
        if (std::exchange(camera, around.Camera) != around.Camera)
            ray = RayUnder(point, camera);
        if (graphic.Rectangle().IsHitBy(ray) && IsSeenAt(entry->Around, ray))
            hits.push_back({graphic.Owner(), &graphic, around.Camera});
    }
    return hits;
}

} // namespace Engine
