#include "local_server/GameServer.h"

#include <algorithm>
#include <iostream>
#include <iterator>
#include <mutex>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/device/Files.h"
#include "engine/device/WebAddress.h"
#include "foundation/ProjectConfiguration.h"
#include "local_server/Call.h"
#include "local_server/Digest.h"
#include "local_server/Progress.h"
#include "local_server/Schema.h"

namespace LocalServer {
namespace {

/// Phones send these requests only once the player has left the result of a match, as the menu begins with its boxes.
constexpr std::string_view AFTER_A_RESULT[] = {"GetWinChestsRequest", "UnlockChestWithHardRequest",
                                               "StartMatchRequest"};

/// What messages say, by their class.
using Contents = std::vector<std::pair<std::string, Json>>;

/// Gives the class of the answer to a request.
std::string AnswerClass(const std::string& request)
{
    if (request == "AddPlayerTurnRequest")
        return "MatchSyncResponse";
    constexpr size_t SUFFIX = std::string_view("Request").size();
    const std::string answer = request.substr(0, request.size() - SUFFIX) + "Response";
    return HasMember(Family::Message, answer, "RequestId") ? answer : "ErrorResponse";
}

Json Error(ErrorType type, const std::string& message)
{
    return {{"Message", message}, {"_Type", static_cast<int32_t>(type)}};
}

} // namespace

/// The part of the server that its thread and the tests share, behind one lock.
class GameServer::Game final {
public:
    explicit Game(const Options& options)
        : _options(options)
        , _data(GameData::Load(options.DataFolder))
        , _players(options.StateFile)
    {
        for (const auto make : {&SessionAnswers, &ItemAnswers, &ProgressAnswers, &EventAnswers, &MatchAnswers})
            _answers.merge(make());
        if (options.Developers)
            _answers.merge(CheatAnswers());
        TryNewPlayer();
    }

    std::vector<Message> Handle(const Message& message)
    {
        const std::lock_guard lock(_mutex);
        const std::string request = ClassOfCode(Family::Message, message.Code);
        ++_requestCounts[request];
        if (request == _faults.UnansweredRequest) {
            _faults.UnansweredRequest.clear();
            return {};
        }
        const int id = message.Body.value("RequestId", 0);
        try {
            const Json body = FromWire(Family::Message, request, message.Body);
            if (request == _faults.FailingRequest)
                throw Refusal(ErrorType::Error, "Failed as told");
            if (request == _faults.ImpossibleRequest)
                throw std::runtime_error("Failed as told");
            if (request == "AuthMessageRequest") {
                const Json answer = SignIn(message.Line, body);
                Message response = Make("AuthMessageResponse", answer, id);
                response.EndsLine = answer.contains("FailReason");
                return {response};
            }
            if (request == "ConfigAnnounceRequest")
                return {Make("ConfigAnnounceResponse", Announce(message.Line), id)};
            if (request == "ConfigListRequest")
                return {Make("ConfigListResponse", Deliver(body), id)};
            return AnswerPlayer(message.Line, request, body, id);
        } catch (const Refusal& refusal) {
            return {Make(AnswerClass(request), {{"Error", Error(refusal.Type, refusal.what())}}, id)};
        } catch (const std::exception& error) {
            std::cerr << request << " (" << message.Code << "): " << error.what() << std::endl;
            return {Make("ErrorResponse", {{"Error", Error(ErrorType::UnknownException, error.what())}}, id)};
        }
    }

    bool IsSecure() const { return !_options.Certificate.empty(); }

    void SetFaults(GameFaults faults)
    {
        const std::lock_guard lock(_mutex);
        _faults = std::move(faults);
    }
    int RequestCount(const std::string& request) const
    {
        const std::lock_guard lock(_mutex);
        const auto found = _requestCounts.find(request);
        return found == _requestCounts.end() ? 0 : found->second;
    }
    void ChangePlayers(const Json& changes)
    {
        const std::lock_guard lock(_mutex);
        _changes.merge_patch(changes);
        _players.ForAll([&](Player& player) { player.Merge(changes); });
    }

    Message MakePush(const std::string& className, const Json& members) const
    {
        const std::lock_guard lock(_mutex);
        return Make(className, members, PUSH_ID);
    }

private:
    struct Session {
        std::shared_ptr<LocalServer::Player> Player;
        /// The match that the phone was told of last. Whoever signs in may come back in the middle of the present one.
        std::weak_ptr<Orvel::Match::MatchModule> Match;
        bool IsFresh = true; ///< Whether the session had no request yet.
    };

    Message Make(const std::string& className, Json body, int id) const
    {
        body["RequestId"] = id;
        body["ConfigVersion"] = _data->Version();
        if (_faults.EmptyRecords && !className.starts_with("Match") && !className.starts_with("Config"))
            AddGaps(Family::Message, className, body);
        return {CodeOf(Family::Message, className), ToWire(Family::Message, className, body)};
    }

