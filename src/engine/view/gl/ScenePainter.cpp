#include "engine/view/gl/ScenePainter.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "engine/base/Clock.h"
#include "engine/scene/Layers.h"
#include "engine/view/Graphics.h"
#include "engine/view/Light.h"
#include "engine/view/Mesh.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/gl/GpuMesh.h"
#include "engine/view/gl/GpuTarget.h"

namespace Engine {

namespace {

/// The light of a scene that nobody lit, which is seen all the same: it comes from above, from behind the camera's left
/// shoulder.
const Vector3 USUAL_SUN_WAY = Vector3(-0.4f, 0.8f, -0.45f).Normalized();
/// The distance from the camera, in metres, up to which shadows are seen, as one picture of shadows has to do for all.
constexpr float SHADOW_DISTANCE = 40.0f;
/// Pixels on the screen may lie at any depth.
constexpr float SCREEN_DEPTH = 100'000.0f;

/// The time of shaders begins anew after this many seconds, as a float could not tell one frame from the next after
/// some days. Everything that turns by a multiple of a tenth of a radian a second goes on as if nothing had happened.
constexpr double SHADER_SECONDS = 20.0 * std::numbers::pi;

/// Walls and floors have no rims, as these would cost as much as they are large. This is half the size of a thing by
/// its distance.
constexpr float LARGEST_WITH_RIM = 0.25f;

/// The lamps that light a ball. It rolls past many, and keeps one program all the way, with room for so many at once.
constexpr size_t BALL_LAMPS = 4;

/// The place in the order of drawing that things have unless somebody says otherwise.
constexpr Sorting USUAL_PLACE;

Vector4 AsVector(Vector3 v, float w = 0.0f) { return {v.x, v.y, v.z, w}; }

/// Gives a light's colour as light adds up, made from how it looks on a screen.
Vector4 LightOf(const Light& light)
{
    const auto linear = [&](float value) { return value * value * light.Intensity; };
    return {linear(light.Color.r), linear(light.Color.g), linear(light.Color.b), 1.0f};
}

void SetBlend(Blend blend)
{
    if (blend == Blend::None) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        glBlendFuncSeparate(GL_SRC_ALPHA, blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                            GL_ONE_MINUS_SRC_ALPHA);
    }
    glDepthMask(blend == Blend::None);
}

Vector3 Axis(const Matrix& toWorld, int column)
{
    const Vector4 v = toWorld.Columns[column];
    return {v.x, v.y, v.z};
}

bool IsMirrored(const Matrix& toWorld)
{
    return Dot(Cross(Axis(toWorld, 0), Axis(toWorld, 1)), Axis(toWorld, 2)) < 0.0f;
}

/// Gives the largest of the three scales.
float ScaleOf(const Matrix& toWorld)
{
    return std::max({Axis(toWorld, 0).Length(), Axis(toWorld, 1).Length(), Axis(toWorld, 2).Length()});
}

/// Answers whether nothing of a box can be in the picture.
bool IsOutside(const Bounds& box, const Matrix& viewProjection)
{
    int beyond[6] = {};
    for (int corner = 0; corner < 8; ++corner) {
        const Vector3 min = box.Min(), max = box.Max();
        const Vector4 p = viewProjection
            * Vector4{corner & 1 ? max.x : min.x, corner & 2 ? max.y : min.y, corner & 4 ? max.z : min.z, 1.0f};
        const float sides[] = {p.x + p.w, p.w - p.x, p.y + p.w, p.w - p.y, p.z + p.w, p.w - p.z};
        for (int side = 0; side < 6; ++side)
            beyond[side] += sides[side] < 0.0f;
    }
    return std::ranges::find(beyond, 8) != std::end(beyond);
}

/// Gives the whole pixels that surely lie within a part of an area, which is given as shares.
Rect PixelsWithin(const Rect& part, const Rect& area)
{
    constexpr float SOFT_EDGE = 1.0f; ///< The number of pixels over which the edge of the hiding graphic is soft.
    const auto low = [](float share, float from, float size) {
        return std::ceil(from + share * size + (share > 0.0f ? SOFT_EDGE : 0.0f));
    };
    const auto high = [](float share, float from, float size) {
        return std::floor(from + share * size - (share < 1.0f ? SOFT_EDGE : 0.0f));
    };
    return Rect::FromCorners({low(part.x, area.x, area.width), low(part.y, area.y, area.height)},
                             {high(part.Max().x, area.x, area.width), high(part.Max().y, area.y, area.height)});
}

/// Gives the rest of an area around hidden parts of it, which are given as shares.
std::vector<Rect> PartsAround(const std::vector<Rect>& hidden, const Rect& area)
{
    std::vector<Rect> parts{area}, left;
    for (const Rect& share : hidden) {
        const Rect pixels = PixelsWithin(share, area);
        left.clear();
        for (const Rect& part : parts) {
            const Rect gone = Common(part, pixels);
            if (gone.width <= 0.0f || gone.height <= 0.0f) {
                left.push_back(part);
                continue;
            }
            const Vector2 min = gone.Min(), max = gone.Max();
            left.insert(left.end(),
                        {Rect::FromCorners(part.Min(), {part.Max().x, min.y}),
                         Rect::FromCorners({part.x, min.y}, {min.x, max.y}),
                         Rect::FromCorners({max.x, min.y}, {part.Max().x, max.y}),
                         Rect::FromCorners({part.x, max.y}, part.Max())});
        }
        std::erase_if(left, [](const Rect& part) { return part.width < 1.0f || part.height < 1.0f; });
        parts.swap(left);
    }
    return parts;
}

/// Turns places in a picture into those in a part of it.
Matrix PartOfPicture(const Rect& part, const Rect& whole)
{
    const auto place = [](float pixel, float from, float size) { return (pixel - from) / size * 2.0f - 1.0f; };
    return Matrix::Orthographic(place(part.x, whole.x, whole.width), place(part.Max().x, whole.x, whole.width),
                                place(part.y, whole.y, whole.height), place(part.Max().y, whole.y, whole.height), 1.0f,
                                -1.0f);
}

} // namespace

