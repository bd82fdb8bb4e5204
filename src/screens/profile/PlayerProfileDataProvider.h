#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "foundation/BindType.h"
#include "model/match/ShortPlayerData.h"

namespace Client {

using Engine::List;
using Engine::Text;

/// The data that a profile shows of any player, wherever they came from.
struct PlayerProfileData {
    using Stat = Shared::Messages::ShortPlayerData::ShortPlayerDataStat;

    struct ItemInfo {
        Text TemplateID;
        int32_t Level = 0;
    };

    Text PlayerID;
    Text Nick;
    Text AvatarID;
    int32_t Rating = 0;
    Text CurrentLeagueId;
    double Charisma = 0.0; ///< The charisma in percent.
    int64_t ProfileViews = 0;
    uint64_t EquipRate = 0;
    List<ItemInfo> Balls = Engine::EMPTY; ///< The balls in the rack's order.
    List<ItemInfo> Gears = Engine::EMPTY;
    std::shared_ptr<const Stat> PlayerStats = std::make_shared<Stat>();
    uint64_t Silver = 0; ///< The silver that the player has won so far.
    bool PaidRewardLineUnlocked = false; ///< The player's name moves.
};

/// Finds a profile without asking the server. The player's own is in their data, and another one in the short record
/// that came with a match or a league. Values that an old record lacks are made up, and stay the same while the profile
/// is remembered.
class PlayerProfileDataProvider final : public Engine::Object {
public:
    static constexpr int MAX_CACHE_COUNT = 50;

    explicit PlayerProfileDataProvider(IPlayerData& playerData)
        : _playerData(playerData)
    {
    }

    /// Shows the player's own profile, and follows its name, picture and league. The id of anybody else is an error.
    bool Setup(std::string_view playerId);
    /// The phone knows its own player best, so only the id counts of a record about them.
    void Setup(const Shared::Messages::ShortPlayerData& shortPlayerData);
    /// Stops following the name and the picture.
    void Clear() { _subscriptions.Clear(); }

    const PlayerProfileData& Profile() const { return _profile; }
    const IReadOnlyBindType<Text>& Nick() const { return _nick; }
    const IReadOnlyBindType<Text>& AvatarID() const { return _avatarID; }
    const IReadOnlyBindType<Text>& CurrentLeagueId() const { return _currentLeagueId; }

private:
    PlayerProfileData MakeProfile(const Shared::Messages::ShortPlayerData& shortPlayerData) const;
    void Show(PlayerProfileData profile);

    IPlayerData& _playerData;
    PlayerProfileData _profile;
    BindType<Text> _nick;
    BindType<Text> _avatarID;
    BindType<Text> _currentLeagueId;
    Engine::Subscriptions _subscriptions;
};

} // namespace Client
