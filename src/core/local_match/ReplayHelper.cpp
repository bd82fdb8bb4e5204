#include "core/local_match/ReplayHelper.h"

#include <algorithm>
#include <optional>
#include <span>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "foundation/Logger.h"
#include "model/ISerializer.h"
#include "network/NetworkLayer.h"

using namespace Shared::Messages;

namespace {

std::string RootFolder() { return Engine::Folders().Persistent + "/Replays"; }

std::string NameFor(const ReplayHelper::RecordedReplay& record, Engine::DateTime now)
{
    const MatchMetaData none;
    const MatchMetaData& match = record.MatchData && record.MatchData->MetaData ? *record.MatchData->MetaData : none;
    std::string name = Engine::Format("{0}MatchReplay_{1}_{2}_{3}_{4}_{5}_{6}", now.ToString("yyyy--M--d--"), record.Id,
                                      match.Score, match.PlayerData ? match.PlayerData->PlayerId : Shared::Text(),
                                      match.RoomId, match.PinLayoutSequenceId, now.ToString("d-M-yyyy_H-m"));
    // Ids come from the server, which does not decide where on the phone a file lies.
    const auto isUnsafe = [](char c) {
        return (c < '0' || c > '9') && (c < 'A' || c > 'Z') && (c < 'a' || c > 'z') && c != '-' && c != '_';
    };
    std::ranges::replace_if(name, isUnsafe, '_');
    return name;
}

/// Reads the older format, in which a file held no more than the player's part of the match.
std::shared_ptr<ReplayHelper::RecordedReplay> LoadOlderFormat(std::span<const uint8_t> bytes,
                                                              const std::string& filePath, std::string& modifiedPath)
{
    Logger::Global().Log("Trying to recreate Recorded replay from PlayerMatchData");
    const auto record = std::make_shared<ReplayHelper::RecordedReplay>();
    record->MatchData = Network::NetworkLayer::SerializerInstance().Decompress<PlayerMatchData>(bytes);
    const std::string path = ReplayHelper::SaveRecordedReplay(*record);
    if (path.empty())
        return record; // The older file stays the only one.
    Engine::DeleteFile(filePath);
    Logger::Global().Log("Saved at " + path);
    modifiedPath = path;
    return record;
}

} // namespace

std::string ReplayHelper::SaveRecordedReplay(RecordedReplay& record)
{
    const Shared::Bytes bytes = Network::NetworkLayer::SerializerInstance().Compress(record);
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const std::string name = NameFor(record, now);
    const std::string path = RootFolder() + "/" + name + ".bytes";
    if (!Engine::WriteFile(path, {reinterpret_cast<const char*>(bytes.Items().data()), bytes.size()}))
        return {};
    record.Id = name;
    record.CreatedDate = now.ToString("d-M-yyyy_H-m");
    return path;
}

std::shared_ptr<ReplayHelper::RecordedReplay> ReplayHelper::LoadRecordedReplay(const std::string& filePath)
{
    std::string modifiedPath;
    return LoadRecordedReplay(filePath, modifiedPath);
}

std::shared_ptr<ReplayHelper::RecordedReplay> ReplayHelper::LoadRecordedReplay(const std::string& filePath,
                                                                               std::string& modifiedPath)
{
    modifiedPath = filePath;
    std::optional<std::string> file = Engine::ReadFile(filePath);
    if (!file)
        file = Engine::World::Current().Content().Read(filePath);
    if (!file)
        return nullptr;
    const std::span bytes(reinterpret_cast<const uint8_t*>(file->data()), file->size());
    try {
        return Network::NetworkLayer::SerializerInstance().Decompress<RecordedReplay>(bytes);
    } catch (const SerializationError&) {
        // The file may be an older one.
    }
    try {
        return LoadOlderFormat(bytes, filePath, modifiedPath);
    } catch (const SerializationError& error) {
        Logger::Global().LogError("Recorded match {0} cannot be read: {1}", filePath, error.what());
        return nullptr;
    }
}

void ReplayHelper::UpdateReplayVersion(const std::string& filePath)
{
    const auto record = LoadRecordedReplay(filePath);
    if (!record || !record->MatchData)
        return;
    if (record->MatchData->MetaData)
        record->MatchData->MetaData->ReplayVersion = ReplayTurnData::REPLAY_VERSION;
    for (const auto& replay : record->MatchData->Replays)
        if (replay)
            replay->Version = ReplayTurnData::REPLAY_VERSION;
    SaveRecordedReplay(*record);
}

void ReplayHelper::DeleteAllReplays() { Engine::DeleteFolder(RootFolder()); }

std::vector<std::string> ReplayHelper::GetAllReplayFiles()
{
    std::vector<std::string> paths;
    for (const std::string& file : Engine::FilesIn(RootFolder())) {
        std::string path;
        if (LoadRecordedReplay(file, path))
            paths.push_back(std::move(path));
    }
    return paths;
}
