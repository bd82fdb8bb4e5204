#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "foundation/GameTimer.h"
#include "model/ads/Placements.h"

namespace Engine {
class Image;
class Label;
class Material;
class TweenAnimation;
} // namespace Engine

namespace Shared::Messages {
struct MainMenuChest;
namespace Entities {
struct BaseEntity;
}
namespace MainMenuChests {
struct ClaimMainMenuChestRewardResponse;
}
} // namespace Shared::Messages

namespace UISystem {

class UIButton;

enum class FreeChestStatesMM : int32_t {
    None, ///< The server has not told of the chest yet: it is grey, and shows no time.
    ReadyToOpen,
    InProgress,
    Ad
};

/// The free chest of the home page: it can be opened again and again, after some time or for an advertisement.
class ChestFreeMMCell final : public Engine::Behaviour {
public:
    using Chest = std::shared_ptr<Shared::Messages::MainMenuChest>;

    Engine::UniqueEvent<ChestFreeMMCell&> OnChestClicked;
    Engine::UniqueEvent<ChestFreeMMCell&> OnChestTimerEnded;

    /// Shows the chest. It has to be called whenever the page was shown.
    void Show(Client::CoreLoop::CoreServices& services);
    /// Stops following the chest. It has to be called before the page is hidden.
    void Hide();
    void SwitchState(FreeChestStatesMM state);

    FreeChestStatesMM CurrentState() const { return _currentState; }

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(FIELD(_allActiveObjects), FIELD(_inProgressStateObjects), FIELD(_readyToOpenObjects), FIELD(_adStateObjects),
           FIELD(_chestIcon), FIELD(_openBtn), FIELD(_timerText), OPTIONAL(_iconAnimation), OPTIONAL(_adIconAnimation))

private:
    using Objects = Engine::List<Engine::Ref<Engine::SceneObject>>;
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    using Reward = std::shared_ptr<Shared::Messages::Entities::BaseEntity>;
    using ClaimResponse = Shared::Messages::MainMenuChests::ClaimMainMenuChestRewardResponse;

    void OnChestChanged(const Chest& chest);
    void UpdateChest() { OnChestChanged(_chest); }
    void OnAdChanged(PlacementId) { UpdateChest(); }
    void OnAdReward(PlacementId placement, const Reward& reward);
    void OnClaimed(const std::shared_ptr<ClaimResponse>& response);

    void HandleOpenClick(UIButton& button);
    void OnTimerTick();
    void OnTimerEnded();
    void SetGray(bool isGray);

    Objects _allActiveObjects;
    Objects _inProgressStateObjects;
    Objects _readyToOpenObjects;
    Objects _adStateObjects;
    Engine::Ref<Engine::Image> _chestIcon;
    Engine::Ref<UIButton> _openBtn;
    Engine::Ref<Engine::Label> _timerText;
    Engine::Ref<Engine::TweenAnimation> _iconAnimation;
    Engine::Ref<Engine::TweenAnimation> _adIconAnimation;

    Client::CoreLoop::CoreServices* _services = nullptr; ///< The services, which are null before the first show.
    FreeChestStatesMM _currentState = FreeChestStatesMM::None;
    Chest _chest;
    /// The claim of the chest. It is null while the page is hidden: whoever shows the page asks for the chest anew.
    std::unique_ptr<Client::PendingRequest<ClaimResponse>> _claim;
    std::unique_ptr<GameTimer> _timer;
    /// The material that makes pictures grey. It is null before it is first needed.
    std::shared_ptr<Engine::Material> _grayscaleMaterial;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
