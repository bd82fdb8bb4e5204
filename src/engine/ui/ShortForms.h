#pragma once

namespace Engine {

class BehaviourRegistry;

/// Adds the short forms of rectangles, boxes, labels and signs, which ObjectFile.h describes.
void AddShortForms(BehaviourRegistry& classes);

} // namespace Engine