void ScenePainter::FindSeen(const Camera& camera, const DrawCover* cover)
{
    _seen.clear();
    const Vector3 eye = camera.Owner()->Position(), forward = camera.Owner()->Forward();
    /// The pixels that a metre takes at a distance of one metre.
    const float pixelsAtOne = camera.Projection().Columns[1].y * camera.PixelArea().height * 0.5f;
    for (Renderer* renderer : Renderer::Running()) {
        const Sorting sorting = renderer->Sorting();
        if (!(camera.CullingMask & LayerMask(renderer->Owner()->Layer)) || sorting.Layer == HIDDEN_SORTING_LAYER
            || (cover && sorting < cover->Sorting))
            continue;
        const Mesh* mesh = renderer->MeshFor(camera);
        if (!mesh || mesh->Vertices.empty())
            continue;
        PlacedMesh placed{mesh, renderer->MeshToWorld()};
        const float distance = Dot(placed.ToWorld.Point(mesh->Bounds.Center) - eye, forward);
        const float nearest = std::max(distance - placed.WorldBounds().Extents.Length(), camera.NearPlane);
        placed.Mesh = &mesh->SeenAt(pixelsAtOne * ScaleOf(placed.ToWorld) / (camera.IsOrthographic ? 1.0f : nearest));
        _seen.push_back({renderer, placed, sorting, distance});
    }
}

void ScenePainter::SetLights(const Camera& camera, FrameValues& values)
{
    const Light* sun = nullptr;
    _lamps.clear();
    for (const Light* light : Light::Running()) {
        if (light->Kind == LightKind::Lamp)
            _lamps.push_back({AsVector(light->Owner()->Position(), light->Range), LightOf(*light)});
        else if (!sun || (light->CastsShadows && !sun->CastsShadows))
            sun = light;
    }
    values.Clock = {static_cast<float>(std::fmod(Clock::Time(), SHADER_SECONDS)), 0.0f, 0.0f, 0.0f};
    if (sun) {
        values.SunWay = AsVector(-sun->Owner()->Forward());
        values.SunColor = LightOf(*sun);
    } else if (_lamps.empty()) {
        values.SunWay = AsVector(USUAL_SUN_WAY);
        values.SunColor = {1.0f, 1.0f, 1.0f, 1.0f};
    }
    if (!sun || !sun->CastsShadows || !camera.SeesShadows || !Graphics::Costs.Shadows)
        return;
    std::vector<PlacedMesh> casters;
    const Vector3 eye = camera.Owner()->Position();
    for (const Seen& seen : _seen) {
        const bool isNear = (seen.Mesh.ToWorld.Position() - eye).Length() < SHADOW_DISTANCE;
        if (isNear && seen.Renderer->CastsShadows && seen.Renderer->IsSolid())
            casters.push_back(seen.Mesh);
    }
    if (!casters.empty())
        _shadows.Draw(casters, *sun->Owner(), values, _frame,
                      *_shaders.Find("Shadow", ShaderUse::Mesh, "Shadow").Passes[0]);
}

