#include "screens/events/EventModule.h"

#include <bit>

#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/constants/LavaEvent.h"
#include "engine/base/Clock.h"
#include "engine/base/ListExtensions.h"
#include "engine/base/Random.h"
#include "foundation/PlayerStorage.h"
#include "model/events/Calendar.h"
#include "model/events/LavaEvent.h"
#include "model/events/WheelOfFortune.h"
#include "network/NetworkLayer.h"

using Engine::Text;
using namespace Game::Constants;

namespace Client {

namespace {

constexpr const char* LAST_SHOWED_EVENT_STAGE = "LAST_SHOWED_EVENT_STAGE";
constexpr const char* EVENT_AVATARS = "EVENT_AVATARS";
constexpr int32_t LAST_ROOM_WITHOUT_LAVA = 2;

} // namespace

int32_t EventModule::LastShowedEventStage()
{
    if (_lastShowedEventStage == -1)
        _lastShowedEventStage = PlayerStorage::GetInt(LAST_SHOWED_EVENT_STAGE, -1);
    return _lastShowedEventStage;
}

void EventModule::SetLastShowedEventStage(int32_t stage)
{
    _lastShowedEventStage = stage;
    PlayerStorage::SetInt(LAST_SHOWED_EVENT_STAGE, stage, /*saveImmediately=*/true);
}

void EventModule::CheckEvents()
{
    _network.Ask<Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::RefreshCalendarRequest>();
    _network.Ask<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsRequest>();
}

std::shared_ptr<Shared::Messages::BaseMessage> EventModule::StartLavaEvent()
{
    const auto request =
        std::make_shared<Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::StartLavaEventRequest>();
    _network.Send(request);
    SetLastShowedEventStage(-1);
    GenerateAvatars();
    return request;
}

const std::vector<std::string>& EventModule::GetGeneratedAvatars()
{
    if (_avatarIds.empty())
        _avatarIds = PlayerStorage::GetList(EVENT_AVATARS);
    if (_avatarIds.empty())
        GenerateAvatars();
    return _avatarIds;
}

bool EventModule::IsLavaEventUnlocked() const
{
    return _playerData.LastUnlockerRoomId().Get() > LAST_ROOM_WITHOUT_LAVA;
}

/// Chooses the others' pictures around a random place in the list of pictures. The picture there comes most often, and
/// each further one less. The player's own is left out.
void EventModule::GenerateAvatars()
{
    constexpr uint32_t COUNT = AVATAR_COUNT_ON_STAGE_START[0] + FALLEN_AVATAR_COUNT;
    const auto& pictures = LocalConfigHolder::Default().VisualPlayerConfig->AvatarData;
    const Text own = _playerData.AvatarID().Get();
    _avatarIds.clear();
    const auto count = static_cast<int>(pictures.size());
    if (std::ranges::any_of(pictures, [&](const AvatarData& picture) { return picture.ID != own; })) {
        const int start = Engine::Random::Shared().Below(count);
        int repeats = std::bit_width(COUNT) - 1, left = repeats, offset = 0;
        while (_avatarIds.size() < COUNT) {
            if (left <= 0) {
                repeats = std::max(repeats / 2, 1);
                left = repeats;
                offset = offset < 1 ? 1 - offset : -offset;
            }
            const Text& id = pictures[static_cast<size_t>(((start + offset) % count + count) % count)].ID;
            if (id == own) {
                left = 0;
                continue;
            }
            _avatarIds.push_back(id.Str());
            --left;
        }
    }
    ListExtensions::Shuffle(_avatarIds, static_cast<int32_t>(Engine::Clock::FrameCount()));
    PlayerStorage::SetList(EVENT_AVATARS, _avatarIds);
}

} // namespace Client
