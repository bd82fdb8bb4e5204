#pragma once

#include <cstdint>

/// The short lessons in the arsenal. The phone remembers how far the player has come in each.
namespace Tutorial::ContextLessons {

inline constexpr int ALL[] = {1, 2};

int32_t StageOf(int lesson);
void SetStage(int lesson, int32_t stage);
void End(int lesson);
/// Answers whether all of them are over.
bool AreOver();

} // namespace Tutorial::ContextLessons
