/*
 * Finds the objects that a match works with in the loaded scenes, and unloads those scenes
 * afterwards. The room's scene is separate from the match's scene, so the first function joins
 * objects from both in one holder, and the second unloads each by its own name.
 */
#include "app/states/MatchScene.h"

#include <algorithm>

#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Scenes.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/Scene.h"
#include "lane/ObjectHolder.h"
#include "resources/ResourceSystem.h"

namespace Client::CoreLoop {

Gameplay::ObjectHolder& FindObjectHolder(const CoreServices& context)
{
    auto* holder = context.GetCastedRootObject<Gameplay::ObjectHolder>();
    if (!holder) {
        Logger::Global().LogError("The match's scene has no object holder: the match gets objects without a look");
        holder = &Engine::MakeDefault<Gameplay::ObjectHolder>();
    }
    holder->PindeckGlowBlink = context.GetCastedRootObject<Gameplay::PindeckGlowBlink>();
    if (holder->PindeckGlowBlink) {
        // The crowd is sought among the roots of the scene that holds the glow object, by its
        // exact name, and is null when that scene has none.
        const auto& roots = holder->PindeckGlowBlink->Owner()->Scene().Roots();
        const auto crowd = std::ranges::find(roots, "Crowd", &Engine::SceneObject::Name);
        holder->Crowd = crowd == roots.end() ? nullptr : *crowd;
    }
    return *holder;
}

void UnloadMatchScenes(const CoreServices& context)
{
    ResourceSystem& resources = *ResourceSystem::Instance();
    const int32_t roomId = context.PlayerData().LastMatchData().LastPlayedRoomId;
    // A room that the config does not know is passed over, and the match's scene is still
    // unloaded.
    if (const VisualRoomData* room = LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(roomId))
        resources.UnloadLevel(room->VisualSceneName);
    resources.UnloadLevel(Game::Constants::GAME_SCENE_NAME);
}

} // namespace Client::CoreLoop