void ScenePainter::Draw(const Camera& camera, const DrawList& graphics, RenderTexture& target,
                        const std::vector<Rect>& hidden)
{
    const DrawCover* cover = FindCover(graphics.Covers, &camera);
    FindSeen(camera, cover);
    const Rect area = camera.PixelArea();
    FrameValues values;
    SetLights(camera, values);
    _hasShadows = values.ShadowBlur.z != 0.0f;
    values.ViewProjection = camera.ViewProjection();
    values.Eye = AsVector(camera.Owner()->Position());
    values.Viewport = {area.x, area.y, area.width, area.height};
    std::erase_if(_seen, [&](const Seen& seen) { return IsOutside(seen.Mesh.WorldBounds(), values.ViewProjection); });

    // Targets with smaller copies are smooth by themselves.
    _hasRims = Graphics::Costs.Samples <= 1 && !target.Made().HasMips;

    GpuTarget& onCard = TargetOnCard(target);
    // Neither a sky nor an older picture is seen behind a cover.
    const CameraClear clear = cover ? CameraClear::Color : camera.Clear;
    const bool clearsAll = (clear == CameraClear::Sky || clear == CameraClear::Color) && area.x <= 0.0f
        && area.y <= 0.0f && area.Max().x >= target.Size().x && area.Max().y >= target.Size().y;
    onCard.BeginCamera(/*keepsPicture=*/!clearsAll);
    _frame.Fill(values);
    glEnable(GL_SCISSOR_TEST);
    const auto pixel = [](float value) { return static_cast<GLint>(std::lround(value)); };
    glViewport(pixel(area.x), pixel(area.y), pixel(area.width), pixel(area.height));
    glScissor(pixel(area.x), pixel(area.y), pixel(area.width), pixel(area.height));
    Clear(camera, clear);
    _shadows.Bind();
    // Near things are drawn first, as everything that they hide costs less.
    std::ranges::stable_sort(_seen, {}, &Seen::Distance);
    const std::vector<Seen> all = std::move(_seen);
    for (const Rect& part : PartsAround(hidden, area)) {
        glScissor(pixel(part.x), pixel(part.y), pixel(part.width), pixel(part.height));
        const Matrix toPart = PartOfPicture(part, area) * values.ViewProjection;
        _seen.clear();
        std::ranges::copy_if(all, std::back_inserter(_seen),
                             [&](const Seen& seen) { return !IsOutside(seen.Mesh.WorldBounds(), toPart); });
        DrawSeen(camera, graphics, clear);
    }
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    if (camera.DrawsDepthTexture) {
        const auto distances = std::make_shared<Texture>(1, 1);
        const auto picture = std::make_shared<GpuTexture>();
        onCard.CopyDepth(picture->Texture);
        picture->Version = distances->Version();
        distances->Uploaded = picture;
        Material::Global().SetTexture("_CameraDepthTexture", distances);
    }
}

void ScenePainter::Clear(const Camera& camera, CameraClear how)
{
    if (how == CameraClear::Nothing)
        return;
    glDepthMask(GL_TRUE);
    GLbitfield what = GL_DEPTH_BUFFER_BIT;
    if (how != CameraClear::Depth) {
        const Color color = camera.Background;
        glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        what |= GL_COLOR_BUFFER_BIT;
    }
    glClear(what);
}

