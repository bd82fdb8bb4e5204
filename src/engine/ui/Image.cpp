#include "engine/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/ui/LayoutQueue.h"

namespace Engine {

namespace {

constexpr Rect WHOLE{0.0f, 0.0f, 1.0f, 1.0f};

Vector2 At(const Rect& area, Vector2 share) { return area.Min() + Scale(area.Size(), share); }

Rect Part(const Rect& area, Vector2 from, Vector2 to) { return Rect::FromCorners(At(area, from), At(area, to)); }

/// Puts a part of the texture on a part of the graphic.
void AddQuad(DrawMesh& mesh, const Rect& place, const Rect& texture)
{
    const auto corner = [&](Vector2 share) { return DrawVertex{At(place, share), At(texture, share)}; };
    mesh.AddQuad(corner({0.0f, 0.0f}), corner({0.0f, 1.0f}), corner({1.0f, 1.0f}), corner({1.0f, 0.0f}));
}

/// Puts borders that keep their width around a middle that takes the rest. Too small a place shrinks them alike.
void AddSliced(DrawMesh& mesh, const Rect& place, const Rect& texture, const Sprite& sprite)
{
    const Vector4& border = sprite.Border;
    const auto cuts = [](float low, float high, float length, float from) {
        const float scale = low + high > length ? length / (low + high) : 1.0f;
        return std::array{from, from + low * scale, from + length - high * scale, from + length};
    };
    const Rect& part = sprite.TextureRect;
    const auto x = cuts(border.x, border.z, place.width, place.x);
    const auto y = cuts(border.y, border.w, place.height, place.y);
    const auto u = cuts(border.x / part.width, border.z / part.width, 1.0f, 0.0f);
    const auto v = cuts(border.y / part.height, border.w / part.height, 1.0f, 0.0f);
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 3; ++column)
            if (x[column] < x[column + 1] && y[row] < y[row + 1])
                AddQuad(mesh, Rect::FromCorners({x[column], y[row]}, {x[column + 1], y[row + 1]}),
                        Part(texture, {u[column], v[row]}, {u[column + 1], v[row + 1]}));
}

void AddTiled(DrawMesh& mesh, const Rect& place, const Rect& texture, Vector2 tile)
{
    /// The most tiles along a side, so that a wrong size does not fill the memory.
    constexpr float MOST_TILES = 100.0f;
    tile = {std::max(tile.x, place.width / MOST_TILES), std::max(tile.y, place.height / MOST_TILES)};
    if (tile.x <= 0.0f || tile.y <= 0.0f)
        return;
    for (float y = 0.0f; y < place.height; y += tile.y)
        for (float x = 0.0f; x < place.width; x += tile.x) {
            const Vector2 size{std::min(tile.x, place.width - x), std::min(tile.y, place.height - y)};
            AddQuad(mesh, {place.x + x, place.y + y, size.x, size.y},
                    Part(texture, {0.0f, 0.0f}, {size.x / tile.x, size.y / tile.y}));
        }
}

/// A sweep around a point of the unit square, in degrees against the clock from 0 on the right.
struct Sweep {
    Vector2 Center;
    float From;
    float Degrees; ///< Below 0 the sweep goes with the clock.
};

Sweep SweepOf(FillMethod method, FillOrigin origin, bool clockwise)
{
    const int side = static_cast<int>(origin);
    const float turn = clockwise ? -1.0f : 1.0f;
    switch (method) {
    case FillMethod::Radial90: {
        // The corners go from the lower left one on, against the clock.
        constexpr Vector2 CORNERS[] = {{0.0f, 0.0f}, {1.0f, 0.0f}, {1.0f, 1.0f}, {0.0f, 1.0f}};
        const float inward = 45.0f + 90.0f * static_cast<float>(side);
        return {CORNERS[side], inward - 45.0f * turn, 90.0f * turn};
    }
    case FillMethod::Radial180: {
        constexpr Vector2 MIDDLES[] = {{0.0f, 0.5f}, {0.5f, 0.0f}, {1.0f, 0.5f}, {0.5f, 1.0f}};
        const float inward = 90.0f * static_cast<float>(side);
        return {MIDDLES[side], inward - 90.0f * turn, 180.0f * turn};
    }
    default:
        return {{0.5f, 0.5f}, 180.0f + 90.0f * static_cast<float>(side), 360.0f * turn};
    }
}

/// Gives the point where a ray from a point inside the unit square leaves it.
Vector2 EdgeAt(Vector2 center, float degrees)
{
    const Vector2 way{std::cos(degrees * DEGREES_TO_RADIANS), std::sin(degrees * DEGREES_TO_RADIANS)};
    constexpr float PARALLEL = 1e-4f;
    const auto distance = [&](float from, float speed) {
        return std::abs(speed) < PARALLEL ? INFINITY : ((speed > 0.0f ? 1.0f : 0.0f) - from) / speed;
    };
    const float length = std::min(distance(center.x, way.x), distance(center.y, way.y));
    return center + way * std::max(length, 0.0f);
}

void AddRadial(DrawMesh& mesh, const Rect& place, const Rect& texture, const Sweep& sweep, float amount)
{
    // The sweep's way along the edge has a beginning, an end, and the corners in between.
    constexpr float SAME = 1e-3f;
    std::vector<float> degrees{0.0f, std::abs(sweep.Degrees) * amount};
    for (const Vector2 corner : {Vector2{0.0f, 0.0f}, {1.0f, 0.0f}, {1.0f, 1.0f}, {0.0f, 1.0f}}) {
        const Vector2 way = corner - sweep.Center;
        const float angle = std::atan2(way.y, way.x) * RADIANS_TO_DEGREES;
        const float turned = std::fmod((angle - sweep.From) * std::copysign(1.0f, sweep.Degrees) + 720.0f, 360.0f);
        if (way.SqrLength() > 0.0f && turned > SAME && turned < degrees[1] - SAME)
            degrees.push_back(turned);
    }
    std::ranges::sort(degrees);
    const auto vertex = [&](Vector2 share) { return DrawVertex{At(place, share), At(texture, share)}; };
    mesh.Vertices.push_back(vertex(sweep.Center));
    for (const float turned : degrees) {
        const auto next = static_cast<uint32_t>(mesh.Vertices.size());
        mesh.Vertices.push_back(vertex(EdgeAt(sweep.Center, sweep.From + std::copysign(turned, sweep.Degrees))));
        if (next > 1)
            mesh.Indices.insert(mesh.Indices.end(), {0, next - 1, next});
    }
}

void AddFilled(DrawMesh& mesh, const Rect& place, const Rect& texture, FillMethod method, FillOrigin origin,
               bool clockwise, float amount)
{
    if (amount <= 0.0f)
        return;
    if (method > FillMethod::Vertical)
        return AddRadial(mesh, place, texture, SweepOf(method, origin, clockwise), amount);
    const bool isFromEnd = origin == FillOrigin::Right || origin == FillOrigin::Top;
    const float low = isFromEnd ? 1.0f - amount : 0.0f;
    const Vector2 from = method == FillMethod::Horizontal ? Vector2{low, 0.0f} : Vector2{0.0f, low};
    const Vector2 to = method == FillMethod::Horizontal ? Vector2{low + amount, 1.0f} : Vector2{1.0f, low + amount};
    AddQuad(mesh, Part(place, from, to), Part(texture, from, to));
}

} // namespace

