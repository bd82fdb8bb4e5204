#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/base/List.h"
#include "engine/base/Vector.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"
#include "engine/view/RenderTexture.h"

namespace Engine {

/// Pictures that follow each other. Or a stage: a template with a camera of its own, whose animations are the film. It
/// goes on until it is stopped.
class VideoClip final : public Asset {
public:
    List<std::shared_ptr<Texture>> Pictures;
    float PicturesPerSecond = 24.0f;
    Ref<SceneObject> Stage;

    FIELDS(FIELD(Pictures), FIELD(PicturesPerSecond), TEMPLATE(Stage))
};

/// Shows a clip on a texture, for an image or a material that has it.
class VideoPlayer final : public Behaviour {
public:
    /// Stops, and must be prepared again.
    void SetClip(std::shared_ptr<VideoClip> clip);
    /// Gives the texture that the clip is shown on, which is never null.
    const std::shared_ptr<RenderTexture>& Target();

    /// Makes the player ready in a later frame, which the event tells.
    void Prepare();
    bool IsPrepared() const { return _state >= State::Prepared; }
    Event<VideoPlayer&> Prepared;

    /// Plays from the start. The player prepares itself when nobody did.
    void Play();
    void Stop();
    bool IsPlaying() const { return _state == State::Playing; }
    /// Raised at the end of the clip.
    Event<VideoPlayer&> Finished;

    void OnUpdate() override;
    void OnDisabled() override { Stop(); }

    FIELDS(FIELD(_clip), FIELD(_size))

private:
    enum class State { Idle, Preparing, Prepared, Playing };

    void Start();
    void Show(size_t picture);

    std::shared_ptr<VideoClip> _clip;
    Vector2 _size{1080.0f, 1080.0f}; ///< The size of the texture in pixels.
    std::shared_ptr<RenderTexture> _target;
    Ref<SceneObject> _stage; ///< The scene of the film, which is there while it plays.
    State _state = State::Idle;
    bool _playsWhenPrepared = false;
    float _time = 0.0f;
};

} // namespace Engine
