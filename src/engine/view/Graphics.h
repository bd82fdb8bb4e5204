#pragma once

#include <memory>
#include <string_view>

#include "engine/picture/Material.h"
#include "engine/view/RenderTexture.h"

namespace Engine {

class Camera;

/// Limits to the costs of drawing, from the next frame on.
struct DrawingCosts {
    /// The samples of a pixel. With only one, the edges of bodies are smooth by rims, which cost far less than samples
    /// where there is no graphics card, and other edges have stairs.
    int Samples = 4;
    bool Shadows = true;
    bool Mirrors = true; ///< Mirrors may be drawn, which show a scene a second time.
};

/// Draws by hand. Where nothing is drawn (a server, most tests) all of it does no harm. Values that all shaders may
/// read are set in `Material::Global()`.
class Graphics final {
public:
    static inline DrawingCosts Costs;

    /// Answers whether a window or a picture is being drawn.
    static bool IsDrawing();

    /// Answers whether there is a shader of this name: a built-in one, or the content's "shaders/NAME".
    static bool HasShader(std::string_view name);

    /// Copies a picture through a shader, which sees it as "_MainTex". Without a material it is copied just as it is.
    static void Blit(const Texture& source, RenderTexture& destination, const Material* material = nullptr,
                     int pass = 0);
    static void Clear(RenderTexture& target, Color color);

    /// Gives a target for use within a frame. It is given back when its last holder lets go of it, for the next who
    /// asks for one like it.
    static std::shared_ptr<RenderTexture> Temporary(int width, int height, RenderTexture::Options options = {});

    /// Takes pictures from the card that were not drawn since the last call. They come back when they are drawn again.
    static void ForgetUnused();

    /// Gives the pixels of a target as a texture of code-made pixels, which is transparent black where nothing is
    /// drawn.
    static std::shared_ptr<Texture> Read(const RenderTexture& source);
    /// Gives the latest picture of the screen. Call it at the end of a frame.
    static std::shared_ptr<Texture> ReadScreen();
};

} // namespace Engine