// --- Image

void Image::SetSprite(std::shared_ptr<Engine::Sprite> sprite)
{
    if (_sprite == sprite && !_isPlain)
        return;
    _sprite = std::move(sprite);
    _isPlain = false;
    MarkShape();
    if (Owner())
        LayoutQueue::Current().MarkIfArranged(*Owner());
}

void Image::SetType(ImageType type)
{
    _type = type;
    MarkShape();
}

void Image::SetFillAmount(float amount)
{
    if (_fillAmount == amount)
        return;
    _fillAmount = amount;
    MarkShape();
}

void Image::SetFill(FillMethod method, FillOrigin origin, bool clockwise)
{
    _type = ImageType::Filled;
    _fillMethod = method;
    _fillOrigin = origin;
    _fillsClockwise = clockwise;
    MarkShape();
}

LayoutSize Image::WantedSize(Axis axis)
{
    if (!_sprite || _type == ImageType::Tiled)
        return {};
    if (_type == ImageType::Sliced) {
        const Vector4& border = _sprite->Border;
        return {-1.0f, axis == Axis::X ? border.x + border.z : border.y + border.w, -1.0f};
    }
    const Vector2 size = _sprite->Size();
    return {-1.0f, axis == Axis::X ? size.x : size.y, -1.0f};
}

