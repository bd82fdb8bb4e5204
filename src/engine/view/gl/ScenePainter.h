#pragma once

#include <vector>

#include "engine/ui/DrawList.h"
#include "engine/view/Camera.h"
#include "engine/view/gl/FrameValues.h"
#include "engine/view/gl/Shader.h"
#include "engine/view/gl/ShadowMap.h"
#include "engine/view/gl/UiPainter.h"

namespace Engine {

class Renderer;

/// Draws the pictures of cameras.
class ScenePainter final {
public:
    ScenePainter()
        : _ui(_shaders)
    {
    }

    /// Draws a camera's picture but for the parts, given as shares of it, that nobody will see.
    void Draw(const Camera& camera, const DrawList& graphics, RenderTexture& target, const std::vector<Rect>& hidden);
    /// Draws the graphics that lie on the screen itself.
    void DrawOnScreen(const DrawList& graphics, RenderTexture& screen);
    void Blit(const Texture& source, RenderTexture& destination, const Material* material, int pass);

private:
    /// A renderer as this camera sees it.
    struct Seen {
        Engine::Renderer* Renderer;
        PlacedMesh Mesh;
        Engine::Sorting Sorting;
        float Distance;
    };
    /// One thing that is drawn in order: a renderer's materials that let light through, or a graphic.
    struct Step {
        Engine::Sorting Sorting;
        const Seen* Of = nullptr;
        const DrawItem* Graphic = nullptr;
    };

    void FindSeen(const Camera& camera, const DrawCover* cover);
    void SetLights(const Camera& camera, FrameValues& values);
    void Clear(const Camera& camera, CameraClear how);
    /// Draws the sky and everything that was found to be seen.
    void DrawSeen(const Camera& camera, const DrawList& graphics, CameraClear how);
    void DrawSky(const Material& sky);
    /// Has the shader in use draw on every pixel.
    void CoverPicture();
    struct Lamp {
        Vector4 Place; ///< The place, and the range as w.
        Vector4 Color;
    };
    /// Some lamps, as programs read them.
    struct Lamps {
        std::vector<Vector4> Places;
        std::vector<Vector4> Colors;
    };
    /// Gives the lamps whose light reaches a box, the brightest first, and no more than a program takes.
    Lamps LampsNear(const Bounds& box) const;
    ShaderParts PartsOf(const Material& material) const;
    /// The parts of a renderer that have their own turn.
    enum class Portion {
        Opaque,
        Rims, ///< The outlines of what is opaque, softened over everything behind them.
        Blended, ///< The materials that let light through.
    };
    void Draw(const Seen& seen, Portion portion);
    void DrawInOrder(const Camera& camera, const DrawList& graphics);

    ShaderLibrary _shaders;
    UiPainter _ui;
    ShadowMap _shadows;
    FrameBlock _frame;
    GlVertexArray _noCorners; ///< The array is for whole pictures, whose corners need no data.
    std::vector<Seen> _seen;
    std::vector<Lamp> _lamps; ///< All that shine anywhere.
    bool _hasShadows = false;
    bool _hasRims = false;
};

} // namespace Engine
