/*
 * Finds out which graphics of a list can be seen, packs their corners into shared buffers and
 * draws them one by one. Begin comes first: it joins letters with their shadows, walks the items
 * from the front, drops hidden ones from the caller's list and uploads the rest together. Draw
 * then looks up by address what Begin noted about an item, so list, items and meshes have to stay
 * in place until the last Draw. Masks work in two ways: rectangles go to the shader, shapes are
 * marked in the stencil.
 */
#include "engine/view/gl/UiPainter.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <limits>

#include "engine/base/Backwards.h"
#include "engine/view/BoxShow.h"
#include "engine/view/RenderTexture.h"
#include "engine/view/gl/GpuTexture.h"

namespace Engine {

namespace {

constexpr std::string_view PLAIN_SHADER = "Ui";

const Material& PlainMaterial()
{
    static const Material plain(PLAIN_SHADER);
    return plain;
}

Vector4 AsVector(Rect area) { return {area.x, area.y, area.width, area.height}; }
Vector4 AsVector(Color color) { return {color.r, color.g, color.b, color.a}; }

constexpr Rect WHOLE_PICTURE{-1.0f, -1.0f, 2.0f, 2.0f};

Rect AreaOf(const DrawMesh& mesh)
{
    if (mesh.Vertices.empty())
        return {};
    Vector2 min = mesh.Vertices[0].Position, max = min;
    for (const DrawVertex& vertex : mesh.Vertices) {
        min = {std::min(min.x, vertex.Position.x), std::min(min.y, vertex.Position.y)};
        max = {std::max(max.x, vertex.Position.x), std::max(max.y, vertex.Position.y)};
    }
    return Rect::FromCorners(min, max);
}

/// Gives the rectangle around the part of the picture where a flat area is seen. It is all of the picture when a part
/// of the area lies behind the camera.
Rect InPicture(const Matrix& toPicture, const Rect& area)
{
    constexpr float FAR = std::numeric_limits<float>::max();
    Vector2 min{FAR, FAR}, max{-FAR, -FAR};
    for (const Vector2 corner :
         {area.Min(), area.Max(), Vector2{area.x, area.Max().y}, Vector2{area.Max().x, area.y}}) {
        const Vector4 place = toPicture * Vector4{corner.x, corner.y, 0.0f, 1.0f};
        // Dividing by such a w would turn the corner over to the wrong side, or fail at zero.
        if (place.w <= 0.0f)
            return WHOLE_PICTURE;
        const Vector2 point = Vector2{place.x, place.y} * (1.0f / place.w);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return Rect::FromCorners(min, max);
}

// Tells whether rectangles stay upright and free of perspective. Strays are measured against the
// axis's own scale: with x.x at 2, they must stay below 0.00002. An axis scaled to zero does not
// pass, as zero is not less than zero.
bool IsUpright(const Matrix& toPicture)
{
    constexpr float TILT = 1e-5f;
    const auto& [x, y, z, place] = toPicture.Columns;
    return std::abs(x.y) + std::abs(x.w) < TILT * std::abs(x.x) && std::abs(y.x) + std::abs(y.w) < TILT * std::abs(y.y);
}

/// Gives the parts of the shader that a box needs. Few programs do for all boxes: large ones are mostly plain, and each
/// program takes time and memory of its own.
ShaderParts PartsOf(const DrawBox& box, bool isMasked, bool hasLook)
{
    const bool hasShadows = box.Counts.z > 0.0f, hasLine = box.Line.x > 0.0f, isDashed = box.Line.z > 0.0f;
    ShaderParts parts = ShaderParts().Add(ShaderPart::Box);
    // Boxes share eight choices of parts: this plain one, three for up to two colours, and four
    // for the rest. A part may thus be on without need, such as Shaded for a box that is only
    // masked.
    if (box.Counts.x <= 1.0f && !hasShadows && !hasLine && !isMasked && !hasLook)
        return parts.SetCount(1);
    parts.Add(ShaderPart::Outlined);
    if (box.Counts.x <= 2.0f && !isDashed && !hasLook)
        return parts.SetCount(2).Add(ShaderPart::Shaded, hasShadows || isMasked).Add(ShaderPart::Masked, isMasked);
    return parts.SetCount(DrawBox::MAX_COLORS)
        .Add(ShaderPart::Shaded)
        .Add(ShaderPart::Masked)
        .Add(ShaderPart::Dashed, isDashed)
        .Add(ShaderPart::Look, hasLook);
}

ShaderParts PartsOf(const DrawMesh& mesh, bool isMasked, bool hasLook, bool hasShadow = false)
{
    if (mesh.Box)
        return PartsOf(*mesh.Box, isMasked, hasLook);
    ShaderParts parts = ShaderParts().Add(ShaderPart::Masked, isMasked || hasLook).Add(ShaderPart::Look, hasLook);
    if (mesh.IsText)
        return parts.Add(ShaderPart::Letters).Add(ShaderPart::Shaded, hasShadow);
    return parts.Add(ShaderPart::Drawn, dynamic_cast<const RenderTexture*>(mesh.Texture.get()) != nullptr);
}

/// Limits all drawing to a part of the picture for as long as it lives.
class Cut final {
public:
    // Turns places into pixels of the viewport, adds a pixel on each side for soft edges and stays
    // inside the old scissor box. In a viewport 800 wide that starts at 0, -0.5 to 0.5 becomes 200
    // to 600, then 199 to 601. Sizes stop at zero, as glScissor refuses negative ones.
    explicit Cut(const Rect& part)
    {
        std::array<GLint, 4> view{};
        glGetIntegerv(GL_VIEWPORT, view.data());
        glGetIntegerv(GL_SCISSOR_BOX, _before.data());
        constexpr GLint SOFT_EDGE = 1;
        const auto pixel = [&](float place, size_t axis) {
            return view[axis]
                + static_cast<GLint>(std::lround((place + 1.0f) * 0.5f * static_cast<float>(view[axis + 2])));
        };
        const auto& [x, y, width, height] = _before;
        const GLint left = std::max(pixel(part.x, 0) - SOFT_EDGE, x), low = std::max(pixel(part.y, 1) - SOFT_EDGE, y);
        glScissor(left, low, std::max(std::min(pixel(part.Max().x, 0) + SOFT_EDGE, x + width) - left, 0),
                  std::max(std::min(pixel(part.Max().y, 1) + SOFT_EDGE, y + height) - low, 0));
    }
    Cut(const Cut&) = delete;
    Cut& operator=(const Cut&) = delete;
    ~Cut() { glScissor(_before[0], _before[1], _before[2], _before[3]); }

private:
    std::array<GLint, 4> _before{};
};

void SetLook(const ShaderPass& pass, const DrawLook* look)
{
    if (!look)
        return;
    const Vector3 target = look->Target.Hsv();
    const float angle = look->ShineAngle * DEGREES_TO_RADIANS;
    pass.Set("Area", AsVector(look->Area));
    pass.Set("TargetHsv", Vector4{target.x, target.y, target.z, look->Range});
    pass.Set("HsvShift", Vector4{look->HsvShift.x, look->HsvShift.y, look->HsvShift.z, look->Gray});
    pass.Set("Shine", Vector4{look->ShinePlace, look->ShineWidth, std::cos(angle), std::sin(angle)});
    pass.Set("ShineLook", Vector4{look->ShineSoftness, look->ShineBrightness, look->Shown, 0.0f});
}

} // namespace

void UiPainter::Begin(const DrawList& list, std::vector<const DrawItem*>& items, const Matrix& toPicture,
                      Vector2 pixels)
{
    _list = &list;
    _toPicture = toPicture;
    _stencilClip = -1;
    _clipAreas.clear();
    for (const DrawClip& clip : list.Clips)
        _clipAreas.push_back(InPicture(toPicture * clip.ToWorld, clip.Area));
    _allVertices.clear();
    _allIndices.clear();
    _places.clear();
    _seen.Begin(pixels);
    _veil.reset();
    _thinVeils.clear();
    _rooms.clear();
    _shadows.clear();
    // An item that is the shadow of the next one is left out, and the next one draws it along. The
    // extra step keeps the letters of a pair from being tried as a shadow themselves: after 0 and
    // 1 come 2 and 3.
    for (size_t i = 1; i < items.size(); ++i)
        if (const auto shadow = LetterShadow::Find(*items[i - 1], *items[i])) {
            _shadows[items[i]] = *shadow;
            items[i - 1] = nullptr;
            ++i;
        }
    std::erase(items, nullptr);
    // The list is walked from the front to the back, as graphics in front hide those behind.
    for (const DrawItem*& item : Backwards(items))
        if (!AddSeen(*item))
            item = nullptr;
    // What is left keeps its order, and only these items may be given to Draw.
    std::erase(items, nullptr);
    if (!items.empty())
        Upload();
}

bool UiPainter::AddSeen(const DrawItem& item)
{
    // Most graphics are pages beside the screen, and rows of a list that are scrolled out of it.
    const Rect area = InPicture(_toPicture * item.ToWorld, AreaOf(*item.Mesh));
    if (!area.Overlaps(WHOLE_PICTURE))
        return false;
    if (const float left = VeilLeft(item, area); left < 1.0f) {
        if (left <= 0.0f)
            return false;
        _thinVeils[&item] = left;
    }
    Rect room = WHOLE_PICTURE;
    bool mayHide = item.Camera || item.OnScreen; // Other graphics may lie behind things themselves.
    for (int i = item.Clip; i >= 0; i = _list->Clips[static_cast<size_t>(i)].Outer) {
        const DrawClip& clip = _list->Clips[static_cast<size_t>(i)];
        const Rect& clipArea = _clipAreas[static_cast<size_t>(i)];
        if (!area.Overlaps(clipArea) || !room.Overlaps(clipArea))
            return false;
        room = Common(room, clipArea);
        // Only an upright rectangle with sharp corners fills its whole area in the picture. Under
        // other masks the graphic may cover less than the room says, so it must not hide what lies
        // behind.
        mayHide = mayHide && !clip.Shape && clip.Corners == Vector4() && IsUpright(_toPicture * clip.ToWorld);
    }
    const auto shadow = _shadows.find(&item);
    const Vector2 shadowWay = shadow == _shadows.end() ? Vector2() : shadow->second.Way;
    switch (_seen.Look(item, _toPicture, area, room, mayHide, shadowWay)) {
    case SeenParts::Answer::None:
        return false;
    case SeenParts::Answer::Whole:
        Add(*item.Mesh);
        if (item.Clip >= 0 && Common(area, room) != Common(area, WHOLE_PICTURE))
            _rooms[&item] = room;
        break;
    case SeenParts::Answer::Parts:
        AddParts(item);
        break;
    }
    // UseStencil looks these shapes up when the item is drawn, so they have to be in the buffers
    // too.
    for (int clip = item.Clip; clip >= 0; clip = _list->Clips[static_cast<size_t>(clip)].Outer)
        if (const DrawMesh* shape = _list->Clips[static_cast<size_t>(clip)].Shape)
            Add(*shape);
    return true;
}

// Gives the share of its opacity that a veil, a see-through box of one colour over the whole
// picture, still needs behind nearer ones of that colour. Together they reach the strongest
// opacity and not more. Behind 0.5, a veil of 0.6 lacks 1 - 0.4 / 0.5 = 0.2, so it gets a third of
// its 0.6, while one of 0.3 gets 0 and is dropped. An answer of 1 leaves the graphic as it is.
float UiPainter::VeilLeft(const DrawItem& item, const Rect& area)
{
    const DrawBox* box = item.Mesh->Box.get();
    const bool isEven = box && box->Counts.x <= 1.0f && box->Counts.z == 0.0f && box->Line.x == 0.0f;
    if (!isEven || item.Clip >= 0 || item.Material || area.x > -1.0f || area.y > -1.0f || area.Max().x < 1.0f
        || area.Max().y < 1.0f)
        return 1.0f;
    const Vector4& own = box->Colors[0];
    const Color color{own.x * item.Tint.r, own.y * item.Tint.g, own.z * item.Tint.b, own.w * item.Tint.a};
    // Leaves out clear and solid boxes. This also keeps both divisions below from zero: strength
    // is not 0, and the opacity kept in _veil stays under 1.
    if (color.a <= 0.0f || color.a >= 1.0f)
        return 1.0f;
    const float strength = own.w; // The other parts of the colour hold this opacity too.
    const Color even{color.r / strength, color.g / strength, color.b / strength, color.a};
    constexpr float ALIKE = 0.01f;
    // The first veil, or one of another colour, is drawn in full and becomes the one that those
    // behind it are measured by.
    if (!_veil || std::abs(_veil->r - even.r) + std::abs(_veil->g - even.g) + std::abs(_veil->b - even.b) > ALIKE) {
        _veil = even;
        return 1.0f;
    }
    const float lacks = 1.0f - (1.0f - even.a) / (1.0f - _veil->a);
    _veil->a = std::max(_veil->a, even.a);
    return lacks < UNSEEN_OPACITY ? 0.0f : lacks / even.a;
}

// Stores a mesh once, however many items use it. Its indices stay as they are, since drawing adds
// FirstVertex: after a mesh of 4 corners and 6 indices, the next starts at vertex 4 and index 6.
void UiPainter::Add(const DrawMesh& mesh)
{
    const Place place{static_cast<int>(_allVertices.size()), static_cast<uint32_t>(_allIndices.size()),
                      static_cast<uint32_t>(mesh.Indices.size())};
    if (!_places.emplace(&mesh, place).second)
        return;
    _allVertices.insert(_allVertices.end(), mesh.Vertices.begin(), mesh.Vertices.end());
    _allIndices.insert(_allIndices.end(), mesh.Indices.begin(), mesh.Indices.end());
}

void UiPainter::AddParts(const DrawItem& item)
{
    const std::vector<DrawVertex>& corners = _seen.Parts();
    const auto first = static_cast<uint32_t>(_allIndices.size());
    // Four corners make two triangles, with indices counted from the item's first corner: the
    // second four give 4, 5, 6 and 4, 6, 7.
    for (uint32_t i = 0; i < corners.size(); i += 4)
        _allIndices.insert(_allIndices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    // Filed under the item, as another item may show the same mesh whole. This has to come before
    // the corners are added, while the size still tells where they start.
    _places[&item] = {static_cast<int>(_allVertices.size()), first, static_cast<uint32_t>(_allIndices.size()) - first};
    _allVertices.insert(_allVertices.end(), corners.begin(), corners.end());
}

void UiPainter::Upload()
{
    if (!_layout.IsGood()) {
        _layout = GlVertexArray::Make();
        _vertices = GlBuffer::Make();
        _indices = GlBuffer::Make();
        glBindVertexArray(_layout.Id());
        glBindBuffer(GL_ARRAY_BUFFER, _vertices.Id());
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices.Id());
        constexpr size_t SIZE = sizeof(DrawVertex);
        DescribeFloats(0, 2, SIZE, offsetof(DrawVertex, Position));
        DescribeFloats(1, 2, SIZE, offsetof(DrawVertex, Texture));
        DescribeBytes(2, 4, SIZE, offsetof(DrawVertex, Color));
    }
    const auto bytes = [](const auto& all) { return static_cast<GLsizeiptr>(all.size() * sizeof(all[0])); };
    // The vertex array remembers the index buffer but not GL_ARRAY_BUFFER, which has to be bound
    // anew for the upload.
    glBindVertexArray(_layout.Id());
    glBindBuffer(GL_ARRAY_BUFFER, _vertices.Id());
    glBufferData(GL_ARRAY_BUFFER, bytes(_allVertices), _allVertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(_allIndices), _allIndices.data(), GL_STREAM_DRAW);
}

void UiPainter::Draw(const DrawItem& item, bool isBehindThings)
{
    // This comes first, as it may draw masks with a program and state of its own, which the lines
    // below replace.
    UseStencil(item.Clip);
    const Material& material = item.Material ? *item.Material : PlainMaterial();
    const auto shadow = _shadows.find(&item);
    const Shader& shader =
        _shaders.Find(material.Shader, ShaderUse::Ui, PLAIN_SHADER,
                      PartsOf(*item.Mesh, IsMasked(item.Clip), item.Look != nullptr, shadow != _shadows.end()));
    if (isBehindThings)
        glEnable(GL_DEPTH_TEST);
    else
        glDisable(GL_DEPTH_TEST);
    // Graphics leave no depth behind, so among themselves their order alone decides which one
    // covers another.
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Opacity has factors of its own, so that it adds up in the picture: 0.5 over 0.5 gives 0.75,
    // where the usual factors for colour would give 0.5.
    glBlendFuncSeparate(GL_SRC_ALPHA, shader.Blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                        GL_ONE_MINUS_SRC_ALPHA);
    Color tint = item.Tint;
    if (const auto thin = _thinVeils.find(&item); thin != _thinVeils.end())
        tint.a *= thin->second;
    const auto parts = _places.find(&item);
    // Parts made for this item go before the whole mesh. If Begin stored neither, at() throws.
    const Place& place = parts != _places.end() ? parts->second : _places.at(item.Mesh);
    std::optional<Cut> cut;
    // The cut lasts until Draw returns. It starts after UseStencil, whose marks must also do for
    // later items with other rooms.
    if (const auto room = _rooms.find(&item); room != _rooms.end() && glIsEnabled(GL_SCISSOR_TEST))
        cut.emplace(room->second);
    for (const auto& pass : shader.Passes) {
        pass->Use();
        pass->SetMaterial(material, item.Mesh->Texture.get());
        SetLook(*pass, item.Look);
        SetClips(*pass, item.Clip);
        if (shadow != _shadows.end()) {
            const auto& [way, color] = shadow->second;
            pass->Set("ShadowWay", Vector4{way.x, way.y, 0.0f, 0.0f});
            pass->Set("ShadowColor", AsVector(color));
        }
        DrawMeshOf(*pass, *item.Mesh, place, item.ToWorld, tint);
    }
}

void UiPainter::DrawMeshOf(const ShaderPass& pass, const DrawMesh& mesh, const Place& place, const Matrix& toWorld,
                           Color tint)
{
    pass.Set("Letter", Vector4{mesh.Grown, mesh.Blur, 0.0f, 0.0f});
    // Reads VALUES vectors in a row from Area on, so the fields of DrawBox have to lie in the
    // order in which the shader reads them.
    if (mesh.Box)
        pass.SetAll("Box", &mesh.Box->Area, DrawBox::VALUES);
    pass.Set("Tint", AsVector(tint));
    pass.Set("ObjectToWorld", toWorld);
    pass.Set("ToPicture", _toPicture);
    glBindVertexArray(_layout.Id());
    glDrawElementsBaseVertex(GL_TRIANGLES, static_cast<GLsizei>(place.IndexCount), GL_UNSIGNED_INT,
                             reinterpret_cast<const void*>(place.FirstIndex * sizeof(uint32_t)), place.FirstVertex);
}

/// Answers whether the area of a mask cuts the graphic off. Masks with shapes are marked instead.
bool UiPainter::IsMasked(int clip) const
{
    while (clip >= 0 && _list->Clips[static_cast<size_t>(clip)].Shape)
        clip = _list->Clips[static_cast<size_t>(clip)].Outer;
    return clip >= 0;
}

void UiPainter::SetClips(const ShaderPass& pass, int clip) const
{
    std::array<Matrix, MAX_CLIPS> toClips;
    std::array<Vector4, MAX_CLIPS> areas{};
    std::array<Vector4, MAX_CLIPS> corners{};
    size_t count = 0;
    for (; clip >= 0 && count < MAX_CLIPS; clip = _list->Clips[static_cast<size_t>(clip)].Outer) {
        const DrawClip& mask = _list->Clips[static_cast<size_t>(clip)];
        if (mask.Shape)
            continue;
        // In the mask's own space its area is upright, however the mask is turned in the world.
        toClips[count] = mask.ToWorld.Inverse();
        areas[count] = AsVector(mask.Area);
        corners[count] = mask.Corners;
        ++count;
    }
    const auto given = static_cast<int>(count);
    // Programs keep their values from one draw to the next, so a count of zero has to be set too.
    pass.Set("ClipCount", given);
    if (given == 0)
        return;
    pass.SetAll("WorldToClip", toClips.data(), given);
    pass.SetAll("ClipAreas", areas.data(), given);
    pass.SetAll("ClipCorners", corners.data(), given);
}

void UiPainter::UseStencil(int clip)
{
    while (clip >= 0 && !_list->Clips[static_cast<size_t>(clip)].Shape)
        clip = _list->Clips[static_cast<size_t>(clip)].Outer;
    // The same innermost shape has the same shapes around it, so the marks still hold.
    if (clip == _stencilClip)
        return;
    _stencilClip = clip;
    if (clip < 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    std::vector<const DrawClip*> shapes; // The outermost shape comes last.
    for (; clip >= 0; clip = _list->Clips[static_cast<size_t>(clip)].Outer)
        if (_list->Clips[static_cast<size_t>(clip)].Shape)
            shapes.push_back(&_list->Clips[static_cast<size_t>(clip)]);

    glEnable(GL_STENCIL_TEST);
    glStencilMask(0xff);
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    GLint depth = 0;
    // From the outermost shape inwards, each one raises the mark only where all before it did.
    // With two shapes, pixels end at 0 outside, 1 in the outer one alone and 2 in both. Triangles
    // that overlap within a shape count once, as the first has already moved the mark on.
    for (auto shape = shapes.rbegin(); shape != shapes.rend(); ++shape, ++depth) {
        const ShaderParts parts = PartsOf(*(*shape)->Shape, /*isMasked=*/false, /*hasLook=*/false);
        const ShaderPass& pass = *_shaders.Find("UiStencil", ShaderUse::Ui, PLAIN_SHADER, parts).Passes[0];
        pass.Use();
        glStencilFunc(GL_EQUAL, depth, 0xff);
        glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        pass.SetMaterial(PlainMaterial(), (*shape)->Shape->Texture.get());
        // Rectangles don't cut these marks. They cut the item itself later, through SetClips.
        pass.Set("ClipCount", 0);
        const DrawMesh& mesh = *(*shape)->Shape;
        DrawMeshOf(pass, mesh, _places.at(&mesh), (*shape)->ToWorld, Color::WHITE);
    }
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // From here on only pixels inside all the shapes pass, and drawing leaves the marks as they
    // are.
    glStencilFunc(GL_EQUAL, depth, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

} // namespace Engine
