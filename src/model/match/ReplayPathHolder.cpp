/*
 * Moves recorded matches from files into one `ReplayData`, packing the match on the way. The
 * constructor lists the files, `SetPath` chooses one and has `Reload` read it, and
 * `UpdateReplayVersion` changes the packed match in place. The replay data, storage and serializer
 * are held by plain pointers, so they must outlive the holder.
 */
#include "model/match/ReplayPathHolder.h"

#include <algorithm>

#include "model/ISerializer.h"
#include "model/match/RecordedReplay.h"
#include "model/match/ReplayChoice.h"

namespace Shared::Messages::Configs {

// "replays/a.b.json" gives "a.b". Without a separator `npos + 1` wraps to 0, and without a dot the
// whole name stays.
static std::string FileName(const std::string& path)
{
    const std::string name = path.substr(path.find_last_of("/\\") + 1);
    return name.substr(0, name.rfind('.'));
}

static bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == std::string::npos; }

ReplayPathHolder::ReplayPathHolder(std::vector<std::string> paths, ReplayData& replayData,
                                   ReplayRecording::IReplayStorage& replayStorage, const ISerializer& serializer)
    : _paths(std::move(paths))
    , _replayData(&replayData)
    , _replayStorage(&replayStorage)
    , _serializer(&serializer)
{
    for (const std::string& path : _paths)
        _displayPaths.push_back(FileName(path));
    // Selects the file that bears the replay's name without reading it. If none does, the index
    // stays -1.
    const auto named = std::ranges::find(_displayPaths, replayData.Name.Str());
    if (named != _displayPaths.end())
        _lastIndex = static_cast<int32_t>(named - _displayPaths.begin());
}

size_t ReplayPathHolder::BytesLength() const { return _replayData ? _replayData->PlayerMatchData.size() : 0; }

void ReplayPathHolder::SetPath(int32_t index)
{
    // An empty holder has no paths, so it returns here before its null pointers are used.
    if (index == _lastIndex || index < 0 || index >= static_cast<int32_t>(_paths.size()))
        return;
    _lastIndex = index;
    if (!_replayData->PlayerMatchData.empty())
        return;
    // `Reload` overwrites these fields, so the earlier values are copied first and put back where
    // they were filled in. The creation date is always left as `Reload` set it.
    const ReplayData before = *_replayData;
    Reload();
    if (before.PlayerData)
        _replayData->PlayerData = before.PlayerData;
    if (before.RoomId >= 1)
        _replayData->RoomId = before.RoomId;
    if (!IsBlank(before.Name))
        _replayData->Name = before.Name;
}

void ReplayPathHolder::Reload()
{
    if (_lastIndex < 0 || _lastIndex >= static_cast<int32_t>(_paths.size()))
        return;
    const auto record = _replayStorage->LoadReplay(_paths[static_cast<size_t>(_lastIndex)]);
    // Nothing has been written yet, so an unreadable or incomplete record leaves the replay data
    // as it was.
    if (!record || !record->MatchData || !record->MatchData->MetaData)
        return;
    _replayData->Name = record->Id.Str();
    _replayData->CreatedDate = record->CreatedDate.Str();
    _replayData->RoomId = record->MatchData->MetaData->RoomId;
    _replayData->PlayerData = record->MatchData->MetaData->PlayerData;
    _replayData->PlayerMatchData = _serializer->Compress(record->MatchData);
}

void ReplayPathHolder::UpdateReplayVersion()
{
    if (BytesLength() == 0)
        return;
    // The version lies inside the packed bytes, both in the metadata and in each throw, so the
    // match is unpacked, changed and packed again.
    const auto match = _serializer->Decompress<PlayerMatchData>(_replayData->PlayerMatchData.Items());
    if (!match)
        return;
    if (match->MetaData)
        match->MetaData->ReplayVersion = ReplayTurnData::REPLAY_VERSION;
    for (const auto& replay : match->Replays)
        if (replay)
            replay->Version = ReplayTurnData::REPLAY_VERSION;
    _replayData->PlayerMatchData = _serializer->Compress(match);
}

} // namespace Shared::Messages::Configs
