#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/List.h"
#include "engine/base/Vector.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"

class SoundBehaviour;
namespace Engine {
class Image;
class Rectangle;
} // namespace Engine

namespace UISystem {

class UIButton;

/// One player on the way over the lava.
class LavaEventMainWindowAvatarHolder final : public Engine::Behaviour {
public:
    void Setup(std::string_view avatarId, Engine::Vector2 anchoredPosition);
    void PlayLandingSound();
    void PlayFallingSound();

    FIELDS(FIELD(_imgAvatar), FIELD(_soundBehaviour))

private:
    Engine::Ref<Engine::Image> _imgAvatar;
    Engine::Ref<SoundBehaviour> _soundBehaviour;
};

/// The way over the lava, from platform to platform. After a match the players who won jump to the next one. The
/// platform that they left breaks, and those who lost fall with it.
class LavaEventMainWindowStageHolder final : public Engine::Behaviour {
public:
    Engine::Event<> OnTransitionAnimationEnded;

    /// Shows the platform on which the player stands, or the one of before the last match.
    void PrepareCurrentStage(Client::CoreLoop::CoreServices& services, bool setupForCurrentStage);
    /// Lets the players jump to the next platform, with the player unless they lost.
    void PlayJumpAnimation();

    /// Gives how far to the right of the middle the last platform broke.
    float PlaceOfFall() const;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_stages), FIELD(_stairs), FIELD(_objExplosionHolder), FIELD(_dummyAvatarHolder),
           OPTIONAL(_btnTestJump), FIELD(jumpWithPlayer), FIELD(leftPlayerCount))

private:
    void GenerateAvatars();
    LavaEventMainWindowAvatarHolder& Avatar(int index);
    void PlayTransition(bool isPlayerJumped, int leftPlayerCount);
    void TestJump(UIButton&) { PlayTransition(jumpWithPlayer, leftPlayerCount); }
    /// Adds a jump, which takes a second.
    void AddJump(Engine::Timeline& timeline, float start, int avatar, Engine::Vector2 target);
    void AddStairFall(Engine::Timeline& timeline, float start);
    void AddAvatarFall(Engine::Timeline& timeline, float start, int avatar, int place);
    void Explode();
    /// Gives the side of the screen to which all that breaks drifts: -1, 0 or 1.
    float DriftSide() const;

    /// The platforms from the lowest on. Avatars stand in their middles.
    Engine::List<Engine::Ref<Engine::Rectangle>> _stages;
    /// Each of the stairs leads up to the platform of the same index.
    Engine::List<Engine::Ref<Engine::Rectangle>> _stairs;
    Engine::Ref<Engine::SceneObject> _objExplosionHolder;
    Engine::Ref<LavaEventMainWindowAvatarHolder> _dummyAvatarHolder;
    Engine::Ref<UIButton> _btnTestJump;
    bool jumpWithPlayer = true;
    int32_t leftPlayerCount = 20;

    Client::CoreLoop::CoreServices* _services = nullptr; ///< The services, which are null before the first preparation.
    std::vector<Engine::Ref<LavaEventMainWindowAvatarHolder>> _avatars; ///< The player's avatar is the first.
    int _stage = 0;
    int _startPlayerCount = 0;
};

} // namespace UISystem
