#include "engine/view/VideoPlayer.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/view/Camera.h"
#include "engine/view/Graphics.h"

namespace Engine {

void VideoPlayer::SetClip(std::shared_ptr<VideoClip> clip)
{
    Stop();
    _state = State::Idle;
    _clip = std::move(clip);
}

const std::shared_ptr<RenderTexture>& VideoPlayer::Target()
{
    if (!_target)
        _target = std::make_shared<RenderTexture>(static_cast<int>(_size.x), static_cast<int>(_size.y));
    return _target;
}

void VideoPlayer::Prepare()
{
    if (_state == State::Idle && _clip)
        _state = State::Preparing;
}

void VideoPlayer::Play()
{
    Stop();
    _time = 0.0f;
    Show(0);
    _playsWhenPrepared = !IsPrepared();
    if (IsPrepared())
        Start();
    else
        Prepare();
}

void VideoPlayer::Start()
{
    _state = State::Playing;
    if (!_clip->Stage)
        return;
    _stage = &Instantiate(*_clip->Stage);
    if (auto* camera = _stage->FindOnDescendants<Camera>())
        camera->Target = Target();
}

void VideoPlayer::Stop()
{
    _playsWhenPrepared = false;
    if (_stage)
        _stage->DestroyNow();
    if (_state == State::Playing)
        _state = State::Prepared;
}

void VideoPlayer::OnUpdate()
{
    if (_state == State::Preparing) {
        _state = State::Prepared;
        if (std::exchange(_playsWhenPrepared, false))
            Start();
        Prepared.Raise(*this);
        return;
    }
    if (_state != State::Playing || _stage)
        return;
    const auto picture = static_cast<size_t>(_time * _clip->PicturesPerSecond);
    if (picture >= _clip->Pictures.size()) {
        Stop();
        Finished.Raise(*this);
        return;
    }
    Show(picture);
    _time += Clock::DeltaTime();
}

void VideoPlayer::Show(size_t picture)
{
    if (_clip && picture < _clip->Pictures.size() && _clip->Pictures[picture])
        Graphics::Blit(*_clip->Pictures[picture], *Target());
}

} // namespace Engine
