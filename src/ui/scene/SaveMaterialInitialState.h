#pragma once

namespace Engine {
class Material;
}

namespace UISystem::SaveMaterialInitialState {

/// Balls and boxes tell of their materials when they are made. Nothing has to know how they looked at first.
inline void SaveMaterial(const Engine::Material& /*material*/) { }

} // namespace UISystem::SaveMaterialInitialState
