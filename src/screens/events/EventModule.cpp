#include "screens/events/EventModule.h"

#include <bit>

#include "core/data/GameConstants.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Split.h"
#include "engine/device/StoredSettings.h"
#include "foundation/shared/ListExtensions.h"
#include "model/events/LavaEvent.h"
#include "network/NetworkLayer.h"

using Engine::StoredSettings;
using Engine::Text;
using namespace Game::Constants;

namespace Client {

namespace {

constexpr const char* LAST_SHOWED_EVENT_STAGE = "LAST_SHOWED_EVENT_STAGE";
constexpr const char* EVENT_AVATARS = "EVENT_AVATARS";
constexpr char SEPARATOR = '|';
constexpr int32_t LAST_ROOM_WITHOUT_LAVA = 2;

std::string Join(const std::vector<Text>& parts)
{
    std::string joined;
    for (const Text& part : parts)
        joined += (joined.empty() ? "" : std::string(1, SEPARATOR)) + part.Str();
    return joined;
}

} // namespace

int32_t EventModule::LastShowedEventStage()
{
    if (_lastShowedEventStage == -1)
        _lastShowedEventStage = StoredSettings::Shared().GetInt(LAST_SHOWED_EVENT_STAGE, -1);
    return _lastShowedEventStage;
}

void EventModule::SetLastShowedEventStage(int32_t stage)
{
    _lastShowedEventStage = stage;
    StoredSettings::Shared().SetInt(LAST_SHOWED_EVENT_STAGE, stage);
    StoredSettings::Shared().Flush();
}

void EventModule::StartLavaEvent()
{
    _network.Send(std::make_shared<Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::StartLavaEventRequest>());
    SetLastShowedEventStage(-1);
    GenerateAvatars();
}

const std::vector<Text>& EventModule::GetGeneratedAvatars()
{
    if (!_avatarIds.empty())
        return _avatarIds;
    const std::string stored = StoredSettings::Shared().GetText(EVENT_AVATARS);
    if (stored.empty())
        GenerateAvatars();
    else
        for (const std::string_view id : Engine::Split(stored, SEPARATOR))
            _avatarIds.emplace_back(id);
    return _avatarIds;
}

bool EventModule::IsLavaEventUnlocked() const
{
    return _playerData.LastUnlockerRoomId().Get() > LAST_ROOM_WITHOUT_LAVA;
}

/// Neighbours in the list of pictures, around any one: it comes most often, and each further one less. The player's own
/// is left out.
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
            _avatarIds.push_back(id);
            --left;
        }
    }
    ListExtensions::Shuffle(_avatarIds, static_cast<int32_t>(Engine::Clock::UnscaledTime() * 1000.0f));
    StoredSettings::Shared().SetText(EVENT_AVATARS, Join(_avatarIds));
}

} // namespace Client
