#pragma once

namespace Engine {
class Material;
}

namespace UISystem::SaveMaterialInitialState {

/// Is called when balls and boxes are made. Nothing happens, as nobody has to know how their materials looked at first.
inline void SaveMaterial(const Engine::Material& /*material*/) { }

} // namespace UISystem::SaveMaterialInitialState
