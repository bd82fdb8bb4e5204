/*
 * Wraps the stage asset named by the bowler's visual data in a clip, plays it, and shows the video
 * player's target on the raw image of the same object.
 */
#include "ui/widgets/BowlerFilm.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "engine/ui/Image.h"
#include "engine/view/VideoPlayer.h"
#include "resources/ResourceSystem.h"

namespace UISystem {

void PlayBowlerFilm(Engine::VideoPlayer& player, const Client::PlayerInventory& inventory,
                    Engine::Text Client::CharacterVisualData::* stagePath)
{
    const auto film = std::make_shared<Engine::VideoClip>();
    // Without visual data for this inventory, the clip is played with no stage set here.
    if (const auto* bowler = Client::LocalConfigHolder::Default().VisualCharacterConfig->GetDataFor(inventory))
        film->Stage = ResourceSystem::Instance()->LoadAsset<Engine::SceneObject>(bowler->*stagePath);
    player.SetClip(film);
    player.Play();
    player.Owner()->FindBehaviour<Engine::RawImage>()->SetTexture(player.Target());
}

} // namespace UISystem
