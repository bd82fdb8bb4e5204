#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Matrix.h"
#include "engine/picture/BaseCamera.h"
#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"
#include "engine/view/Listed.h"
#include "engine/view/RenderTexture.h"

namespace Engine {

/// What a camera finds in its picture when it begins to draw.
enum class CameraClear {
    Sky, ///< the material of the `Skybox` on its object; without one, `Background`
    Color, ///< `Background`
    Depth, ///< the picture so far, which it draws over
    Nothing, ///< the picture and its depth
};

/// Looks along its object's forward. Cameras draw by `Order`, each over what those before it drew. Fields that refer to
/// one are best `OPTIONAL`: a camera that nobody asked for would draw too.
class Camera final : public Listed<Camera, BaseCamera> {
public:
    /// Tag of the object whose camera is `Main`.
    static constexpr std::string_view MAIN_TAG = "MainCamera";

    /// The first running one with that tag, else the first; null when there is none.
    static Camera* Main();
    /// The running ones, in the order in which they draw.
    static std::vector<Camera*> All();

    float Order = 0.0f;
    uint32_t CullingMask = ~0u; ///< layers that it sees: see engine/scene/Layers.h
    CameraClear Clear = CameraClear::Sky;
    Color Background = Color::FromBytes(49, 77, 121, 255);

    float FieldOfView = 60.0f; ///< degrees from bottom to top
    bool IsOrthographic = false;
    float OrthographicSize = 5.0f; ///< metres from the middle to the top
    float NearPlane = 0.1f;
    float FarPlane = 200.0f;

    Rect Viewport{0.0f, 0.0f, 1.0f, 1.0f}; ///< in shares of its target's size
    std::shared_ptr<RenderTexture> Target; ///< none: the screen
    bool IsHdr = false;
    bool SeesShadows = true; ///< they cost a picture of their own
    /// Leaves what it knows of distances to shaders: `_CameraDepthTexture`, from 0 near to 1 far as it was projected.
    bool DrawsDepthTexture = false;

    /// In pixels, of what it draws on.
    Rect PixelArea() const;
    /// Width by height: that of its picture, unless one was set.
    float Aspect() const;
    void SetAspect(std::optional<float> aspect) { _aspect = aspect; }

    Matrix Projection() const;
    Matrix WorldToCamera() const;
    Matrix ViewProjection() const { return Projection() * WorldToCamera(); }

    /// x and y in pixels from the lower left corner, z in metres in front of it.
    Vector3 WorldToScreenPoint(Vector3 place) const override;
    Ray ScreenPointToRay(Vector2 point) const override;
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    /// x and y from 0 to 1 in its picture.
    Vector3 WorldToViewportPoint(Vector3 place) const;

    /// Draws now, in place of waiting for its turn; also when it is switched off.
    void Render();

    FIELDS(FIELD(Order), FIELD(CullingMask), FIELD(Clear), FIELD(Background), FIELD(FieldOfView), FIELD(IsOrthographic),
           FIELD(OrthographicSize), FIELD(NearPlane), FIELD(FarPlane), FIELD(Viewport), FIELD(IsHdr),
           FIELD(SeesShadows), FIELD(DrawsDepthTexture))

private:
    std::optional<float> _aspect;
};

/// The sky of the camera on its object.
class Skybox final : public Behaviour {
public:
    std::shared_ptr<Engine::Material> Material;

    FIELDS(FIELD(Material))
};

/// A behaviour on a camera's object that changes the picture once the camera has drawn it. Several follow each other.
class IImageEffect {
public:
    /// Must fill the destination: see `Graphics::Blit`.
    virtual void OnRenderImage(RenderTexture& source, RenderTexture& destination) = 0;

protected:
    ~IImageEffect() = default;
};

} // namespace Engine
