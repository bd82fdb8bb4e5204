/*
 * Finds towers by id and checks their frames for pins that share a place. The check collects the
 * repeats of all towers into one message instead of stopping at the first.
 */
#include "model/fame/Towers.h"

#include "engine/base/Format.h"
#include "engine/base/Split.h"
#include "model/WholeNumber.h"

namespace Shared::Messages::Configs {

std::shared_ptr<PVELevel> PVELevelConfig::GetPveLevel(const Text& pveLevelId) const
{
    return FindBy(PVELevels, &PVELevel::PVELevelId, pveLevelId);
}

static void ReportRepeatedPins(const PVEFrame& frame, std::string& errorMessage)
{
    // One set serves all layouts of the frame, so "1,2" in one layout and "2,3" in another report
    // pin 2.
    Set<int32_t> pins;
    for (const auto& layout : frame.PinLayout) {
        if (!layout)
            continue;
        for (const std::string_view code : Engine::Split(layout->Positions, ',')) {
            if (code.empty())
                continue;
            const int32_t pin = ToWholeNumber(code);
            if (!pins.Add(pin))
                errorMessage += Engine::Format(
                    "Pin {0} is not unique in PveFramePins position. Remove from all except one. {1}", pin, "\n");
        }
    }
}

bool PVELevelConfig::IsValid(IConfigProvider&, std::string& errorMessage)
{
    // The verdict is read from the message, so text left in it by the caller would make a valid
    // config fail.
    errorMessage.clear();
    for (const auto& level : PVELevels) {
        if (!level)
            continue;
        for (const auto& frame : level->Frames)
            if (frame)
                ReportRepeatedPins(*frame, errorMessage);
    }
    return errorMessage.empty();
}

} // namespace Shared::Messages::Configs
