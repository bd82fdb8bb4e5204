/*
 * Keeps a time, speed and weight for each clip and writes the poses of the enabled ones once a
 * frame. The states are made from the clips when first needed, and `States` adds those for clips
 * that came later. Playing and stopping only change these fields; the object changes in `Sample`,
 * which `Step` calls after moving the times.
 */
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/motion/TweenRunner.h"

namespace Engine {

// Members are set up in the order of their declaration, so the name and length are read before the
// clip is moved into the pose.
ClipPlayer::State::State(std::shared_ptr<const AnimationClip> clip, SceneObject& root)
    : Name(clip->Name)
    , Length(clip->Seconds())
    , _pose(std::move(clip), root)
{
}

std::deque<ClipPlayer::State>& ClipPlayer::States()
{
    // Adding at the end of a deque leaves its elements in place, so pointers from `FindState` stay
    // good when clips are added.
    for (size_t i = _states.size(); i < _clips.size(); ++i)
        _states.push_back(State(_clips[i] ? _clips[i] : std::make_shared<AnimationClip>(), *Owner()));
    return _states;
}

ClipPlayer::State* ClipPlayer::FindState(std::string_view name)
{
    const auto found = std::ranges::find(States(), name, &State::Name);
    if (found != _states.end())
        return &*found;
    // As long as no clip has tracks, an unknown name gets an empty clip, which lasts 0.3 s.
    if (std::ranges::all_of(_clips, [](const auto& clip) { return !clip || clip->Tracks.empty(); })) {
        AddClip(std::make_shared<AnimationClip>());
        _clips.back()->Name = name;
        return &States().back();
    }
    Log::Error("{0} has no clip \"{1}\"", Owner()->Name, name);
    return nullptr;
}

float ClipPlayer::Length(std::string_view name)
{
    if (name.empty())
        return States().empty() ? AnimationClip().Seconds() : _states.front().Length;
    const State* state = FindState(name);
    return state ? state->Length : 0.0f;
}

void ClipPlayer::Play()
{
    if (!States().empty())
        Play(_states.front().Name);
}

void ClipPlayer::Play(std::string_view name)
{
    State* const played = FindState(name);
    if (!played)
        return;
    for (State& state : _states)
        if (&state != played)
            state.IsEnabled = false;
    // A clip that is enabled already keeps its time. Others begin at 0, or at their end when they
    // run backwards.
    if (!std::exchange(played->IsEnabled, true))
        played->Time = played->Speed < 0.0f ? played->Length : 0.0f;
    played->Weight = 1.0f;
}

void ClipPlayer::Stop()
{
    for (State& state : _states) {
        state.IsEnabled = false;
        state.Time = 0.0f;
    }
}

bool ClipPlayer::IsPlaying() const { return std::ranges::any_of(_states, &State::IsEnabled); }

void ClipPlayer::Sample()
{
    for (State& state : States())
        if (state.IsEnabled)
            state._pose.Apply(state.Time, state.Weight);
}

void ClipPlayer::AddClip(std::shared_ptr<AnimationClip> clip) { _clips.push_back(std::move(clip)); }

void ClipPlayer::OnEnabled()
{
    TweenRunner::AfterTweens().Add({*this, &ClipPlayer::Step});
    if (_playAutomatically)
        Play();
}

void ClipPlayer::OnDisabled() { TweenRunner::AfterTweens().Remove({*this, &ClipPlayer::Step}); }

void ClipPlayer::Step()
{
    for (State& state : States())
        if (state.IsEnabled)
            state.Time += Clock::DeltaTime() * state.Speed;
    // The pose is written before finished clips are switched off. A clip of 0.5 s that reaches
    // 0.52 s would otherwise miss its last pose.
    Sample();
    for (State& state : _states)
        if (state.IsEnabled && !state._pose.Clip().IsLooping && (state.Time >= state.Length || state.Time < 0.0f))
            state.IsEnabled = false;
}

} // namespace Engine
