#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "model/Members.h"
#include "model/match/ThrowResult.h"

/// The rules about standing pins that phone and server share. Pins are named by their places in the pin layout; places
/// that the layout does not have are passed over.
namespace Shared::Messages::MatchModuleHelper {

/// Gives the pins of a fresh rack.
List<int32_t> FullRack();

/// Answers whether a pin stands, from its position in metres and its Euler angles in degrees.
bool IsPinUp(std::span<const float> position, std::span<const float> rotation);
/// Answers whether a pin has fallen for good, from the height of its up direction. A pin that only sways may stand
/// again.
constexpr bool HasPinFallen(float up) { return up < 0.5f; }
/// Answers whether a moving pin may still fall, or tip another one, from the height of its up direction, its speed in
/// m/s and its spin in radians a second. A fallen pin that only creeps does neither.
bool IsPinInPlay(float up, float speed, float spin);

/// Gives the two-digit codes of a layout's pins. An empty text means the standard rack. Throws `std::invalid_argument`
/// when a piece is no number.
std::vector<int32_t> ParcePinLayout(std::string_view pinLayout);
bool IsPinLayout(std::string_view pinLayout);
/// Gives the codes for callers who have to go on: a layout that cannot be read counts as the standard rack.
std::vector<int32_t> CodesOf(std::string_view pinLayout);

/// Answers whether the standing pins fall apart into groups that do not touch.
bool IsSplit(const List<int32_t>& pinPositions, std::string_view pinLayout);

ThrowResult GetResultForFirstThrowInFrame(const List<int32_t>& endPinPositions, std::string_view pinLayout);
ThrowResult GetResultForSecondThrowInFrame(const List<int32_t>& startPinPositions, const List<int32_t>& endPinPositions,
                                           ThrowResult previousResult);

/// Gives the traditional name of the standing pins, such as "Snake Eyes". It is empty for a known split without a name,
/// and there is none for anything else.
std::optional<std::string_view> GetSplitName(const List<int32_t>& pinPositions);

} // namespace Shared::Messages::MatchModuleHelper
