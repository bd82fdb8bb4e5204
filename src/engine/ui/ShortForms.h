#pragma once

namespace Engine {

class BehaviourRegistry;

/// Those of rectangles, boxes, labels and signs: see ObjectFile.h.
void AddShortForms(BehaviourRegistry& classes);

} // namespace Engine
