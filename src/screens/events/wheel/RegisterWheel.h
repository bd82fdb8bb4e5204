#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The wheel of fortune and the calendar, for data files.
void RegisterWheelAndCalendar(Engine::BehaviourRegistry& classes);
