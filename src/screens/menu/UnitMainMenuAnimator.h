#pragma once

#include <map>
#include <string>

#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "lane/scene/UnitAnimator.h"

namespace Client {
class PlayerInventory;
struct CharacterVisualData;
} // namespace Client

namespace UISystem {

/// The player's bowler in the main menu, who stands with the first ball of the rack, tosses it, and waves from time to
/// time.
class UnitMainMenuAnimator final : public Engine::Behaviour {
public:
    /// Shows the character of the active preset and the player's ball, now and whenever they change.
    void Setup(const Client::PlayerInventory& playerInventory);
    /// Lets the bowler wave at the player.
    void PlayCallAnimation();
    void StartTimer();
    void StopTimer();

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS()

private:
    void HandleInventoryUpdated();
    void SetupCharacter(const Client::CharacterVisualData& data);
    void OnBundleLoaded(const Client::CharacterVisualData& data);
    void Show(Engine::SceneObject& character);
    void ShowBall() const;
    void UpdateState();
    void Trigger(const char* name);
    /// Plans the next idle movement after a random time between these seconds.
    void ScheduleUpdate(float least, float most);

    const Client::PlayerInventory* _playerInventory = nullptr;
    std::string _activeCharacterId;
    Engine::Ref<Gameplay::CharacterRoot> _characterRoot;
    /// The characters by their ids. All but one are switched off.
    std::map<std::string, Engine::Ref<Engine::SceneObject>> _loadedCharacters;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
