/*
 * Puts the bowler of the player's inventory on the menu's stage and plays a random movement now
 * and then. Setup stores the inventory, and enabling subscribes to its updates. An update
 * refreshes the ball and, when the character's id has changed, has SetupCharacter bring back a
 * loaded character or load a new one. Both ways end in Show, which starts the timer, and
 * UpdateState keeps it going by planning its own next run.
 */
#include "screens/menu/UnitMainMenuAnimator.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerInventory.h"
#include "engine/base/Random.h"
#include "engine/motion/AnimatorController.h"
#include "foundation/Director.h"
#include "lane/scene/BallVisualBehaviour.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/ItemCardVisuals.h"

using Client::CharacterVisualData;
using Engine::SceneObject;

namespace UISystem {

namespace {

// These names must match triggers in the animator controller that OnBundleLoaded gives to the
// character.
constexpr const char* CALL_TRIGGER = "Call";
constexpr const char* IDLE_TRIGGER = "Idle 2";

} // namespace

void UnitMainMenuAnimator::Setup(const Client::PlayerInventory& playerInventory)
{
    _playerInventory = &playerInventory;
    // Forgetting the characters and the active id makes the next update set up a character even if
    // its id is the same as before.
    _loadedCharacters.clear();
    _activeCharacterId.clear();
    // An object that is already active is started here by hand. An inactive one is started when it
    // is enabled.
    if (Owner()->IsActive())
        OnEnabled();
}

void UnitMainMenuAnimator::OnEnabled()
{
    // The object may be enabled before Setup has given it an inventory.
    if (!_playerInventory)
        return;
    // Setup can call this while a subscription exists, and without the clearing an update would
    // then be handled twice.
    _subscriptions.Clear();
    _subscriptions.Add(_playerInventory->OnInventoryUpdated, {*this, &UnitMainMenuAnimator::HandleInventoryUpdated});
    HandleInventoryUpdated();
}

void UnitMainMenuAnimator::OnDisabled()
{
    _subscriptions.Clear();
    StopTimer();
}

// --- The character

void UnitMainMenuAnimator::HandleInventoryUpdated()
{
    // The ball may change while the character stays, so it is refreshed before the ids are
    // compared.
    ShowBall();
    const auto* data = Client::LocalConfigHolder::Default().VisualCharacterConfig->GetDataFor(*_playerInventory);
    if (data && data->Id != _activeCharacterId)
        SetupCharacter(*data);
}

void UnitMainMenuAnimator::SetupCharacter(const CharacterVisualData& data)
{
    StopTimer();
    // Looking up an unknown id adds an empty entry, as happens with the empty id on the first
    // call, hence the test before use.
    if (const auto& shown = _loadedCharacters[_activeCharacterId])
        shown->SetActive(false);
    // The id is set before loading starts because the load's callback compares it with its own to
    // notice a later choice.
    _activeCharacterId = data.Id.Str();
    if (const auto& known = _loadedCharacters[_activeCharacterId])
        return Show(*known);
    ResourceSystem& resources = *ResourceSystem::Instance();
    if (resources.IsBundleBallAvailable(_activeCharacterId))
        return OnBundleLoaded(data); // The menu is never seen without its bowler.
    resources.LoadBundleBall(_activeCharacterId, [bowler = Engine::Ref(this), data] {
        // The player may have chosen another character meanwhile, or have left the menu.
        if (bowler && bowler->_activeCharacterId == data.Id.Str() && !bowler->_loadedCharacters[data.Id.Str()])
            bowler->OnBundleLoaded(data);
    });
}

void UnitMainMenuAnimator::OnBundleLoaded(const CharacterVisualData& data)
{
    ResourceSystem& resources = *ResourceSystem::Instance();
    const SceneObject* original = resources.LoadAsset<SceneObject>(data.PrefabPath);
    if (!original)
        return;
    SceneObject& character = Engine::Instantiate(*original, Owner());
    _loadedCharacters[_activeCharacterId] = character;
    if (const auto* root = character.FindBehaviour<Gameplay::CharacterRoot>())
        root->Animator->SetController(resources.LoadAsset<Engine::AnimatorController>(data.MMAnimatorControllerPath));
    Show(character);
}

void UnitMainMenuAnimator::Show(SceneObject& character)
{
    character.SetActive(true);
    // ShowBall searches below this root, so the root has to be replaced first.
    _characterRoot = character.FindBehaviour<Gameplay::CharacterRoot>();
    ShowBall();
    StartTimer();
}

void UnitMainMenuAnimator::ShowBall() const
{
    // Without a character, a ball behaviour, a rack entry or a matching look, nothing is changed.
    // The first entry of the rack decides the look.
    auto* ball = _characterRoot ? _characterRoot->Owner()->FindOnDescendants<Gameplay::BallVisualBehaviour>() : nullptr;
    const auto& rack = _playerInventory->Rackspot();
    const auto look = rack && !rack->Entities.empty() ? FindBallVisual(rack->Entities[0]) : nullptr;
    if (ball && look)
        ball->Setup(*look);
}

// --- What it does

void UnitMainMenuAnimator::Trigger(const char* name)
{
    if (_characterRoot)
        _characterRoot->Animator->SetTrigger(name);
}

void UnitMainMenuAnimator::ScheduleUpdate(float least, float most)
{
    Director::Instance().StateScheduler().Schedule({*this, &UnitMainMenuAnimator::UpdateState},
                                                   Engine::Random::Shared().Range(least, most));
}

void UnitMainMenuAnimator::PlayCallAnimation()
{
    Trigger(CALL_TRIGGER);
    ScheduleUpdate(20.0f, 40.0f);
}

void UnitMainMenuAnimator::UpdateState()
{
    // A value of 0.3 triggers the call and 0.5 the idle movement. The next run is then planned 20
    // to 40 seconds ahead.
    Trigger(Engine::Random::Shared().Value() < 0.5f ? CALL_TRIGGER : IDLE_TRIGGER);
    ScheduleUpdate(20.0f, 40.0f);
}

// The first movement comes soon after the character appears, within 0.5 to 4 seconds.
void UnitMainMenuAnimator::StartTimer() { ScheduleUpdate(0.5f, 4.0f); }

void UnitMainMenuAnimator::StopTimer()
{
    // Disabling may happen when the Director does not exist, and then there is no scheduler to
    // ask.
    if (Director::HasInstance())
        Director::Instance().StateScheduler().Unschedule({*this, &UnitMainMenuAnimator::UpdateState});
}

} // namespace UISystem
