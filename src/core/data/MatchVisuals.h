#pragma once

#include <optional>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/scene/Fields.h"
#include "foundation/sound/SoundsData.h"

// The looks of the bowler, the rooms and the ball's trail.

namespace Client {

class PlayerInventory;

using Engine::List;
using Engine::Text;

struct CharacterVisualData {
    Text Id; ///< The id of the character's template.
    Text PrefabPath;
    Text MMAnimatorControllerPath; ///< The animations in the main menu.
    Text InGameAnimatorControllerPath;
    // The stages of the films that a defeat shows, and the end of the race over the lava.
    Text DefeatPath;
    Text AdriftPath;

    FIELDS(FIELD(Id), FIELD(PrefabPath), FIELD(MMAnimatorControllerPath), FIELD(InGameAnimatorControllerPath),
           FIELD(DefeatPath), FIELD(AdriftPath))
};

class VisualCharacterConfig final : public Engine::Asset {
public:
    List<CharacterVisualData> CharacterVisuals;

    /// The answer is null for an unknown character.
    const CharacterVisualData* GetDataForId(std::string_view id) const;
    /// Gives the character that the player has chosen, or null without one.
    const CharacterVisualData* GetDataFor(const PlayerInventory& player) const;

    FIELDS(FIELD(CharacterVisuals))
};

struct VisualRoomData {
    int32_t ID = 0;
    Engine::Ref<Engine::SceneObject> HeaderAsset; ///< The template of what is seen on the room's card.
    Engine::Color TopPanelColor; ///< The card's colour while the room is open to the player.
    Engine::Color MainPanelColor;
    SoundsData::SoundData RoomMusic;
    float MusicVolume = 0.0f;
    Text VisualSceneName; ///< The scene with the room's lane.
    Text PinsVisualPath;
    Text HeaderVisualPath;

    FIELDS(FIELD(ID), TEMPLATE(HeaderAsset), FIELD(TopPanelColor), FIELD(MainPanelColor), FIELD(RoomMusic),
           FIELD(MusicVolume), FIELD(VisualSceneName), FIELD(PinsVisualPath), FIELD(HeaderVisualPath))
};

class VisualRoomsConfig final : public Engine::Asset {
public:
    List<VisualRoomData> VisualRoomDatas;

    /// The answer is null for an unknown room.
    const VisualRoomData* GetRoomData(int32_t id) const;

    FIELDS(FIELD(VisualRoomDatas))
};

class VisualTrailConfig final : public Engine::Asset {
public:
    enum class VisualTrailType : int32_t { Default, BallBlaster };

    struct VisualTrailData {
        VisualTrailType Type{};
        Engine::Color SphereColor;
        Engine::Color SparksColor;
        Engine::Color OrbitalColor;
        Engine::Color TrailColor;

        FIELDS(FIELD(Type), FIELD(SphereColor), FIELD(SparksColor), FIELD(OrbitalColor), FIELD(TrailColor))
    };

    List<VisualTrailData> TrailDatas = Engine::EMPTY;

    std::optional<VisualTrailData> GetDataForType(VisualTrailType type) const;

    FIELDS(FIELD(TrailDatas))
};

} // namespace Client
