#pragma once

// The names of everything that lives as long as the client, and of what most of it is made with.

namespace Network {
class ConnectionModule;
class NetworkLayer;
} // namespace Network

namespace Tutorial {
class TutorialModule;
}

namespace UISystem {
class RewardQueue;
class TransferUi;
} // namespace UISystem

namespace Client {

class AdIntegration;
class ClientAnalytic;
class ConfigSystem;
class EntityTemplatesHolder;
class EventModule;
class ExperimentModule;
class FBIntegration;
class GameIntegrationManagerBase;
class JournalModule;
class LeagueModule;
class NotificationIntegration;
class PlayerData;
class PlayerVisualManager;
class PracticeModule;
class QuestModule;
class ShopModule;

using IPlayerData = const PlayerData;

namespace CoreLoop {
class CoreServices;
}

} // namespace Client
