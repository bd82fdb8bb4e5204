#pragma once

#include "tools/content_builder/ContentSource.h"

namespace Engine {
class BehaviourRegistry;
}

/// Adds a template for each class of views that has none in the source, made complete by the class's declared fields,
/// and the table by which the game finds the view of a window. So a new window can open the day its class exists.
void AddDefaultViews(ContentSource& source, const Engine::BehaviourRegistry& classes);
