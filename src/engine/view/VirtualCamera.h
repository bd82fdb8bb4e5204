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

/// Says how a camera trembles: how far in metres, by how many degrees, and how often a second.
class NoiseProfile final : public Asset {
public:
    Vector3 Position{0.02f, 0.02f, 0.0f};
    Vector3 Rotation{0.4f, 0.4f, 0.2f};
    float Frequency = 4.0f;

    FIELDS(FIELD(Position), FIELD(Rotation), FIELD(Frequency))
};

/// The place, the turn and the field of view that a `CameraBrain` sees with.
struct CameraView {
    Vector3 Position;
    Quaternion Rotation;
    float FieldOfView = 60.0f;
};

/// The way from one view to another.
class CameraBlend final {
public:
    /// Begins the way. A view that moves, in metres a second, comes to rest on it and never stops dead.
    void Begin(CameraView from, float seconds, Vector3 motion = {});
    /// Gives the place on the way to this view that is reached now.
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
    /// The running camera with the highest priority is live. Those below a rig belong to the rig.
    int Priority = 10;

    /// Gives the plain camera that is live in this one, or null when there is none.
    virtual VirtualCamera* Live() = 0;
    virtual CameraView View() = 0;

    FIELDS(FIELD(Priority))
};

/// A plain virtual camera, which sees from the place of its object.
class VirtualCamera final : public BaseVirtualCamera {
public:
    float FieldOfView = 60.0f; ///< The degrees from bottom to top.
    /// Pictures slimmer than 9 by 16 show as much to the sides as that one does, and more above and below.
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
    std::shared_ptr<NoiseProfile> Profile; ///< Without a profile the camera is still.

    void AddTo(CameraView& view) const;

    FIELDS(FIELD(AmplitudeGain), FIELD(FrequencyGain), FIELD(Profile))
};

/// Says through which camera an animator's state is seen.
struct StateCamera {
    Text State;
    Ref<VirtualCamera> Camera;
    float BlendSeconds = 1.0f; ///< The view goes to that camera in this time.

    FIELDS(FIELD(State), OPTIONAL(Camera), FIELD(BlendSeconds))
};

/// Several cameras, of which an animator's state picks one.
class StateDrivenCamera final : public BaseVirtualCamera {
public:
    /// Gives the cameras on the objects below, in order.
    std::vector<VirtualCamera*> ChildCameras() const { return Owner()->AllOnDescendants<VirtualCamera>(); }
    /// Gives the camera of the current state. When the state has none, the one before it stays.
    VirtualCamera* Live() override;
    CameraView View() override;

    FIELDS(OPTIONAL(_animator), FIELD(_states), FIELDS_OF(BaseVirtualCamera))

private:
    Ref<Animator> _animator;
    List<StateCamera> _states;

    Ref<VirtualCamera> _live;
    CameraBlend _blend;
    CameraView _view; ///< The latest view that was asked for.
    Vector3 _place; ///< The place that the live camera had then.
    Vector3 _motion;
};

/// Moves the camera on its object to the live virtual camera, once a frame after everybody has moved.
class CameraBrain final : public Behaviour {
public:
    float BlendSeconds = 0.0f; ///< The view goes from one live virtual camera to the next in this time.

    /// Gives the live virtual camera, or null when there is none.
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
