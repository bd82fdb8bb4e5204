/*
 * Supplies the wire layer with types for testing: contexts for reproducing a match start or an
 * authorization, and messages that warp time and reset it.
 */
#include "model/match/ReplayChoice.h"
#include "model/session/TestingMessages.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Testing;

Wire::Rows Wire::TestingTypes()
{
    // The contexts are coded 0 to 2 under BaseReproduceContext, the base itself included.
    static constexpr Row ROWS[] = {
        Coded<BaseReproduceContext, BaseReproduceContext>(0),
        Coded<BaseReproduceContext, StartMatchReproduceContext>(1),
        Coded<BaseReproduceContext, AuthorizationReproduceContext>(2),
        Message<WarpTimeRequest>(117),
        Message<WarpTimeResponse>(118),
        Message<ResetWarpTimeRequest>(119),
        Message<ResetWarpTimeResponse>(120),
    };
    return ROWS;
}