void ScenePainter::DrawSeen(const Camera& camera, const DrawList& graphics, CameraClear how)
{
    const Skybox* sky = camera.Owner()->FindBehaviour<Skybox>();
    if (how == CameraClear::Sky && sky && sky->IsRunning() && sky->Material)
        DrawSky(*sky->Material);
    glEnable(GL_DEPTH_TEST);
    for (const Seen& seen : _seen)
        if (seen.Sorting == USUAL_PLACE)
            Draw(seen, Portion::Opaque);
    DrawInOrder(camera, graphics);
}

void ScenePainter::DrawSky(const Material& sky)
{
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    SetBlend(Blend::None);
    const ShaderPass& pass = *_shaders.Find(sky.Shader, ShaderUse::Picture, "Sky").Passes[0];
    pass.Use();
    pass.SetMaterial(sky);
    CoverPicture();
}

void ScenePainter::CoverPicture()
{
    if (!_noCorners.IsGood())
        _noCorners = GlVertexArray::Make();
    glBindVertexArray(_noCorners.Id());
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

ScenePainter::Lamps ScenePainter::LampsNear(const Bounds& box) const
{
    std::vector<std::pair<float, const Lamp*>> near; // Each lamp comes with its brightness at the box.
    for (const Lamp& lamp : _lamps) {
        const auto beyond = [](float fromMiddle, float half) { return std::max(std::abs(fromMiddle) - half, 0.0f); };
        const Vector3 away{beyond(lamp.Place.x - box.Center.x, box.Extents.x),
                           beyond(lamp.Place.y - box.Center.y, box.Extents.y),
                           beyond(lamp.Place.z - box.Center.z, box.Extents.z)};
        const float left = std::max(1.0f - away.Length() / lamp.Place.w, 0.0f);
        if (const float brightness = left * left * (lamp.Color.x + lamp.Color.y + lamp.Color.z); brightness > 0.0f)
            near.emplace_back(brightness, &lamp);
    }
    std::ranges::stable_sort(near, std::ranges::greater(), &std::pair<float, const Lamp*>::first);
    near.resize(std::min(near.size(), MAX_LAMPS));
    Lamps lamps;
    for (const auto& [brightness, lamp] : near) {
        lamps.Places.push_back(lamp->Place);
        lamps.Colors.push_back(lamp->Color);
    }
    return lamps;
}

ShaderParts ScenePainter::PartsOf(const Material& material) const
{
    return ShaderParts()
        .Add(ShaderPart::Shadowed, _hasShadows)
        .Add(ShaderPart::Wound, HasValue(material, "_MainCube") || HasValue(material, "_EmissionCube"))
        .Add(ShaderPart::Mirroring,
             HasValue(material, "_ReflectionPower") && HasValue(material, "_SimplifiedPlanarReflection"));
}

void ScenePainter::Draw(const Seen& seen, Portion portion)
{
    const bool isRim = portion == Portion::Rims;
    Renderer& renderer = *seen.Renderer;
    Lamps lamps = LampsNear(seen.Mesh.WorldBounds());
    const GpuMesh* mesh = nullptr;
    for (size_t i = 0; i < seen.Mesh.Mesh->Triangles.size(); ++i) {
        const Material& material = renderer.MaterialOf(i);
        if (isRim && material.Shader != renderer.PlainMaterial().Shader)
            continue;
        ShaderParts parts = PartsOf(material).Add(ShaderPart::Rim, isRim);
        if (parts.Has(ShaderPart::Wound)) {
            lamps.Places.resize(BALL_LAMPS); // Those that are missing are dark.
            lamps.Colors.resize(BALL_LAMPS);
        }
        const Shader& shader = _shaders.Find(material.Shader, ShaderUse::Mesh, renderer.PlainMaterial().Shader,
                                             parts.SetCount(lamps.Places.size()));
        const MaterialProperty* color = material.Find(Material::MAIN_COLOR);
        const bool isFaded = shader.Blend == Blend::None && color && color->Value.w < 1.0f;
        const Blend blend = isFaded ? Blend::Alpha : shader.Blend;
        if ((blend != Blend::None) != (portion == Portion::Blended))
            continue;
        SetBlend(isRim ? Blend::Alpha : blend);
        if (renderer.IsSolid())
            glEnable(GL_CULL_FACE);
        else
            glDisable(GL_CULL_FACE);
        // Of a body that has grown, only the far side is seen around the body itself.
        glFrontFace(IsMirrored(seen.Mesh.ToWorld) != isRim ? GL_CCW : GL_CW);
        if (!mesh)
            mesh = &OnCard(*seen.Mesh.Mesh);
        const std::shared_ptr<Texture> texture = renderer.OwnTexture();
        for (const auto& pass : shader.Passes) {
            pass->Use();
            pass->SetMaterial(material, texture.get());
            pass->Set("ObjectToWorld", seen.Mesh.ToWorld);
            pass->SetAll("LampPlaces", lamps.Places);
            pass->SetAll("LampColors", lamps.Colors);
            mesh->Draw(i, isRim ? RIM_LAYERS : 1);
        }
    }
}

void ScenePainter::DrawInOrder(const Camera& camera, const DrawList& graphics)
{
    std::vector<const DrawItem*> items;
    for (const DrawItem& item : graphics.Items) {
        const bool isSeen = item.Camera ? item.Camera == &camera : (camera.CullingMask & LayerMask(item.Layer)) != 0;
        if (isSeen && !item.OnScreen)
            items.push_back(&item);
    }
    _ui.Begin(graphics, items, camera.ViewProjection(), camera.PixelArea().Size());

    // Where the order is the same, graphics come first, then renderers from far to near.
    std::vector<Step> steps;
    for (const DrawItem* item : items)
        steps.push_back({item->Sorting, nullptr, item});
    for (auto seen = _seen.rbegin(); seen != _seen.rend(); ++seen)
        steps.push_back({seen->Sorting, &*seen, nullptr});
    std::ranges::stable_sort(steps, {}, &Step::Sorting);

    for (const Step& step : steps) {
        if (step.Graphic) {
            _ui.Draw(*step.Graphic, /*isBehindThings=*/!step.Graphic->Camera);
            continue;
        }
        glDisable(GL_STENCIL_TEST);
        glEnable(GL_DEPTH_TEST);
        if (step.Of->Sorting != USUAL_PLACE)
            Draw(*step.Of, Portion::Opaque);
        if (_hasRims && step.Of->Renderer->IsSolid()
            && step.Of->Mesh.WorldBounds().Extents.Length() < step.Of->Distance * LARGEST_WITH_RIM)
            Draw(*step.Of, Portion::Rims);
        Draw(*step.Of, Portion::Blended);
    }
}

void ScenePainter::DrawOnScreen(const DrawList& graphics, RenderTexture& screen)
{
    std::vector<const DrawItem*> items;
    for (const DrawItem& item : graphics.Items)
        if (item.OnScreen)
            items.push_back(&item);
    if (items.empty())
        return;
    GpuTarget& onCard = TargetOnCard(screen);
    onCard.BeginCamera(/*keepsPicture=*/true);
    const Vector2 size = screen.Size();
    glViewport(0, 0, screen.Width(), screen.Height());
    _ui.Begin(graphics, items, Matrix::Orthographic(0.0f, size.x, 0.0f, size.y, -SCREEN_DEPTH, SCREEN_DEPTH), size);
    for (const DrawItem* item : items)
        _ui.Draw(*item, /*isBehindThings=*/false);
    glDisable(GL_STENCIL_TEST);
}

void ScenePainter::Blit(const Texture& source, RenderTexture& destination, const Material* material, int pass)
{
    const auto* drawn = material ? nullptr : dynamic_cast<const RenderTexture*>(&source);
    if (drawn && drawn->Size() == destination.Size() && drawn->Made().IsHalfFloat == destination.Made().IsHalfFloat) {
        TargetOnCard(destination).CopyFrom(TargetOnCard(*drawn));
        return;
    }
    static const Material plain("Copy");
    const Material& used = material ? *material : plain;
    const Shader& shader = _shaders.Find(used.Shader, ShaderUse::Picture, plain.Shader);
    GpuTarget& onCard = TargetOnCard(destination);
    onCard.BeginCopy();
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    SetBlend(Blend::None);
    const ShaderPass& program =
        *shader.Passes[std::min(static_cast<size_t>(std::max(pass, 0)), shader.Passes.size() - 1)];
    program.Use();
    program.SetMaterial(used, &source);
    CoverPicture();
    onCard.EndCopy();
}

} // namespace Engine
