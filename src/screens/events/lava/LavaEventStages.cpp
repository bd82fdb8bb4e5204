#include "screens/events/lava/LavaEventStages.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>

#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/constants/LavaEvent.h"
#include "core/services/CoreServices.h"
#include "engine/base/Clock.h"
#include "engine/base/ListExtensions.h"
#include "engine/base/Random.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Screen.h"
#include "foundation/ProjectConfiguration.h"
#include "foundation/sound/SoundBehaviour.h"
#include "model/events/LavaEvent.h"
#include "screens/events/EventModule.h"
#include "ui/widgets/UIButton.h"

using Engine::Curve;
using Engine::Ease;
using Engine::Random;
using Engine::Vector2;
using Engine::Vector3;
using namespace Game::Constants;
using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::LavaEventState;

namespace UISystem {

namespace {

constexpr float FLASHES = 2.0f; ///< The movement goes there and back.

/// Gives how many players may stand on a platform.
int PlacesOn(int stage)
{
    constexpr int LAST = static_cast<int>(AVATAR_COUNT_ON_STAGE_START.size()) - 1;
    return AVATAR_COUNT_ON_STAGE_START[static_cast<size_t>(std::clamp(stage, 0, LAST))];
}

/// Gives a player's place, counted from the middle of the platform. Each row behind the player is wider and higher than
/// the one before.
Vector2 GetAvatarOffsetByIndex(int index)
{
    constexpr float WIDTH = 130.0f;
    const float random = Random::Shared().Value();
    if (index <= 0)
        return {};
    const auto number = static_cast<uint32_t>(index);
    const bool isNearerToNext = 2 * number >= 3 * std::bit_floor(number);
    const auto row = static_cast<float>(std::bit_width(number) - (isNearerToNext ? 0 : 1));
    const float places = std::ceil(2.0f * random) + row;
    const float x = row > 0.0f ? std::floor(random * places) / places * WIDTH - WIDTH / 2.0f : 0.0f;
    return {x, row * (6.0f * random + 8.0f)};
}

} // namespace

// --- One player

void LavaEventMainWindowAvatarHolder::Setup(std::string_view avatarId, Vector2 anchoredPosition)
{
    _imgAvatar->SetSprite(Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarTexture(avatarId));
    Owner()->SetLocalScale(Vector3::ONE);
    Owner()->SetLocalRotation({});
    Engine::Rectangle::Of(*Owner()).SetAnchoredPosition(anchoredPosition);
}

void LavaEventMainWindowAvatarHolder::PlayLandingSound() { _soundBehaviour->Play(SoundTypes::LavaEventAvatarLanding); }

void LavaEventMainWindowAvatarHolder::PlayFallingSound() { _soundBehaviour->Play(SoundTypes::LavaEventAvatarFalling); }

// --- The way

void LavaEventMainWindowStageHolder::OnEnabled()
{
    if (!_btnTestJump)
        return;
    const bool isDeveloper = ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer;
    _btnTestJump->Owner()->SetActive(isDeveloper);
    if (isDeveloper)
        _btnTestJump->Command().OnClick.Add({*this, &LavaEventMainWindowStageHolder::TestJump});
}

void LavaEventMainWindowStageHolder::OnDisabled()
{
    if (_btnTestJump)
        _btnTestJump->Command().OnClick.Remove({*this, &LavaEventMainWindowStageHolder::TestJump});
    if (_objExplosionHolder)
        _objExplosionHolder->SetActive(false);
}

void LavaEventMainWindowStageHolder::PrepareCurrentStage(Client::CoreLoop::CoreServices& services,
                                                         bool setupForCurrentStage)
{
    _services = &services;
    const auto& event = services.PlayerData().LavaEvent().Get();
    const auto stage = !event ? nullptr : setupForCurrentStage ? event->CurrentStage : event->PreviousStage;
    _stage = stage ? std::clamp(stage->GameOrder, 0, _stages.Count() - 1) : 0;
    _startPlayerCount = stage ? std::max(stage->Players, 1) : 1;
    for (const auto* steps : {&_stages, &_stairs})
        for (int i = 0; i < steps->Count(); ++i)
            (*steps)[static_cast<size_t>(i)]->Owner()->SetActive(i >= _stage);
    GenerateAvatars();
    _objExplosionHolder->SetActive(false);
    _objExplosionHolder->MakeLastSibling();
}

LavaEventMainWindowAvatarHolder& LavaEventMainWindowStageHolder::Avatar(int index)
{
    _dummyAvatarHolder->Owner()->SetActive(false);
    while (static_cast<int>(_avatars.size()) <= index)
        _avatars.push_back(Instantiate(*_dummyAvatarHolder, _dummyAvatarHolder->Owner()->Parent()));
    return *_avatars[static_cast<size_t>(index)];
}

void LavaEventMainWindowStageHolder::GenerateAvatars()
{
    const auto& others = _services->EventModule().GetGeneratedAvatars();
    const int standing = std::min(PlacesOn(_stage), _startPlayerCount);
    // The players who will fall stand behind the others until then.
    const int wanted = std::max(standing, std::min(PlacesOn(_stage + 1), standing) + FALLEN_AVATAR_COUNT);
    const int shown = std::min(wanted, static_cast<int>(others.size()) + 1);
    const Vector2 anchor = _stages[static_cast<size_t>(_stage)]->AnchoredPosition();
    std::vector<Vector2> offsets;
    for (int i = 0; i < shown; ++i) {
        Vector2 offset;
        if (i < standing) {
            offset = GetAvatarOffsetByIndex(i);
            if (i > 0)
                offsets.push_back(offset);
        } else if (offsets.size() > 1) {
            offset = offsets[static_cast<size_t>(Random::Shared().Below(1, static_cast<int>(offsets.size())))];
        }
        Avatar(i).Owner()->SetActive(true);
        Avatar(i).Setup(i == 0 ? _services->PlayerData().AvatarID().Get().Str() : others[static_cast<size_t>(i - 1)],
                        anchor + offset);
    }
    for (int i = shown; i < static_cast<int>(_avatars.size()); ++i)
        Avatar(i).Owner()->SetActive(false);
    for (int i = shown - 1; i >= 0; --i)
        Avatar(i).Owner()->MakeLastSibling();
}

// --- The way up

void LavaEventMainWindowStageHolder::PlayJumpAnimation()
{
    const auto& event = _services->PlayerData().LavaEvent().Get();
    if (!event || !event->CurrentStage)
        return OnTransitionAnimationEnded.Raise();
    PlayTransition(event->State != LavaEventState::Loose, event->CurrentStage->Players);
}

void LavaEventMainWindowStageHolder::PlayTransition(bool isPlayerJumped, int leftPlayerCount)
{
    if (!_services || _stage >= _stages.Count() - 1)
        return OnTransitionAnimationEnded.Raise();
    const Vector2 next = _stages[static_cast<size_t>(_stage + 1)]->AnchoredPosition();
    const Vector2 here = _stages[static_cast<size_t>(_stage)]->AnchoredPosition();
    _objExplosionHolder->SetLocalPosition({here.x, here.y, 0.0f});

    const int jumping = std::min(PlacesOn(_stage + 1), leftPlayerCount);
    const int falling = std::clamp(_startPlayerCount - leftPlayerCount, 0, FALLEN_AVATAR_COUNT);
    int existing = 0; // There may be fewer faces than players.
    for (const auto& avatar : _avatars)
        existing += avatar->Owner()->IsActiveSelf() ? 1 : 0;
    // A player who lost is one more than those who jump.
    const int count = std::min(existing, std::max(jumping + falling, 1));
    for (int i = 0; i < static_cast<int>(_avatars.size()); ++i)
        Avatar(i).Owner()->SetActive(i < count);

    const int lastJumper = std::min(isPlayerJumped ? jumping - 1 : jumping, count - 1);
    std::vector<int> jumpers(static_cast<size_t>(std::max(lastJumper, 0)));
    std::iota(jumpers.begin(), jumpers.end(), 1);
    ListExtensions::Shuffle(jumpers, static_cast<int32_t>(Engine::Clock::FrameCount()));
    std::vector<int> fallers;
    if (!isPlayerJumped)
        fallers.push_back(0);
    for (int i = std::max(lastJumper, 0) + 1; i < count; ++i)
        fallers.push_back(i);

    const auto timeline = Engine::Timeline::Make();
    timeline->SetOwner(*this);
    if (isPlayerJumped) {
        AddJump(*timeline, 0.0f, 0, next);
        timeline->AppendWait(0.2f);
    }
    float start = timeline->Length();
    for (const int jumper : jumpers) {
        AddJump(*timeline, start, jumper, next + GetAvatarOffsetByIndex(jumper));
        start += (timeline->Length() - start) * Random::Shared().Range(0.05f, 0.15f);
    }
    timeline->AppendWait(0.1f);
    const float breaking = timeline->Length();
    timeline->InsertCall(breaking, {*this, &LavaEventMainWindowStageHolder::Explode});
    AddStairFall(*timeline, breaking);
    for (size_t i = 0; i < fallers.size(); ++i)
        AddAvatarFall(*timeline, breaking, fallers[i], static_cast<int>(i));
    timeline->OnCompleted([this] { OnTransitionAnimationEnded.Raise(); });
}

void LavaEventMainWindowStageHolder::AddJump(Engine::Timeline& timeline, float start, int avatar, Vector2 target)
{
    const Vector3 crouched{1.2f, 0.85f, 1.0f}, stretched{0.85f, 1.2f, 1.0f};
    LavaEventMainWindowAvatarHolder& holder = Avatar(avatar);
    Engine::SceneObject& object = *holder.Owner();
    object.SetLocalScale(Vector3::ONE);
    Engine::Rectangle& rectangle = Engine::Rectangle::Of(object);
    const Vector2 from = rectangle.AnchoredPosition();
    const float side = target.x > from.x ? 1.0f : target.x < from.x ? -1.0f : 0.0f;
    const auto moveX = Engine::ChangeTo<float>({rectangle, &Engine::Rectangle::AnchoredX},
                                               {rectangle, &Engine::Rectangle::SetAnchoredX}, target.x, 0.6f);
    const auto moveY = Engine::ChangeTo<float>({rectangle, &Engine::Rectangle::AnchoredY},
                                               {rectangle, &Engine::Rectangle::SetAnchoredY}, target.y, 0.6f);
    moveX->SetEase(Ease::OutSine);
    // The avatar jumps over the edge, and down onto the platform.
    moveY->SetEase(Curve{{0.0f, 0.0f}, {0.2f, 1.0f}, {0.45f, 1.4f}, {1.0f, 1.0f}});
    timeline.Insert(start, ScaleTo(object, crouched, 0.2f)->SetEase(Ease::Flash, FLASHES));
    timeline.Insert(start + 0.2f, moveX);
    timeline.Insert(start + 0.2f, moveY);
    timeline.Insert(start + 0.2f, TurnTo(object, -15.0f * side, 0.15f)->SetEase(Ease::Flash, FLASHES));
    timeline.Insert(start + 0.4f, ScaleTo(object, stretched, 0.1f)->SetEase(Ease::Flash, FLASHES));
    timeline.Insert(start + 0.4f, TurnTo(object, 5.0f * side, 0.1f)->SetEase(Ease::Flash, FLASHES));
    timeline.InsertCall(start + 0.65f, {holder, &LavaEventMainWindowAvatarHolder::PlayLandingSound});
    timeline.Insert(start + 0.7f, ScaleTo(object, crouched, 0.15f));
    timeline.Insert(start + 0.85f, ScaleTo(object, Vector3::ONE, 0.15f)->SetEase(Ease::OutBack));
}

float LavaEventMainWindowStageHolder::PlaceOfFall() const { return _stages[static_cast<size_t>(_stage)]->AnchoredX(); }

float LavaEventMainWindowStageHolder::DriftSide() const
{
    const float x = PlaceOfFall();
    return x > 0.0f ? -1.0f : x < 0.0f ? 1.0f : 0.0f;
}

void LavaEventMainWindowStageHolder::Explode()
{
    _objExplosionHolder->SetActive(true);
    _stages[static_cast<size_t>(_stage)]->Owner()->SetActive(false);
}

void LavaEventMainWindowStageHolder::AddStairFall(Engine::Timeline& timeline, float start)
{
    constexpr float SECONDS = 1.3f;
    Engine::SceneObject& stair = *_stairs[static_cast<size_t>(_stage)]->Owner();
    const float drift = static_cast<float>(Random::Shared().Below(2, 5)) * 75.0f * DriftSide();
    const auto place = stair.LocalPosition();
    timeline.Insert(start, LocalMoveXTo(stair, place.x + drift, SECONDS)->SetEase(Ease::OutQuart));
    timeline.Insert(start,
                    LocalMoveYTo(stair, place.y - 2.0f * Engine::Screen::Size().y, SECONDS)
                        ->SetEase(Curve{{0.0f, 0.0f}, {0.1f, -0.01f}, {1.0f, 1.0f}}));
}

void LavaEventMainWindowStageHolder::AddAvatarFall(Engine::Timeline& timeline, float start, int avatar, int place)
{
    constexpr float SECONDS = 1.1f, DRIFT = 175.0f;
    LavaEventMainWindowAvatarHolder& holder = Avatar(avatar);
    const auto position = holder.Owner()->LocalPosition();
    const float drift = (DRIFT * static_cast<float>(place) - DRIFT) * DriftSide();
    timeline.InsertCall(start, {holder, &LavaEventMainWindowAvatarHolder::PlayFallingSound});
    timeline.Insert(start,
                    LocalMoveYTo(*holder.Owner(), position.y - 2.0f * Engine::Screen::Size().y, SECONDS)
                        ->SetEase(Curve{{0.0f, 0.0f}, {0.2f, -0.01f}, {0.5f, 0.15f}, {1.0f, 1.0f}}));
    timeline.Insert(start, LocalMoveXTo(*holder.Owner(), position.x + drift, SECONDS)->SetEase(Ease::OutQuart));
}

} // namespace UISystem
