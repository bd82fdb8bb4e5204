#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/List.h"
#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"
#include "engine/view/Listed.h"

namespace Engine {

class Camera;
class VirtualCamera;

/// How a camera trembles: metres and degrees to each side, at so many swings a second.
class NoiseProfile final : public Asset {
public:
    Vector3 Position{0.02f, 0.02f, 0.0f};
    Vector3 Rotation{0.4f, 0.4f, 0.2f};
    float Frequency = 4.0f;

    FIELDS(FIELD(Position), FIELD(Rotation), FIELD(Frequency))
};

/// What a `CameraBrain` sees as.
struct CameraView {
    Vector3 Position;
    Quaternion Rotation;
    float FieldOfView = 60.0f;
};

/// The way from one view to another.
class CameraBlend final {
public:
    /// A view that moves, in metres a second, comes to rest on the way: it never stops dead.
    void Begin(CameraView from, float seconds, Vector3 motion = {});
    /// Where the way to this view has come now.
    CameraView Toward(const CameraView& view) const;

private:
    CameraView _from;
    Vector3 _motion;
    double _start = 0.0;
    float _seconds = 0.0f;
};

/// A place from which to see, or a choice of such places.
class BaseVirtualCamera : public Listed<BaseVirtualCamera> {
public:
    /// The running one with the highest is live. Those below a rig are the rig's.
    int Priority = 10;

    /// The plain camera that is live in it; null when there is none.
    virtual VirtualCamera* Live() = 0;
    virtual CameraView View() = 0;

    FIELDS(FIELD(Priority))
};

/// A place from which to see: that of its object.
class VirtualCamera final : public BaseVirtualCamera {
public:
    float FieldOfView = 60.0f; ///< degrees from bottom to top
    /// Whether pictures slimmer than 9 by 16 show as much to the sides as that one does, and more above and below.
    bool KeepsWidth = false;

    VirtualCamera* Live() override { return this; }
    CameraView View() override;

    FIELDS(FIELD(FieldOfView), FIELD(KeepsWidth), FIELDS_OF(BaseVirtualCamera))
};

/// Makes the virtual camera on its object tremble.
class CameraNoise final : public Behaviour {
public:
    float AmplitudeGain = 1.0f;
    float FrequencyGain = 1.0f;
    std::shared_ptr<NoiseProfile> Profile; ///< none: still

    void AddTo(CameraView& view) const;

    FIELDS(FIELD(AmplitudeGain), FIELD(FrequencyGain), FIELD(Profile))
};

/// Which camera an animator's state is seen through.
struct StateCamera {
    Text State;
    Ref<VirtualCamera> Camera;
    float BlendSeconds = 1.0f; ///< in which the view goes there

    FIELDS(FIELD(State), OPTIONAL(Camera), FIELD(BlendSeconds))
};

/// Several cameras of which an animator's state picks one.
class StateDrivenCamera final : public BaseVirtualCamera {
public:
    /// Those on the objects below, in order.
    std::vector<VirtualCamera*> ChildCameras() const { return Owner()->AllOnDescendants<VirtualCamera>(); }
    /// That of the current state; the one before it when the state has none.
    VirtualCamera* Live() override;
    CameraView View() override;

    FIELDS(OPTIONAL(_animator), FIELD(_states), FIELDS_OF(BaseVirtualCamera))

private:
    Ref<Animator> _animator;
    List<StateCamera> _states;

    Ref<VirtualCamera> _live;
    CameraBlend _blend;
    CameraView _view; ///< as it was last asked for
    Vector3 _place; ///< of the live camera, then
    Vector3 _motion;
};

/// Moves the camera on its object to the live virtual camera, once a frame after everybody has moved.
class CameraBrain final : public Behaviour {
public:
    float BlendSeconds = 0.0f; ///< from one live virtual camera to the next

    /// Null when there is none.
    BaseVirtualCamera* ActiveCamera() const;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(BlendSeconds))

private:
    void Follow();

    Ref<BaseVirtualCamera> _live;
    CameraBlend _blend;
    CameraView _view;
};

} // namespace Engine
