/*
 * Keeps a folder of config files in step with the server and decodes them on demand. Init sends an
 * announce request, and the answer is checked against the index and the files. Names that differ
 * go into a list request, whose answer is written to disk before OnConfigSystemInited is raised.
 * GetOrLoad then takes a config's bytes from memory or disk, decodes and tidies them, and caches
 * the object in _configMap. The index may vouch only for files whose writing succeeded, so
 * _unstored and _configData have to change together.
 */
#include "core/data/ConfigSystem.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "foundation/Logger.h"
#include "foundation/utilities/MD5Helper.h"
#include "match_rules/MatchModuleHelper.h"
#include "model/ISerializer.h"
#include "model/fame/Towers.h"
#include "model/match/PinLayouts.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"
#include "wire/Records.h"

using namespace Shared::Messages;
using nlohmann::json;

namespace Client {
namespace {

constexpr int INDEX_VERSION = 2;
constexpr const char* INDEX_NAME = "ConfigData";

/// The server names the files: only a plain name that is not the index's own may do so.
bool IsFileStem(std::string_view name)
{
    // The parameter is unsigned so that the bytes of non-ASCII UTF-8 letters count as above 0x7F
    // and pass. As signed chars they would be negative and fail the test against the space.
    const auto isPlain = [](unsigned char c) { return c >= ' ' && c != '/' && c != '\\' && c != ':' && c != 0x7F; };
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    const std::string_view index = INDEX_NAME;
    // Two dots are refused anywhere, so "a..b" fails too. The index name is compared without
    // regard to ASCII case, because "configdata" would be the same file on a disk that ignores
    // case.
    return !name.empty() && name.find("..") == std::string_view::npos && std::ranges::all_of(name, isPlain)
        && !std::ranges::equal(name, index, {}, lower, lower);
}

/// Answers whether something that the server offers has a name that may stand on the disk, and logs when it has not.
bool MayBeStored(const Text& configName)
{
    if (IsFileStem(configName))
        return true;
    Logger::Global().LogError("A config may not be stored as {0}", configName);
    return false;
}

/// The hashes are the server's own. One that is not UTF-8 is written in part, and so never found equal.
std::string ToText(const json& value) { return value.dump(-1, ' ', false, json::error_handler_t::replace); }
// An absent text is kept as JSON null, which FromJson turns back into a default Text instead of
// failing on it.
json ToJson(const Text& text) { return text.IsAbsent() ? json() : json(text.Str()); }
Text FromJson(const json& text) { return text.is_string() ? Text(text.get<std::string>()) : Text(); }

/// Racks are written by hand, also in the towers: one that cannot be read costs nobody the others.
void DropUnreadableRacks(BaseConfig& config)
{
    const auto keep = [](bool isReadable, const char* what, const Text& id) {
        if (!isReadable)
            Logger::Global().LogError("The {0} {1} is left out: its pins cannot be read", what, id);
        return isReadable;
    };
    const auto isReadable = [](const Text& pattern) { return MatchModuleHelper::IsPinLayout(pattern); };
    if (auto* racks = dynamic_cast<Configs::PinLayoutConfig*>(&config))
        std::erase_if(racks->Layouts.Items(),
                      [&](const auto& rack) { return !keep(isReadable(rack->Pattern), "pin layout", rack->Id); });
    // One unreadable layout in any frame removes the whole tower. A tower without frames stays,
    // since all_of is true for an empty range.
    if (auto* towers = dynamic_cast<Configs::PVELevelConfig*>(&config))
        std::erase_if(towers->PVELevels.Items(), [&](const auto& tower) {
            return !keep(std::ranges::all_of(tower->Frames,
                                             [&](const auto& frame) {
                                                 return std::ranges::all_of(frame->PinLayout, isReadable,
                                                                            &Configs::PinTypeLayout::Positions);
                                             }),
                         "tower", tower->PVELevelId);
        });
}

} // namespace

// _folder must be set before the body runs, because LoadConfigData builds its path from it.
ConfigSystem::ConfigSystem()
    : _folder(Engine::Folders().Persistent + "/LocalConfig")
{
    LoadConfigData();
}

// The name is not checked here. Callers pass either INDEX_NAME or a name that IsFileStem has
// accepted.
std::string ConfigSystem::PathOf(std::string_view configName) const
{
    return Engine::Format("{0}/{1}.bytes", _folder, configName);
}

void ConfigSystem::LoadConfigData()
{
    // No index is the normal state of a first start, so it is passed over without a warning.
    const auto text = Engine::ReadFile(PathOf(INDEX_NAME));
    if (!text)
        return;
    try {
        const json index = json::parse(*text);
        const json& infos = index.at("Infos");
        // The check value is taken from the dumped text of Infos, both here and in SaveConfigData.
        // The two must go on using the same ToText, or each start would discard the index.
        if (index.at("Version") != INDEX_VERSION || index.at("Check") != MD5Helper::GetMd5Hash(ToText(infos)))
            throw std::runtime_error("wrong version or check value");
        // The places 0, 1 and 2 are name, hash and checksum, in the order in which SaveConfigData
        // writes them. A change of this layout needs a new INDEX_VERSION.
        for (const json& info : infos)
            _configData.Add(FromJson(info.at(0)), {FromJson(info.at(1)), info.at(2)});
    } catch (const std::exception& error) {
        // The loop may have thrown halfway, so the entries already added go as well. With an empty
        // map the next exchange asks for each announced config again.
        _configData.clear();
        Logger::Global().LogWarning("The index of stored configs cannot be read: {0}", error.what());
    }
}

void ConfigSystem::SaveConfigData() const
{
    json infos = json::array();
    // A config that the disk refused is left out: the bytes in _unstored end with the process, and
    // the next run has to fetch it again.
    for (const auto& [name, info] : _configData)
        if (!_unstored.Contains(name))
            infos.push_back({ToJson(name), ToJson(info.Hash), info.Check});
    const json index{{"Version", INDEX_VERSION}, {"Check", MD5Helper::GetMd5Hash(ToText(infos))}, {"Infos", infos}};
    // An old index would vouch for what is no longer there.
    if (!Engine::WriteFile(PathOf(INDEX_NAME), ToText(index)))
        Engine::DeleteFile(PathOf(INDEX_NAME));
}

void ConfigSystem::Init(Network::NetworkLayer& network)
{
    _isInited = false;
    UnloadAllConfigs();
    // _configData and _unstored are kept on purpose: the coming announce is compared with them.
    // _undecoded can go, as its bytes are also on the disk.
    _undecoded.clear();
    // The old layer must let go of this object before the new one is taken. If both are the same
    // layer, the handlers would otherwise be registered twice.
    if (_networkLayer) {
        _networkLayer->UnRegisterAllHandlers(this);
        _networkLayer->OnConfigVersionChanged.Remove({*this, &ConfigSystem::HandleConfigVersionChanged});
    }
    _networkLayer = network;
    network.RegisterHandler<ConfigAnnounceResponse>({*this, &ConfigSystem::HandleConfigAnnounceResponce});
    network.RegisterHandler<ConfigListResponse>({*this, &ConfigSystem::HandleConfigListResponce});
    network.RegisterHandler<ErrorResponse>({*this, &ConfigSystem::HandleErrorResponse});
    network.OnConfigVersionChanged.Add({*this, &ConfigSystem::HandleConfigVersionChanged});
    // Sent last, since Send needs _networkLayer and the answer needs its handler.
    Send(std::make_shared<ConfigAnnounceRequest>());
}

// The remembered id is the one that HandleErrorResponse compares, so both requests of the exchange
// have to go through here.
void ConfigSystem::Send(const std::shared_ptr<BaseMessage>& request)
{
    _networkLayer->Send(request);
    _requestId = request->RequestId;
}

// When this gives false, the connection has already been ended and the caller has only to return.
bool ConfigSystem::IsUsable(const std::shared_ptr<BaseError>& error, bool hasList, const char* what)
{
    const bool isUsable = !error && hasList;
    if (!isUsable)
        GiveUp(error, what);
    return isUsable;
}

void ConfigSystem::GiveUp(const std::shared_ptr<BaseError>& error, const char* what)
{
    Logger::Global().LogError("The server sent no {0}: {1}", what, error ? error->Message : Text("no list"));
    _networkLayer->Disconnect(-1);
}

void ConfigSystem::HandleConfigAnnounceResponce(const std::shared_ptr<ConfigAnnounceResponse>& response)
{
    if (!IsUsable(response->Error, !response->Configs.IsAbsent(), "config announce"))
        return;
    const auto request = std::make_shared<ConfigListRequest>();
    request->ConfigNames = Engine::EMPTY;
    for (const auto& announced : response->Configs) {
        if (!announced || !MayBeStored(announced->ConfigName))
            continue;
        const ConfigInfo* info = _configData.Find(announced->ConfigName);
        // The order matters: the null test guards the hash, and the file is read only when the
        // hash agrees. If the index has A with hash "x" and the server announces A with "x" and B
        // with "y", then A's file is read and checked, while B is asked for at once.
        if (!info || info->Hash != announced->Hash || !IsStored(announced->ConfigName, *info))
            request->ConfigNames.push_back(announced->ConfigName);
    }
    if (request->ConfigNames.empty())
        ConfigSystemInited();
    else
        Send(request);
}

bool ConfigSystem::IsStored(const Text& configName, const ConfigInfo& info)
{
    // These bytes are in memory and were set together with the hash that the caller has just
    // compared, so there is no file to check.
    if (_unstored.Contains(configName))
        return true;
    auto bytes = Engine::ReadFile(PathOf(configName));
    const bool isStored = bytes && MD5Helper::GetMd5Hash(*bytes) == info.Check;
    if (isStored)
        _undecoded.Set(configName, std::move(*bytes));
    return isStored;
}

std::optional<std::string> ConfigSystem::TakeBytes(const Text& configName)
{
    // The refused bytes come first, because an older file may still lie under the same name. They
    // are copied, not moved: they are the only copy, and the config may be unloaded and needed
    // again.
    if (const std::string* unstored = _unstored.Find(configName))
        return *unstored;
    if (std::string* undecoded = _undecoded.Find(configName)) {
        // Moved out before Remove, which ends the string that the pointer leads to.
        std::string bytes = std::move(*undecoded);
        _undecoded.Remove(configName);
        return bytes;
    }
    return Engine::ReadFile(PathOf(configName));
}

void ConfigSystem::HandleConfigListResponce(const std::shared_ptr<ConfigListResponse>& response)
{
    if (!IsUsable(response->Error, !response->Configs.IsAbsent(), "configs"))
        return;
    // The list is copied so that the filter below leaves the message itself as it came.
    Engine::List<std::shared_ptr<ConfigListEntity>> configs = response->Configs;
    std::erase_if(configs.Items(), [](const auto& config) { return !config || !MayBeStored(config->ConfigName); });
    // The old hashes go first: the game may be ended between two files, and they would vouch for the new ones.
    for (const auto& config : configs)
        _configData.Remove(config->ConfigName);
    SaveConfigData();
    for (const auto& config : configs) {
        const std::string_view bytes(reinterpret_cast<const char*>(config->ConfigData.Items().data()),
                                     config->ConfigData.size());
        const std::string path = PathOf(config->ConfigName);
        // The entry is set even if the write then fails. SaveConfigData leaves it out through
        // _unstored, while IsStored can still find it in this run.
        _configData.Set(config->ConfigName, {config->Hash, MD5Helper::GetMd5Hash(bytes)});
        if (Engine::WriteFile(path, bytes)) {
            _unstored.Remove(config->ConfigName);
            _undecoded.Set(config->ConfigName, std::string(bytes));
        } else {
            Logger::Global().LogError("Exсeption during config save: Exception:{0}",
                                      Engine::Format("{0} cannot be written", path));
            _unstored.Set(config->ConfigName, std::string(bytes));
        }
    }
    // Only now may the index name the new files. If the game ends before this, they are fetched
    // again.
    SaveConfigData();
    ConfigSystemInited();
}

void ConfigSystem::HandleErrorResponse(const std::shared_ptr<ErrorResponse>& response)
{
    // Errors that answer other requests, or that come after the exchange, are not this class's
    // concern.
    if (!_isInited && response->RequestId == _requestId)
        GiveUp(response->Error, "configs");
}

void ConfigSystem::ConfigSystemInited()
{
    // The flags change before the event, so that listeners already see the finished state.
    _isInited = true;
    _needConfigReload = false;
    OnConfigSystemInited.Raise();
}

void ConfigSystem::HandleConfigVersionChanged(bool isMajorVersionChanged)
{
    // A minor change only sets a mark, which stays until the next exchange is complete.
    if (!isMajorVersionChanged)
        _needConfigReload = true;
    else if (MayDisconnect())
        _networkLayer->Disconnect(-1);
}

std::shared_ptr<BaseConfig> ConfigSystem::GetOrLoad(const Text& configName)
{
    if (const auto* loaded = _configMap.Find(configName))
        return *loaded;
    if (!IsFileStem(configName))
        return nullptr;
    const auto bytes = TakeBytes(configName);
    if (!bytes) {
        // A name that the index does not know gives null without an error in the log.
        if (_configData.Contains(configName))
            Forget(configName, "its file cannot be read");
        return nullptr;
    }
    std::shared_ptr<BaseConfig> config;
    try {
        const auto* data = reinterpret_cast<const uint8_t*>(bytes->data());
        config = Network::NetworkLayer::SerializerInstance().Decompress<BaseConfig>({data, bytes->size()});
    } catch (const SerializationError& error) {
        Forget(configName, error.what());
        return nullptr;
    }
    if (!config) {
        Forget(configName, "holds no config");
        return nullptr;
    }
    // Empty records have to go before DropUnreadableRacks, which follows the pointers of racks,
    // towers and frames without a test.
    if (const std::string lists = Wire::DropEmptyRecords(config); !lists.empty())
        Logger::Global().LogWarning("The config {0} has empty records in {1}", configName, lists);
    DropUnreadableRacks(*config);
    // Cached last, so that the map holds neither null nor a config that is not yet tidied.
    _configMap.Set(configName, config);
    return config;
}

void ConfigSystem::Forget(const Text& configName, std::string_view reason)
{
    Logger::Global().LogError("The stored config {0} cannot be used: {1}", configName, reason);
    // GetOrLoadConfig comes here with a config that was decoded and cached but is of the wrong
    // type, so the cache has to be emptied too.
    _configMap.Remove(configName);
    _unstored.Remove(configName);
    // The file stays, but without an index entry the next announce leads to a new request for it.
    if (_configData.Remove(configName))
        SaveConfigData();
}

void ConfigSystem::UnloadConfig(const BaseConfig* config)
{
    const auto held = std::ranges::find_if(_configMap, [&](const auto& entry) { return entry.second.get() == config; });
    // The key is copied first, as the original lies in the very entry that Remove destroys.
    if (held != _configMap.end())
        _configMap.Remove(Text(held->first));
}

} // namespace Client