void Image::FillMeshes(std::vector<DrawMesh>& meshes)
{
    const bool isPicture = _sprite && _sprite->Texture && _sprite->TextureRect.width > 0.0f;
    SetOpaque(_type != ImageType::Filled && !_keepsAspect && !(isPicture && _sprite->Trimmed != Vector4()));
    if (!isPicture && !_isPlain)
        return;
    DrawMesh& mesh = meshes.emplace_back();
    Rect place = Rectangle().Area();
    Rect texture = WHOLE;
    if (isPicture) {
        mesh.Texture = _sprite->Texture;
        const Vector2 size = mesh.Texture->Size();
        const Rect& part = _sprite->TextureRect;
        texture = {part.x / size.x, part.y / size.y, part.width / size.x, part.height / size.y};
        place = PictureArea(place);
    }
    const float amount = Clamp01(_fillAmount);
    if (_type == ImageType::Filled)
        AddFilled(mesh, place, texture, _fillMethod, _fillOrigin, _fillsClockwise, amount);
    else if (isPicture && _type == ImageType::Sliced)
        AddSliced(mesh, place, texture, *_sprite);
    else if (isPicture && _type == ImageType::Tiled)
        AddTiled(mesh, place, texture, _sprite->TextureRect.Size());
    else
        AddQuad(mesh, place, texture);
}

/// Gives the part of an area where the sprite's pixels go.
Rect Image::PictureArea(Rect area) const
{
    const bool isWhole = _type == ImageType::Sliced && _sprite->Border == Vector4();
    if (!isWhole && _type != ImageType::Simple && _type != ImageType::Filled)
        return area;
    const Vector2 size = _sprite->Size();
    if (_keepsAspect && size.x > 0.0f && size.y > 0.0f) {
        const float scale = std::min(area.width / size.x, area.height / size.y);
        const Vector2 center = area.Center();
        area = {center.x - size.x * scale * 0.5f, center.y - size.y * scale * 0.5f, size.x * scale, size.y * scale};
    }
    const Vector4& cut = _sprite->Trimmed;
    return Part(area, {cut.x / size.x, cut.y / size.y}, {1.0f - cut.z / size.x, 1.0f - cut.w / size.y});
}

// --- Raw image

void RawImage::SetTexture(std::shared_ptr<Engine::Texture> texture)
{
    _texture = std::move(texture);
    MarkShape();
}

void RawImage::FillMeshes(std::vector<DrawMesh>& meshes)
{
    DrawMesh& mesh = meshes.emplace_back();
    mesh.Texture = _texture;
    AddQuad(mesh, Rectangle().Area(), _part);
}

// --- Circle

void Circle::SetFilled(bool filled)
{
    _filled = filled;
    MarkShape();
}

void Circle::FillMeshes(std::vector<DrawMesh>& meshes)
{
    constexpr uint32_t CORNERS = 48;
    DrawMesh& mesh = meshes.emplace_back();
    const Rect area = Rectangle().Area();
    const Vector2 outer = area.Size() * 0.5f;
    const float inside = _filled ? 0.0f : 1.0f - Clamp01(_thickness / std::max(std::min(outer.x, outer.y), 1e-3f));
    for (uint32_t i = 0; i < CORNERS; ++i) {
        const float angle = 2.0f * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(CORNERS);
        const Vector2 way{std::cos(angle), std::sin(angle)};
        for (const float share : {inside, 1.0f}) {
            const Vector2 from = way * (0.5f * share);
            mesh.Vertices.push_back({area.Center() + Scale(outer, way) * share, {0.5f + from.x, 0.5f + from.y}});
        }
        const uint32_t here = i * 2;
        const uint32_t next = (i + 1) % CORNERS * 2;
        mesh.Indices.insert(mesh.Indices.end(), {here, here + 1, next + 1, here, next + 1, next});
    }
}

} // namespace Engine