    Call MakeCall(Player& player, const Json& request)
    {
        return {.Data = *_data,
                .Player = player,
                .Request = request,
                .Now = Engine::Clock::UnixSeconds() + _timeWarp,
                .TimeWarp = _timeWarp,
                .Random = _random,
                .Events = _options.Events,
                .SeasonPass = _options.SeasonPass,
                .Pushes = {}};
    }

    /// Throws when the data lack something without which nobody could sign in, so that whoever changed them is told.
    void TryNewPlayer()
    {
        Player player(Json{{"PlayerId", ""}});
        player.Reset(_data->NewPlayer());
        const Json request;
        Call call = MakeCall(player, request);
        Begin(call, _options.Tutorial);
        Make("AuthMessageResponse", {{"Player", player.Model()}}, 0);
    }

    Json SignIn(int line, const Json& request)
    {
        if (!_faults.RefuseSignIn.empty())
            return {{"FailReason", _faults.RefuseSignIn}};
        std::string device;
        for (const Json& token : request.value("AuthTokens", Json::array()))
            if (token.value("AuthTokenType", "") == "Device" && token["AuthTokenId"].is_string())
                device = token["AuthTokenId"];
        if (device.empty())
            return {{"FailReason", "No device token"}};

        std::shared_ptr<Player> player = _players.Find(device);
        const bool isNew = !player;
        if (isNew)
            player = _players.Create(device, _data->NewPlayer());
        Call call = MakeCall(*player, request);
        if (isNew) {
            Begin(call, _options.Tutorial);
            player->Merge(_changes);
        }
        player->Change("PlayerSharedInfo")["ProfileMode"] = _options.Developers ? "Debug" : "Normal";
        ResumeMatch(*player);
        if (!player->Match)
            player->Change("PlayerSharedState")["LogicState"] = "InMetaGame";
        Renew(call);
        player->TakeChanges();
        _players.Save();
        _sessions[line] = {player, player->Match};
        return {{"Player", player->Model()}};
    }

    Json Announce(int line)
    {
        if (const auto session = _sessions.find(line); session != _sessions.end()) {
            Json& notes = session->second.Player->Notes();
            notes[KNOWN_CONFIGS] = _data->Version();
            notes["SaveProgressCost"] = _data->Config("PVESettingsConfig")["SaveProgressCost"];
            _players.Save();
        }
        Json configs = Json::array();
        for (const GameData::Offer& offer : _data->Offers())
            configs.push_back({{"ConfigName", offer.Name}, {"Hash", HashOf(offer)}});
        return {{"Configs", configs}};
    }

    Json Deliver(const Json& request) const
    {
        Json configs = Json::array();
        for (const Json& name : request.value("ConfigNames", Json::array()))
            for (const GameData::Offer& offer : _data->Offers())
                if (name == offer.Name) {
                    const std::string bytes = BytesOf(offer);
                    configs.push_back({{"ConfigName", offer.Name},
                                       {"Hash", HashOf(offer)},
                                       {"ConfigData", Json::binary({bytes.begin(), bytes.end()})}});
                }
        return {{"Configs", configs}};
    }

    std::string BytesOf(const GameData::Offer& offer) const
    {
        if (offer.Name == _faults.BrokenConfig)
            return BROKEN_BYTES;
        if (!_faults.EmptyLists && !_faults.EmptyRecords)
            return offer.Bytes;
        Json config = _data->Config(offer.Name);
        for (Json& member : config)
            if (_faults.EmptyLists && member.is_array())
                member = Json::array();
        if (_faults.EmptyRecords)
            AddGaps(Family::Config, offer.Name, config);
        return PackConfig(offer.Name, config);
    }

    /// Gives the hash of a config. A config with a fault has a hash of its own, so that a client which holds the good
    /// one fetches it too.
    std::string HashOf(const GameData::Offer& offer) const
    {
        return offer.Name == _faults.BrokenConfig ? "broken"
            : _faults.EmptyLists                  ? "empty"
            : _faults.EmptyRecords                ? "gaps"
                                                  : offer.Hash;
    }

    std::vector<Message> AnswerPlayer(int line, const std::string& request, const Json& body, int id)
    {
        const auto session = _sessions.find(line);
        if (session == _sessions.end())
            throw Refusal(ErrorType::AuthenticationError, "Nobody signed in on this line");
        const std::shared_ptr<Player> player = session->second.Player;
        // A phone that lost its line sends its last request again, not knowing whether it was answered.
        const Json last = player->Notes().value(LAST_ANSWER, Json::object());
        if (!std::exchange(session->second.IsFresh, false) || last.value("Request", "") != DigestOf(request, body, id))
            return AnswerOnce(session->second, request, body, id);
        for (const Json& component : last["Changed"])
            player->Change(component);
        return MakeAll(*player, last["Messages"], id);
    }

    static std::string DigestOf(const std::string& request, const Json& body, int id)
    {
        return Digest(Pack({request, body, id}));
    }

