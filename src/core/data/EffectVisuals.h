#pragma once

#include <memory>

#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"

// Tints and flying things of the user interface.

namespace Client {

/// For the effect that shifts colours near red, each from -0.5 to 0.5 but the range, which is from 0 to 1.
struct HSVSettings {
    float Range = 0.0f;
    float Hue = 0.0f;
    float Saturation = 0.0f;
    float Value = 0.0f;

    static const HSVSettings Default; ///< changes nothing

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
    /// All zero when the table has no entry.
    HSVSettings GetHSVSettingForButton(HSVButtonType type) const;
    HSVSettings GetHSVSettingForTower(HSVTowerType type) const;

    FIELDS(FIELD(_buttonData), FIELD(_towerData), FIELD(_consumableCardData))

private:
    Engine::List<HSVButtonData> _buttonData;
    Engine::List<HSVTowerData> _towerData;
    HSVSettings _consumableCardData;
};

/// What flies to a counter when the player earns something.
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
    /// As a new one when the table has no entry.
    FlowTypeData DataFor(FlowType type) const;

    Engine::List<FlowTypeData> _flowData;
};

} // namespace Client
