/*
 * Changes how graphics look in two ways. `ChangeLook` writes numbers into the look and needs no
 * new triangles, while `ChangeMesh` alters vertices and so depends on `MarkShape` whenever its
 * input changes. Effects enter themselves in a list on their object's rectangle when switched on
 * and leave it when switched off. Timed effects advance a clock in `OnUpdate`, and their looks or
 * meshes read it through `Progress`.
 */
#include "engine/ui/GraphicEffect.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/ui/Graphic.h"

namespace Engine {

namespace {

DrawVertex Between(const DrawVertex& a, const DrawVertex& b, float share)
{
    return {Lerp(a.Position, b.Position, share), Lerp(a.Texture, b.Texture, share),
            Color32(Lerp(Color(a.Color), Color(b.Color), share))};
}

/// Parts every triangle that lies on both sides of a place along a direction, so that a colour can change there.
template <class Along>
void SplitAt(DrawMesh& mesh, const Along& along, float cut)
{
    constexpr float EDGE = 1e-4f;
    // The old triangles are taken out whole, as the loop refills the list while it reads them.
    const std::vector<uint32_t> triangles = std::exchange(mesh.Indices, {});
    const auto add = [&](uint32_t a, uint32_t b, uint32_t c) { mesh.Indices.insert(mesh.Indices.end(), {a, b, c}); };
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        uint32_t corners[] = {triangles[i], triangles[i + 1], triangles[i + 2]};
        std::ranges::sort(corners, {}, [&](uint32_t corner) { return along(mesh.Vertices[corner]); });
        const auto [low, middle, high] = corners;
        const float from = along(mesh.Vertices[low]);
        const float half = along(mesh.Vertices[middle]);
        const float to = along(mesh.Vertices[high]);
        // The cut misses the triangle or only touches its end. This also catches triangles without
        // any extent along the direction, for which the share below would divide by zero.
        if (cut < from + EDGE || cut > to - EDGE) {
            add(low, middle, high);
            continue;
        }
        const auto addBetween = [&](uint32_t a, uint32_t b) {
            const float start = along(mesh.Vertices[a]);
            const float share = (cut - start) / (along(mesh.Vertices[b]) - start);
            // Corners are passed by index because adding a vertex can move the whole array.
            mesh.Vertices.push_back(Between(mesh.Vertices[a], mesh.Vertices[b], share));
            return static_cast<uint32_t>(mesh.Vertices.size()) - 1;
        };
        const uint32_t across = addBetween(low, high);
        if (std::abs(half - cut) < EDGE) {
            add(low, middle, across);
            add(across, middle, high);
        } else {
            // One corner stands alone on its side of the cut, and the four-sided rest takes two
            // triangles. With corners at 0, 0.6 and 1 and a cut at 0.5, low is alone: one triangle
            // lies below the cut and two above.
            const bool isLowAlone = half > cut;
            const uint32_t beside = isLowAlone ? addBetween(low, middle) : addBetween(middle, high);
            add(isLowAlone ? low : high, beside, across);
            add(beside, middle, across);
            add(middle, isLowAlone ? high : low, across);
        }
    }
}

} // namespace

void GraphicEffect::OnEnabled()
{
    Rectangle::Of(*Owner()).Parts.Effects.push_back(this);
    MarkShape();
}

void GraphicEffect::OnDisabled()
{
    // The list holds bare pointers, so an effect must leave it. Switched on again, it goes to the
    // end.
    std::erase(Rectangle::Of(*Owner()).Parts.Effects, this);
    MarkShape();
}

void GraphicEffect::MarkShape()
{
    for (Graphic* graphic : Rectangle::Of(*Owner()).Parts.Graphics)
        graphic->MarkShape();
}

// --- Colours

void HsvEffect::ChangeLook(DrawLook& look)
{
    // These values replace what is there, so of two such effects the one asked later wins.
    look.Target = TargetColor;
    look.Range = Range;
    look.HsvShift = {Hue, Saturation, Value};
}

void GrayEffect::ChangeLook(DrawLook& look) { look.Gray = Clamp01(Factor); }

void GradientEffect::SetGradient(Gradient gradient)
{
    _gradient = std::move(gradient);
    MarkShape();
}

void GradientEffect::SetRotation(float degrees)
{
    _rotation = degrees;
    MarkShape();
}

