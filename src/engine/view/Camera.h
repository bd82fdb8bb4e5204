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

/// Says what a camera finds in its picture when it begins to draw.
enum class CameraClear {
    Sky, ///< The camera finds the material of the `Skybox` on its object, or `Background` without one.
    Color, ///< The camera finds the colour `Background`.
    Depth, ///< The camera keeps the picture of the cameras before it, and draws over it.
    Nothing, ///< The camera keeps both the picture of the cameras before it and its depth.
};

/// A camera that looks along its object's forward. Cameras draw by `Order`, each over the picture of those before it.
/// Fields that refer to a camera are best `OPTIONAL`: one that nobody asked for would draw too.
class Camera final : public Listed<Camera, BaseCamera> {
public:
    /// The camera of the object with this tag is `Main`.
    static constexpr std::string_view MAIN_TAG = "MainCamera";

    /// Gives the first running camera with that tag, or else the first of all. It is null when there is none.
    static Camera* Main();
    /// Gives the running cameras, in the order in which they draw.
    static std::vector<Camera*> All();

    float Order = 0.0f;
    uint32_t CullingMask = ~0u; ///< The layers that the camera sees, as engine/scene/Layers.h numbers them.
    CameraClear Clear = CameraClear::Sky;
    Color Background = Color::FromBytes(49, 77, 121, 255);

    float FieldOfView = 60.0f; ///< The degrees from bottom to top.
    bool IsOrthographic = false;
    float OrthographicSize = 5.0f; ///< The metres from the middle to the top.
    float NearPlane = 0.1f;
    float FarPlane = 200.0f;

    Rect Viewport{0.0f, 0.0f, 1.0f, 1.0f}; ///< The part of the target to draw on, in shares of its size.
    std::shared_ptr<RenderTexture> Target; ///< The camera draws on this texture, or on the screen without one.
    bool IsHdr = false;
    bool SeesShadows = true; ///< Shadows cost a picture of their own.
    /// Leaves the distances of its picture to shaders, as `_CameraDepthTexture`: from 0 near to 1 far as they were
    /// projected.
    bool DrawsDepthTexture = false;

    /// Gives the camera's part of its target, in pixels.
    Rect PixelArea() const;
    /// Gives the width divided by the height. It is that of the camera's picture, unless one was set.
    float Aspect() const;
    void SetAspect(std::optional<float> aspect) { _aspect = aspect; }

    Matrix Projection() const;
    Matrix WorldToCamera() const;
    Matrix ViewProjection() const { return Projection() * WorldToCamera(); }

    /// Gives the point of the screen where a place is seen: x and y in pixels from the lower left corner, z in metres
    /// in front of the camera.
    Vector3 WorldToScreenPoint(Vector3 place) const override;
    Ray ScreenPointToRay(Vector2 point) const override;
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    /// Gives the point of the camera's picture where a place is seen, with x and y from 0 to 1.
    Vector3 WorldToViewportPoint(Vector3 place) const;

    /// Draws now instead of waiting for the camera's turn, also when the camera is switched off.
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
    /// Draws the changed picture, which must fill the destination, as `Graphics::Blit` does.
    virtual void OnRenderImage(RenderTexture& source, RenderTexture& destination) = 0;

protected:
    ~IImageEffect() = default;
};

} // namespace Engine
