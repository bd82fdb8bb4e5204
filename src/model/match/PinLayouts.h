#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// The places where the pins of a rack stand.
struct PinLayout {
    Text Id;
    Text Name; ///< The name as players see it.
    Text Pattern; ///< The codes of the places, such as `Constants::PIN_LAYOUT_DEFAULT_PATTERN`.
    bool Deleted = false; ///< The layout is only kept for matches that were played on it.

    MEMBERS(MEMBER(Id), MEMBER(Name), MEMBER(Pattern), MEMBER(Deleted))
};

struct PinLayoutConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "PinLayoutConfig";
    List<std::shared_ptr<PinLayout>> Layouts = EMPTY;
    Set<Text> DeletedLayouts = EMPTY; ///< The ids of deleted layouts, filled in by `BuildDeletedLayoutsSet`.

    /// The answer is null for an unknown layout.
    std::shared_ptr<PinLayout> GetLayout(const Text& id) const { return FindBy(Layouts, &PinLayout::Id, id); }
    void BuildDeletedLayoutsSet();

    MEMBERS(MEMBER(Layouts), MEMBERS_OF(BaseConfig))
};

/// The kinds of pins that stand in towers.
enum class PinType : int32_t { StandartPin, SmallPin, BigPin, StandartFlashPin, SmallFlashPin, BigFlashPin };

struct PinDescription {
    Configs::PinType PinType{};
    float Size = 0.0f;
    float Weight = 0.0f;
    float FlashingDuration = 0.0f;

    MEMBERS(MEMBER(PinType), MEMBER(Size), MEMBER(Weight), MEMBER(FlashingDuration))
};

struct PinTypeConfig {
    List<PinDescription> Frames = EMPTY;

    MEMBERS(MEMBER(Frames))
};

/// The places where the pins of one type stand.
struct PinTypeLayout {
    Configs::PinType PinType{};
    Text Positions; ///< The places, written like the pattern of a pin layout.

    MEMBERS(MEMBER(PinType), MEMBER(Positions))
};

} // namespace Shared::Messages::Configs