void GradientEffect::ChangeMesh(DrawMesh& mesh, const Rect& area)
{
    const float angle = _rotation * DEGREES_TO_RADIANS;
    // For an area of 200 by 100 turned by 90 degrees the length is 100, so the bottom edge gets 0
    // and the top edge 1. The lower limit keeps an empty area from dividing by zero.
    const Vector2 way{std::cos(angle), std::sin(angle)};
    // The colours' ends lie on the outermost corners, whatever the direction.
    const float length = std::max(std::abs(way.x) * area.width + std::abs(way.y) * area.height, 1e-3f);
    const auto along = [&, center = area.Center()](const DrawVertex& vertex) {
        return Dot(vertex.Position - center, way) / length + 0.5f;
    };
    std::vector<float> cuts;
    for (const GradientColorKey& key : _gradient.ColorKeys())
        cuts.push_back(key.Time);
    for (const GradientAlphaKey& key : _gradient.AlphaKeys())
        cuts.push_back(key.Time);
    // `unique` drops only equal neighbours, so the sorting must come first. A time that colour and
    // alpha keys share then cuts once.
    std::ranges::sort(cuts);
    cuts.erase(std::unique(cuts.begin(), cuts.end()), cuts.end());
    // Colours blend evenly between corners, so a key inside a triangle would be lost without a
    // corner there.
    for (const float cut : cuts)
        SplitAt(mesh, along, cut);
    // The gradient comes after all cuts, since new corners blend the graphic's own colours.
    for (DrawVertex& vertex : mesh.Vertices)
        vertex.Color = Color32(Color(vertex.Color) * _gradient.Evaluate(along(vertex)));
}

// --- Effects that run by themselves

void TimedEffect::Play(bool fromStart)
{
    if (fromStart)
        _time = -InitialDelay;
    _hasBegun = _isPlaying = true;
}

void TimedEffect::Stop(bool reset)
{
    _isPlaying = false;
    if (reset)
        _hasBegun = false;
}

// The delays, when the time is below 0, count as 0. Without a duration the effect is at its end at
// once.
float TimedEffect::Progress() const { return Duration > 0.0f ? Clamp01(_time / Duration) : 1.0f; }

void TimedEffect::OnEnabled()
{
    GraphicEffect::OnEnabled();
    if (PlaysWhenEnabled)
        Play();
}

void TimedEffect::OnUpdate()
{
    if (!_isPlaying)
        return;
    _time += Clock::DeltaTime();
    if (_time < Duration)
        return;
    // The next round waits at progress 0 for the loop's delay. Without loops `_hasBegun` stays
    // set, so the effect rests at progress 1.
    if (Loops)
        _time = -LoopDelay;
    else
        _isPlaying = false;
}

void ShineEffect::ChangeLook(DrawLook& look)
{
    // Progress lies between 0 and 1, so -1 tells an effect that has not begun from one at its
    // start.
    look.ShinePlace = HasBegun() ? Progress() : -1.0f;
    look.ShineWidth = Width;
    look.ShineAngle = Angle;
    look.ShineSoftness = Softness;
    look.ShineBrightness = Brightness;
}

// Before it begins, the graphic has the same value as after the end.
void TransitionEffect::ChangeLook(DrawLook& look) { look.Shown = HasBegun() ? Progress() : 1.0f; }

// --- Text

void TextAnimation::OnUpdate()
{
    TimedEffect::OnUpdate();
    // The wave is part of the vertices, so each step needs new meshes.
    if (IsPlaying())
        MarkShape();
}

void TextAnimation::ChangeMesh(DrawMesh& mesh, const Rect& area)
{
    constexpr size_t CORNERS = 4;
    // Only text has the four corners a letter that the loop counts on.
    if (!HasBegun() || !mesh.IsText)
        return;
    for (size_t letter = 0; letter + CORNERS <= mesh.Vertices.size(); letter += CORNERS) {
        DrawVertex* corners = &mesh.Vertices[letter];
        const float place = (corners[0].Position.x - area.x) / std::max(area.width, 1.0f);
        const float phase = Progress() - place;
        // The rise is worked out before any corner moves. At a phase of 0.25 the sine is 1, so a
        // letter 20 high rises by 3 with the height of 0.15.
        const float rise = Height * (corners[1].Position.y - corners[0].Position.y)
            * std::sin(2.0f * std::numbers::pi_v<float> * phase);
        // Taking away the floor wraps the phase into one round, also below 0: -0.3 becomes 0.7.
        const Color color = Colors.Evaluate(phase - std::floor(phase));
        for (size_t i = 0; i < CORNERS; ++i) {
            corners[i].Position.y += rise;
            corners[i].Color = Color32(Color(corners[i].Color) * color);
        }
    }
}

} // namespace Engine
