/*
 * Keeps a material's values in an unsorted list that is searched by name from the front. Getters
 * go through Find and leave the list alone, while setters go through Change, which adds a missing
 * entry and raises the version.
 */
#include "engine/picture/Material.h"

#include <algorithm>

namespace Engine {

Material& Material::Global()
{
    static Material global;
    return global;
}

std::shared_ptr<Material> Material::Instance() const
{
    // The copy gets its own list of properties but shares the textures.
    auto copy = std::make_shared<Material>(*this);
    copy->Name += " (Instance)";
    return copy;
}

const MaterialProperty* Material::Find(std::string_view name) const
{
    const auto found = std::ranges::find(_properties, name, &MaterialProperty::Name);
    return found == _properties.end() ? nullptr : &*found;
}

MaterialProperty& Material::Change(std::string_view name)
{
    // This counts even when the caller then writes an equal value.
    ++_version;
    const auto found = std::ranges::find(_properties, name, &MaterialProperty::Name);
    if (found != _properties.end())
        return *found;
    // Growth may move the list, so pointers that Find gave earlier must not be kept across a
    // setter.
    MaterialProperty& added = _properties.emplace_back();
    added.Name = name;
    return added;
}

Color Material::Color(std::string_view name) const
{
    const Vector4 value = Vector(name);
    return {value.x, value.y, value.z, value.w};
}

Vector4 Material::Vector(std::string_view name) const
{
    const MaterialProperty* found = Find(name);
    return found ? found->Value : Vector4();
}

std::shared_ptr<Texture> Material::Texture(std::string_view name) const
{
    const MaterialProperty* found = Find(name);
    return found ? found->Texture : nullptr;
}

Vector2 Material::TextureOffset(std::string_view name) const
{
    const MaterialProperty* found = Find(name);
    return found ? found->Offset : Vector2();
}

void Material::SetTexture(std::string_view name, std::shared_ptr<Engine::Texture> texture)
{
    Change(name).Texture = std::move(texture);
}

} // namespace Engine
