#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "engine/motion/AnimationClip.h"
#include "engine/scene/Behaviour.h"

namespace Engine {

/// Plays clips by their names, without states and transitions: `"ClipPlayer": {"Clips": ["animations/Jump.json"]}` has
/// the clip "Jump".
class ClipPlayer final : public Behaviour {
public:
    /// A clip in play. Changes that are made here count with the next frame, or with `Sample`.
    struct State {
        std::string Name;
        double Time = 0.0; ///< seconds
        float Speed = 1.0f;
        float Weight = 1.0f;
        bool IsEnabled = false;
        float Length = 0.0f;

    private:
        friend class ClipPlayer;
        explicit State(std::shared_ptr<const AnimationClip> clip, SceneObject& root);
        ClipPose _pose;
    };

    /// Plays the first clip, or the one of this name, and stops the others. A clip that plays already goes on.
    void Play();
    void Play(std::string_view name);
    /// Stops all clips where they are. The next time they begin at their start.
    void Stop();
    bool IsPlaying() const;

    /// Gives the state of a clip. It is null, with a line in the log, when there is no such clip. Where no clip was
    /// drawn yet, each name has one that shows nothing and takes its time all the same.
    State* FindState(std::string_view name);
    /// Gives the seconds of a clip, or of the first one.
    float Length(std::string_view name = {});
    /// Takes on the pose of all enabled states inside this call.
    void Sample();

    void AddClip(std::shared_ptr<AnimationClip> clip);
    void SetPlayAutomatically(bool play) { _playAutomatically = play; }

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Step();
    std::deque<State>& States();

    List<std::shared_ptr<AnimationClip>> _clips;
    bool _playAutomatically = true;
    std::deque<State> _states; ///< There are as many states as clips, once somebody asked for one.

    FIELDS(FIELD(_clips), FIELD(_playAutomatically))
};

} // namespace Engine
