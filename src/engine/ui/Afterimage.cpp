/*
 * Keeps copies of draw items and, for a short time, adds them to a draw list while they fade and
 * shrink. Meshes and looks are copied into deques, whose elements stay in place as more are added,
 * so the pointers in items and clips stay good.
 */
#include "engine/ui/Afterimage.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Clock.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

constexpr float SHRUNK_SCALE = 0.86f;

Matrix ScaledAround(Vector3 middle, float scale)
{
    // The middle stays fixed: at scale 0.86, a middle at 10 moves to 8.6 and is shifted back by
    // 1.4.
    return Matrix::Placement(middle * (1.0f - scale), Quaternion(), {scale, scale, scale});
}

} // namespace

Afterimage::Afterimage(const Canvas& canvas)
    : _canvas(canvas)
    , _start(Clock::UnscaledTime())
{
}

void Afterimage::SetClips(const std::vector<DrawClip>& clips)
{
    _clips = clips;
    for (DrawClip& clip : _clips)
        if (clip.Shape)
            clip.Shape = &_meshes.emplace_back(*clip.Shape);
}

void Afterimage::Add(const DrawItem& item, std::shared_ptr<Engine::Material> material, std::optional<Vector3> middle)
{
    Part& part = _parts.emplace_back(Part{item, std::move(material), middle});
    part.Item.Mesh = &_meshes.emplace_back(*item.Mesh);
    part.Item.Material = part.Material.get();
    if (item.Look)
        part.Item.Look = &_looks.emplace_back(*item.Look);
}

bool Afterimage::IsOver() const
{
    return !_canvas || !_canvas->IsRunning() || Clock::UnscaledTime() - _start >= SECONDS;
}

void Afterimage::AppendTo(DrawList& list) const
{
    if (IsOver())
        return;
    // Halfway, at 0.07 s, the share is 0.5, so the opacity is halved while the scale is only down
    // to 0.965.
    const float share = static_cast<float>(Clock::UnscaledTime() - _start) / SECONDS;
    const float scale = 1.0f + (SHRUNK_SCALE - 1.0f) * share * share;
    const auto firstClip = static_cast<int>(list.Clips.size());
    for (const DrawClip& clip : _clips) {
        list.Clips.push_back(clip);
        // Clip numbers count from the image's own first clip, so they shift by those already in
        // the list. Negative numbers mean no clip.
        if (clip.Outer >= 0)
            list.Clips.back().Outer += firstClip;
    }
    const auto count = static_cast<std::ptrdiff_t>(list.Items.size());
    for (const Part& part : _parts) {
        DrawItem& item = list.Items.emplace_back(part.Item);
        item.Tint.a *= 1.0f - share;
        item.Camera = _canvas->Camera();
        if (item.Clip >= 0)
            item.Clip += firstClip;
        if (part.Middle)
            item.ToWorld = ScaledAround(*part.Middle, scale) * item.ToWorld;
    }
    // Both halves must already be sorted this way, so parts have to be added in drawing order. On
    // a tie the image comes after the existing items.
    std::ranges::inplace_merge(list.Items, list.Items.begin() + count, {},
                               [](const DrawItem& item) { return std::tuple(item.OnScreen, item.Sorting); });
}

} // namespace Engine
