#pragma once

#include <memory>

#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"

// The tints of the user interface, and the things that fly over it.

namespace Client {

/// Settings of the effect that shifts colours near red. Each goes from -0.5 to 0.5, except the range, which goes from 0
/// to 1.
struct HSVSettings {
    float Range = 0.0f;
    float Hue = 0.0f;
    float Saturation = 0.0f;
    float Value = 0.0f;

    static const HSVSettings Default; ///< These settings change nothing.

    FIELDS(FIELD(Range), FIELD(Hue), FIELD(Saturation), FIELD(Value))
};

inline constexpr HSVSettings HSVSettings::Default{0.1f};

class VisualHSVConfig final : public Engine::Asset {
public:
    enum class HSVButtonType : int32_t { Red, Green, Blue, Violet, Grayscale };
    enum class HSVTowerType : int32_t { Blue = 1, Yellow, Purple };

    struct HSVButtonData {
        HSVButtonType Type{};
        HSVSettings Settings;

        FIELDS(FIELD(Type), FIELD(Settings))
    };
    struct HSVTowerData {
        HSVTowerType Type{};
        HSVSettings Settings;

        FIELDS(FIELD(Type), FIELD(Settings))
    };

    const HSVSettings& GetHSVSettingForConsumableCard() const { return _consumableCardData; }
    /// All values are zero when the table has no entry.
    HSVSettings GetHSVSettingForButton(HSVButtonType type) const;
    HSVSettings GetHSVSettingForTower(HSVTowerType type) const;

    FIELDS(FIELD(_buttonData), FIELD(_towerData), FIELD(_consumableCardData))

private:
    Engine::List<HSVButtonData> _buttonData;
    Engine::List<HSVTowerData> _towerData;
    HSVSettings _consumableCardData;
};

/// The things that fly to a counter when the player earns something.
class VisualItemFlowConfig final : public Engine::Asset {
public:
    enum class FlowType : int32_t { Silver, Gold, Followers, QuestPoint, Rating };

    struct FlowTypeData {
        FlowType Type{};
        std::shared_ptr<Engine::Material> Material;
        bool UseTextureSheet = true;
        int32_t TextureSheetCycles = 1;

        FIELDS(FIELD(Type), OPTIONAL(Material), FIELD(UseTextureSheet), FIELD(TextureSheetCycles))
    };

    std::shared_ptr<Engine::Material> GetMaterialForType(FlowType type) const { return DataFor(type).Material; }
    bool UseTextureSheetForType(FlowType type) const { return DataFor(type).UseTextureSheet; }
    int32_t TextureSheetCyclesForType(FlowType type) const { return DataFor(type).TextureSheetCycles; }

    FIELDS(FIELD(_flowData))

private:
    /// The answer is a new entry when the table has none.
    FlowTypeData DataFor(FlowType type) const;

    Engine::List<FlowTypeData> _flowData;
};

} // namespace Client
