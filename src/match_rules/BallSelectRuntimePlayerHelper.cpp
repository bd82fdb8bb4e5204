#include "match_rules/BallSelectRuntimePlayerHelper.h"

#include <algorithm>

#include "foundation/Logger.h"
#include "model/Lookups.h"

namespace Shared::Messages {

void BallSelectRuntimePlayerHelper::Setup(const Text& playerId, List<PlayerRack> playersData)
{
    _playerId = playerId;
    Sync(std::move(playersData));
}

BallSelectRuntimePlayerHelper::Rack BallSelectRuntimePlayerHelper::GetDataForID(const Text& playerID) const
{
    const PlayerRack* found = FindBy(_playersData, &PlayerRack::PlayerID, playerID);
    return found ? found->Balls : nullptr;
}

List<Text> BallSelectRuntimePlayerHelper::GetBallsForThrow(const Text& forPlayerId) const
{
    List<Text> offered = EMPTY;
    const Rack rack = GetDataForID(forPlayerId);
    if (rack && rack->BallsState.Count() >= THROW_BALL_COUNT)
        for (size_t i = 0; i < THROW_BALL_COUNT; ++i)
            offered.push_back(rack->BallsState[i]->BallTemplateId);
    return offered;
}

void BallSelectRuntimePlayerHelper::BallSelected(const Text& forPlayerId, const Text& ballID)
{
    const Rack rack = GetDataForID(forPlayerId);
    if (ballID.empty() || !rack)
        return;
    auto& balls = rack->BallsState;
    const auto offeredEnd = balls.begin() + std::min(THROW_BALL_COUNT, balls.Count());
    const auto thrown =
        std::find_if(balls.begin(), offeredEnd, [&](const auto& ball) { return ball->BallTemplateId == ballID; });
    if (thrown != offeredEnd && balls.back()->BallTemplateId != ballID)
        std::rotate(thrown, thrown + 1, balls.end());
}

List<std::shared_ptr<BallSelectRuntimePlayerHelper::RackState::MatchBallState>>
BallSelectRuntimePlayerHelper::FindBalls(const RackState& rack, const List<Text>& ids)
{
    List<std::shared_ptr<RackState::MatchBallState>> found = EMPTY;
    for (const Text& id : ids) {
        if (auto ball = FindBy(rack.BallsState, &RackState::MatchBallState::BallTemplateId, id))
            found.push_back(std::move(ball));
        else
            Logger::Global().LogError("Can't cast item with id:{0} in ballItem", id);
    }
    return found;
}

} // namespace Shared::Messages