    /// Makes an answer with the player's changes, and the messages that are pushed after it. Changes that do not fit
    /// into this answer wait for the next one that has room.
    std::vector<Message> MakeAll(Player& player, Contents contents, int id) const
    {
        auto& [answerClass, answer] = contents.front();
        if (HasMember(Family::Message, answerClass, "ChangedComponents"))
            answer["ChangedComponents"] = player.TakeChanges();
        std::vector<Message> messages;
        for (auto& [className, content] : contents)
            messages.push_back(Make(className, std::move(content), messages.empty() ? id : PUSH_ID));
        return messages;
    }

    std::vector<Message> AnswerOnce(Session& session, const std::string& request, const Json& body, int id)
    {
        Player& player = *session.Player;
        const auto answer = _answers.find(request);
        if (answer == _answers.end())
            throw std::runtime_error("This server has no answer");

        const Player before = player;
        if (std::ranges::find(AFTER_A_RESULT, request) != std::end(AFTER_A_RESULT))
            ForgetResult(player);
        Call call = MakeCall(player, body);
        call.KnowsMatch = session.Match.lock() == player.Match;
        call.KnowsPrices = player.Notes().value(KNOWN_CONFIGS, _data->Version()) == _data->Version();
        try {
            // The first request of another day brings the player everything that the day gives.
            if (call.Player.Notes().value("Day", int64_t{0}) != call.Now / DAY)
                Renew(call);
            Json response = answer->second(call);
            if (response.is_null())
                response = Json::object();
            Contents contents{{AnswerClass(request), std::move(response)}};
            std::ranges::move(call.Pushes, std::back_inserter(contents));
            const bool isChanged = call.Player.State() != before.State();
            // A match needs no note: what is sent to it twice counts once.
            if (isChanged && !before.Match && !call.Player.Match)
                call.Player.Notes()[LAST_ANSWER] = {{"Request", DigestOf(request, body, id)},
                                                    {"Messages", contents},
                                                    {"Changed", call.Player.Changed()}};
            std::vector<Message> messages = MakeAll(call.Player, std::move(contents), id);
            if (isChanged)
                _players.Save();
            if (call.KnowsMatch)
                session.Match = player.Match;
            return messages;
        } catch (const std::exception&) {
            player = before;
            throw;
        }
    }

    static constexpr int PUSH_ID = -2;
    /// The player's note of the last answer that came with a change. It outlives the server, as the phone's doubt does.
    static constexpr const char* LAST_ANSWER = "LastAnswer";
    /// The player's note of the configs that his phone has.
    static constexpr const char* KNOWN_CONFIGS = "KnownConfigs";
    static inline const std::string BROKEN_BYTES = "\xc1 is no value";

    const Options _options;
    const std::shared_ptr<const GameData> _data;
    Answers _answers;
    std::mt19937 _random{std::random_device()()};

    mutable std::mutex _mutex; ///< The lock guards everything below.
    PlayerStore _players;
    std::map<int, Session> _sessions; ///< The sessions by line.
    std::map<std::string, int> _requestCounts;
    Json _changes = Json::object();
    int64_t _timeWarp = 0;
    GameFaults _faults;
};

GameServer::GameServer(Options options)
    : _game(std::make_unique<Game>(options))
{
    const auto handle = [game = _game.get()](const Message& request) { return game->Handle(request); };
    Pages pages;
    for (const char* document : {"privacy", "agreement"})
        if (auto page = Engine::ReadFile(options.DataFolder + "/" + document + ".html"))
            pages.emplace(std::string("/publisher/") + document, *std::move(page));
    _sockets = std::make_unique<SocketServer>(handle, options.Port, options.Certificate, options.Key, std::move(pages));
    _sockets->SetFaults({.Delay = options.Delay});
}

GameServer::~GameServer() = default;

GameServer::Options GameServer::Options::ForPlayers()
{
    const auto address = Engine::WebAddress::Parse(ConfigurationData().ServerAdress.Str());
    return {.Port = address.value().Port, .Events = true, .SeasonPass = true};
}

std::string GameServer::AddressAt(uint16_t port, bool isSecure)
{
    return std::string(isSecure ? "wss" : "ws") + "://127.0.0.1:" + std::to_string(port) + "/ws";
}
std::optional<uint16_t> GameServer::ReadPort(std::string_view text)
{
    const auto number = Engine::ParseInt(text);
    return number && std::in_range<uint16_t>(*number) ? std::optional(static_cast<uint16_t>(*number)) : std::nullopt;
}
std::string GameServer::Address() const { return AddressAt(Port(), _game->IsSecure()); }
uint16_t GameServer::Port() const { return _sockets->Port(); }
void GameServer::SetFaults(Faults faults) { _sockets->SetFaults(std::move(faults)); }
void GameServer::SetGameFaults(GameFaults faults) { _game->SetFaults(std::move(faults)); }
void GameServer::CutLines() { _sockets->CutLines(); }
void GameServer::Push(const std::string& className, const Json& members)
{
    _sockets->Push(_game->MakePush(className, members));
}
int GameServer::RequestCount(const std::string& request) const { return _game->RequestCount(request); }
void GameServer::ChangePlayers(const Json& changes) { _game->ChangePlayers(changes); }

} // namespace LocalServer
