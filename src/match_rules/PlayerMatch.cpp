/*
 * Keeps one player's record of a match in step with the replays of the throws. A new record starts
 * with a sheet that has one open throw. A replay that is not yet held as valid is judged against
 * the sheet and stored in the record's list, and the pins it left are written to the sheet, which
 * opens the next throw. Score, fame points and quality in the metadata are worked out anew after
 * that. The view owns nothing and changes the record in place, so the record must outlive it.
 */
#include "match_rules/PlayerMatch.h"

#include <algorithm>

#include "match_rules/Replays.h"
#include "model/Lookups.h"
#include "model/match/Constants.h"

namespace Shared::Messages {
namespace {

struct QualityRule {
    float MaxSeconds;
    int32_t Quality;
};
// The limits fall from entry to entry, because `GetMatchQuality` stops at the first one that the
// average exceeds. An average of 12 seconds passes 25, 20 and 15, fails at 10, and so gives 4.
constexpr QualityRule REPLAY_QUALITY[] = {{25.0f, 1}, {20.0f, 2}, {15.0f, 4}, {10.0f, 5}, {5.0f, 3}};

/// Gives the moment when the ball was thrown.
float ThrowTime(const ReplayTurnData& replay)
{
    const ReplayCommand* thrown = FindBy(replay.GetCommands(), &ReplayCommand::Type, ReplayCommandType::ThrowBall);
    // A replay without a throw command counts as a whole turn.
    return thrown ? thrown->Time : Constants::TURN_DURATION;
}

/// A replay also equals its own copy that has travelled over the network.
bool IsSameThrow(const ReplayTurnData& a, const ReplayTurnData& b)
{
    // Packed frames must be present, since two replays of a throw that were never packed would
    // otherwise match on empty data.
    return &a == &b
        || (a.Frame == b.Frame && a.Throw == b.Throw && !a.FramesData.empty() && a.FramesData == b.FramesData
            && a.CommandsData == b.CommandsData);
}

/// Undoes what `MarkAsInvalid` did.
void TakeBackMark(ReplayTurnData& replay)
{
    // The mark is the last command in the list, so this works only while nothing has been added
    // behind it.
    if (!replay.IsValid())
        replay._commands.List.Items().pop_back();
}

} // namespace

std::shared_ptr<MatchMetaData> PlayerMatch::CreateMetaData(int32_t roomId, ControlType controlType,
                                                           std::shared_ptr<ShortPlayerData> playerData,
                                                           std::shared_ptr<PlayerRpgCharacteristics> characteristics,
                                                           List<std::shared_ptr<MatchPinLayout>> pinLayouts,
                                                           Text sequence)
{
    const auto data = std::make_shared<MatchMetaData>();
    data->RoomId = roomId;
    data->PlayerData = std::move(playerData);
    data->ControlType = controlType;
    data->PlayerRpgCharacteristics = std::move(characteristics);
    data->PinLayouts = std::move(pinLayouts);
    data->PinLayoutSequenceId = std::move(sequence);
    // The sheet comes with its first throw open, so the first replay finds a throw that is due.
    data->MatchData = ScoreSheet::Create();
    data->ReplayVersion = ReplayTurnData::REPLAY_VERSION;
    data->FramesCount = Constants::FRAME_COUNT;
    return data;
}

std::shared_ptr<PlayerMatchData> PlayerMatch::Create(int32_t roomId, ControlType controlType,
                                                     std::shared_ptr<ShortPlayerData> playerData,
                                                     std::shared_ptr<PlayerRpgCharacteristics> characteristics,
                                                     List<std::shared_ptr<MatchPinLayout>> pinLayouts, Text sequence)
{
    const auto data = std::make_shared<PlayerMatchData>();
    data->MetaData = CreateMetaData(roomId, controlType, std::move(playerData), std::move(characteristics),
                                    std::move(pinLayouts), std::move(sequence));
    data->Replays = EMPTY;
    return data;
}

std::shared_ptr<PlayerMatchData> PlayerMatch::Create(const MatchMetaData& syncData)
{
    // `SyncMetaData` writes into an existing profile and sheet, so a blank player has to be there
    // first.
    auto data = Create(0, ControlType::Slingshot, std::make_shared<ShortPlayerData>(),
                       std::make_shared<PlayerRpgCharacteristics>(), EMPTY, nullptr);
    PlayerMatch(*data).SyncMetaData(syncData);
    return data;
}

void PlayerMatch::SyncMetaData(const MatchMetaData& syncData)
{
    MatchMetaData& data = *_data->MetaData;
    // These are copies of the pointers, taken before the assignment below overwrites them.
    const auto [mode, playerData, sheet] = std::tuple(data.Mode, data.PlayerData, data.MatchData);
    data = syncData;
    // Others hold the player's profile and the sheet, so these two objects stay the same.
    data.Mode = mode;
    data.PlayerData = playerData;
    data.MatchData = sheet;
    // The values go into the kept objects. Data without a profile or a sheet leaves the old one as
    // it was.
    if (syncData.PlayerData)
        *playerData = *syncData.PlayerData;
    if (syncData.MatchData)
        ScoreSheet(*sheet).Sync(*syncData.MatchData);
}

bool PlayerMatch::AddPlayerTurn(const std::shared_ptr<ReplayTurnData>& replay)
{
    const auto isTheSame = [&](const auto& held) { return held && IsSameThrow(*held, *replay); };
    if (const auto held = std::ranges::find_if(_data->Replays, isTheSame); held != _data->Replays.end()) {
        if ((*held)->IsValid()) {
            // The replay that is held came packed with the match, and only an unpacked one can be shown.
            if ((*held)->GetFrames().empty() && Replays::Validate(*replay))
                *held = replay;
            return true;
        }
        // The replay may only have come too early, so it is judged anew.
        _data->Replays.erase(held);
        TakeBackMark(*replay);
    }

    MatchMetaData& data = *_data->MetaData;
    ScoreSheet sheet = Sheet();
    const std::optional<int32_t> throwIndex = sheet.FindThrow(replay->Frame, replay->Throw);
    // Only the sheet's last throw can be the one that is due. Once the last frame is completed, a
    // playable replay is taken for other throws as well.
    const bool isExpected = throwIndex && *throwIndex == sheet.ThrowCount() - 1;
    const auto frames = sheet.GetFrameInfo();
    const bool isAccepted =
        Replays::Validate(*replay) && (isExpected || (!frames.empty() && frames.back().IsCompleted));
    if (isAccepted) {
        Insert(replay);
    } else {
        replay->MarkAsInvalid();
        _data->Replays.push_back(replay);
    }

    // A rejected replay of the throw that is due still closes it, so the match goes on. If neither
    // end frame can be read, the pins come back as a full rack; with 3 pins left before the throw,
    // the sheet cuts that to those 3, and the throw hits nothing.
    if (throwIndex) {
        sheet.SetThrowPinsUpAndProceedGame(Replays::GetEndPinsUpIndices(*replay), *throwIndex, replay->IsPerfectThrow,
                                           replay->BallId, replay->PinLayout);
        sheet.SetThrowFamePoints(replay->FamePoints, *throwIndex);
    }
    // The totals come last, since they read the sheet and the list of replays that were changed
    // above.
    data.FamePoints = sheet.GetFamePoints();
    data.Score = sheet.GetScore();
    data.Quality = GetMatchQuality();
    return isAccepted;
}

void PlayerMatch::Insert(const std::shared_ptr<ReplayTurnData>& replay)
{
    auto& replays = _data->Replays;
    if (replays.empty())
        _data->MetaData->ReplayVersion = replay->Version;

    // The replay takes the place of the same throw, or stands behind the last lower throw of its frame, or at the end.
    auto place = replays.end();
    // With 3/1, 3/2 and 4/1 held, written as frame/throw, a late 3/3 goes before 4/1. A replay of
    // a frame that has none yet goes to the end, even when its frame number is lower than others.
    for (auto held = replays.begin(); held != replays.end(); ++held) {
        if ((*held)->Frame != replay->Frame)
            continue;
        if ((*held)->Throw == replay->Throw) {
            *held = replay;
            return;
        }
        if ((*held)->Throw < replay->Throw)
            place = held + 1;
    }
    replays.insert(place, replay);
}

std::vector<std::shared_ptr<ReplayTurnData>> PlayerMatch::GetReplaysForFrame(int32_t frameNumber) const
{
    std::vector<std::shared_ptr<ReplayTurnData>> found;
    for (const auto& replay : _data->Replays)
        if (replay->Frame == frameNumber && replay->IsValid())
            found.push_back(replay);
    return found;
}

std::shared_ptr<ReplayTurnData> PlayerMatch::GetReplayTurnData(int32_t frameNumber, int32_t throwNumber) const
{
    return FindFirst(_data->Replays, [&](const ReplayTurnData& replay) {
        return replay.Frame == frameNumber && replay.Throw == throwNumber && replay.IsValid();
    });
}

std::shared_ptr<ReplayTurnData> PlayerMatch::GetReplayTurnData(int32_t throwIndex) const
{
    // The index counts held replays, rejected ones too, so it matches the sheet's throw index only
    // while each throw has one replay, in order.
    return throwIndex >= 0 && throwIndex < _data->Replays.Count() ? _data->Replays[static_cast<size_t>(throwIndex)]
                                                                  : nullptr;
}

int32_t PlayerMatch::GetMatchQuality() const
{
    float seconds = 0.0f;
    for (const auto& replay : _data->Replays)
        if (replay->IsValid())
            seconds += ThrowTime(*replay);
    const float average = seconds / static_cast<float>(_data->Replays.Count());

    int32_t quality = 1;
    for (const QualityRule& rule : REPLAY_QUALITY) {
        if (!(average <= rule.MaxSeconds)) // The average is no number when there is no replay yet.
            break;
        quality = rule.Quality;
    }
    return quality;
}

float PlayerMatch::SecondsOfQuality(int32_t quality)
{
    // This reads the table the other way round: quality 4 gives 15 seconds.
    const auto rule = std::ranges::find(REPLAY_QUALITY, quality, &QualityRule::Quality);
    return rule == std::end(REPLAY_QUALITY) ? 0.0f : rule->MaxSeconds;
}

} // namespace Shared::Messages
