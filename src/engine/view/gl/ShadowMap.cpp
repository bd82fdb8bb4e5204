/*
 * Draws the depth of the given casters as seen along the sun's direction, and gives the frame's
 * values the matrix that leads from the world into that picture. Draw makes the picture at its
 * first call, fits it around the casters and skips the drawing when their meshes and places in it
 * are the same as last time. Bind then offers the picture to programs, so it belongs after Draw.
 */
#include "engine/view/gl/ShadowMap.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/view/Mesh.h"
#include "engine/view/gl/GpuMesh.h"
#include "engine/view/gl/Shader.h"

namespace Engine {

namespace {

constexpr float EDGE_METRES = 0.03f; ///< The metres over which a shadow's edge fades.
constexpr float REACH_METRES = 30.0f; ///< How many metres a shadow reaches from the thing that casts it.
constexpr float STEP_METRES = 0.25f; ///< The picture of shadows grows in such steps, so that edges don't tremble.
constexpr float FINEST_METRES = 0.008f; ///< A pixel shows no less than this, as soft edges hide smaller things.

} // namespace

// Takes the matrix's columns without their signs, so that each half size widens the box whichever
// way the mesh is turned. Half sizes of 1 by 2, turned by 90 degrees around z, become 2 by 1.
Bounds PlacedMesh::WorldBounds() const
{
    const auto& [x, y, z, w] = ToWorld.Columns;
    const Vector3 half = Mesh->Bounds.Extents;
    return {ToWorld.Point(Mesh->Bounds.Center),
            {std::abs(x.x) * half.x + std::abs(y.x) * half.y + std::abs(z.x) * half.z,
             std::abs(x.y) * half.x + std::abs(y.y) * half.y + std::abs(z.y) * half.z,
             std::abs(x.z) * half.x + std::abs(y.z) * half.y + std::abs(z.z) * half.z}};
}

void ShadowMap::MakePicture()
{
    _drawn.clear();
    _picture = GlTexture::Make();
    _buffer = GlFramebuffer::Make();
    glBindTexture(GL_TEXTURE_2D, _picture.Id());
    // The depth has steps of a millimetre. 24 bits would take twice the memory.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, SIZE, SIZE, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT, nullptr);
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    // Reading the picture gives the outcome of a comparison with a depth, not the depth itself.
    // With the linear filter above, neighbouring outcomes can blend.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glBindFramebuffer(GL_FRAMEBUFFER, _buffer.Id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _picture.Id(), 0);
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
}

void ShadowMap::Draw(const std::vector<PlacedMesh>& casters, const SceneObject& sun, FrameValues& values,
                     FrameBlock& block, const ShaderPass& pass)
{
    if (!_picture.IsGood())
        MakePicture();

    const Matrix toSun = Matrix::Placement(Vector3::ZERO, sun.Rotation()).Inverse();
    // The first caster starts the area, so there must be at least one.
    Bounds area = PlacedMesh{casters[0].Mesh, toSun * casters[0].ToWorld}.WorldBounds();
    for (const PlacedMesh& caster : casters)
        area.Include(PlacedMesh{caster.Mesh, toSun * caster.ToWorld}.WorldBounds());
    // Rounds outwards with one step to spare: 1.1 becomes 0.75 downwards and 1.5 upwards.
    const auto down = [](float value) { return (std::floor(value / STEP_METRES) - 1.0f) * STEP_METRES; };
    const auto up = [](float value) { return (std::ceil(value / STEP_METRES) + 1.0f) * STEP_METRES; };
    const Vector3 min{down(area.Min().x), down(area.Min().y), area.Min().z - 0.5f};
    // With 2048 pixels, the picture spans at least 16.384 metres each way, however small the
    // casters are.
    constexpr float LEAST = FINEST_METRES * SIZE;
    const Vector3 max{std::max(up(area.Max().x), min.x + LEAST), std::max(up(area.Max().y), min.y + LEAST),
                      area.Max().z + REACH_METRES};
    // Turns the sun, which looks along its forward, to the projection, which looks down -z.
    constexpr Matrix TURNED{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, -1, 0}, {0, 0, 0, 1}}};
    // These values are set before the test below, as programs need them even when the old picture
    // is kept.
    values.WorldToShadow = Matrix::Orthographic(min.x, max.x, min.y, max.y, min.z, max.z) * TURNED * toSun;
    values.ShadowBlur = {EDGE_METRES / (max.x - min.x), EDGE_METRES / (max.y - min.y), 1.0f, 0.0f};

    // The places include the sun's rotation and the fitted area, so a change of either leads to a
    // new drawing too. Version tells of changes in the mesh.
    std::vector<Drawn> drawn;
    for (const PlacedMesh& caster : casters)
        drawn.push_back({caster.Mesh, caster.Mesh->Version(), values.WorldToShadow * caster.ToWorld});
    if (drawn == _drawn)
        return;
    _drawn = std::move(drawn);

    // The caller's values keep their own view, but the block holds the sun's view afterwards and
    // has to be filled again before a camera draws.
    FrameValues seenFromSun = values;
    seenFromSun.ViewProjection = values.WorldToShadow;
    block.Fill(seenFromSun);
    glBindFramebuffer(GL_FRAMEBUFFER, _buffer.Id());
    glViewport(0, 0, SIZE, SIZE);
    glDepthMask(GL_TRUE);
    glEnable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    // Pushes depths a little away from the sun, so that lit surfaces don't shadow themselves
    // through rounding.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2.0f);
    glClear(GL_DEPTH_BUFFER_BIT);
    pass.Use();
    for (const PlacedMesh& caster : casters) {
        pass.Set("ObjectToWorld", caster.ToWorld);
        const GpuMesh& mesh = OnCard(*caster.Mesh);
        for (size_t material = 0; material < caster.Mesh->Triangles.size(); ++material)
            mesh.Draw(material);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void ShadowMap::Bind()
{
    if (!_picture.IsGood())
        return;
    glActiveTexture(GL_TEXTURE0 + SHADOW_SLOT);
    glBindTexture(GL_TEXTURE_2D, _picture.Id());
}

} // namespace Engine
