/*
 * Lists the configs that shape a match, such as rooms, pin layouts, replays and emoji, followed by
 * the records without a code. It holds no messages. Config codes are shared out over several
 * tables, so the gaps here are partly taken: 1 is in FameTypes and 40 in EventTypes.
 */
#include "model/match/EmojiChat.h"
#include "model/match/MatchTuning.h"
#include "model/match/PinLayouts.h"
#include "model/match/ReplayChoice.h"
#include "model/match/Rooms.h"
#include "model/match/ShortPlayerData.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::EmojiChat;

Wire::Rows Wire::MatchConfigTypes()
{
    // A class made from a template needs a row for each set of arguments that travels, since each
    // is a type of its own. The row for OrderredValue covers Engine::Text alone.
    static constexpr Row ROWS[] = {
        Config<StatConversionConfig>(2),
        Config<RoomsConfig>(3),
        Config<ReplayGameOptions>(5),
        Config<PredefinedReplaysConfig>(26),
        Config<GameParametersConfig>(38),
        Config<ReplayControlOptions>(39),
        Config<PinLayoutConfig>(55),
        Config<EmojiConfig>(63),
        Config<RFMIndexToFirstInterGameOrderConfig>(82),
        Record<Bot>(),
        Record<BotProfile>(),
        Record<BotReaction>(),
        Record<CurveData>(),
        Record<Emoji>(),
        Record<EventTrigger>(),
        Record<FallbackMatchData>(),
        Record<FallbackReplaysOptions>(),
        Record<FloatPair>(),
        Record<OrderredValue<Engine::Text>>(),
        Record<PinDescription>(),
        Record<PinLayout>(),
        Record<PinLayoutSequence>(),
        Record<PinTypeConfig>(),
        Record<PinTypeLayout>(),
        Record<ReplayControlInterval>(),
        Record<ReplayData>(),
        Record<RMFToGameOrder>(),
        Record<RoomGame>(),
        Record<RoomPinLayout>(),
        Record<RoomReplayControlEntity>(),
        Record<ScoreSegment>(),
        Record<SegementedControlOption>(),
    };
    return ROWS;
}
