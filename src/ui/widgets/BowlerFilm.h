#pragma once

namespace Client {
class PlayerInventory;
struct CharacterVisualData;
} // namespace Client
namespace Engine {
class Text;
class VideoPlayer;
} // namespace Engine

namespace UISystem {

/// Plays a film of the player's own bowler on the image beside the video player:
///
///     PlayBowlerFilm(*view.Loser, playerData.PlayerInventory(), &CharacterVisualData::DefeatPath);
void PlayBowlerFilm(Engine::VideoPlayer& player, const Client::PlayerInventory& inventory,
                    Engine::Text Client::CharacterVisualData::* stagePath);

} // namespace UISystem
