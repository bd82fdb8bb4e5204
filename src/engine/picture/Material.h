#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Matrix.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// One value of a material, under the name by which its shader knows it.
struct MaterialProperty {
    std::string Name;
    Vector4 Value; ///< A single number stands in x, and a colour in all four.
    std::shared_ptr<Engine::Texture> Texture;
    Vector2 Scale{1.0f, 1.0f}; ///< The scale of the texture.
    Vector2 Offset; ///< The offset of the texture, in shares of its size.
    Engine::Matrix Matrix;

    FIELDS(FIELD(Name), FIELD(Value), FIELD(Texture), FIELD(Scale), FIELD(Offset))
};

/// The look of a surface: a shader and its values. A material can be shared, and everybody who holds it sees its
/// changes.
class Material final : public Asset {
public:
    static constexpr std::string_view MAIN_TEXTURE = "_MainTex";
    static constexpr std::string_view MAIN_COLOR = "_Color";

    Material() = default;
    explicit Material(std::string_view shader)
        : Shader(shader)
    {
    }
    /// Gives the values that every shader may read beside its own material's.
    static Material& Global();

    std::string Shader; ///< The name of the shader, such as "Custom/Lane". An unknown one draws plainly.

    /// Gives a copy for one user alone, whose name ends in " (Instance)".
    std::shared_ptr<Material> Instance() const;

    /// Gives a property, or null when nobody has set it.
    const MaterialProperty* Find(std::string_view name) const;
    bool Has(std::string_view name) const { return Find(name) != nullptr; }

    // Gives a colour. Properties that were never set read as zero or none.
    Engine::Color Color(std::string_view name = MAIN_COLOR) const;
    Vector4 Vector(std::string_view name) const;
    std::shared_ptr<Engine::Texture> Texture(std::string_view name = MAIN_TEXTURE) const;
    Vector2 TextureOffset(std::string_view name = MAIN_TEXTURE) const;

    void SetFloat(std::string_view name, float value) { SetVector(name, {value, 0.0f, 0.0f, 0.0f}); }
    void SetColor(std::string_view name, Engine::Color color) { SetVector(name, {color.r, color.g, color.b, color.a}); }
    void SetVector(std::string_view name, Vector4 value) { Change(name).Value = value; }
    void SetMatrix(std::string_view name, const Matrix& value) { Change(name).Matrix = value; }
    void SetTexture(std::string_view name, std::shared_ptr<Engine::Texture> texture);
    void SetTextureScale(std::string_view name, Vector2 scale) { Change(name).Scale = scale; }
    void SetTextureOffset(std::string_view name, Vector2 offset) { Change(name).Offset = offset; }

    /// Gives a number that is another one whenever a value was set.
    uint32_t Version() const { return _version; }

    FIELDS(FIELD(Shader), FIELD(_properties))

private:
    MaterialProperty& Change(std::string_view name);

    std::vector<MaterialProperty> _properties;
    uint32_t _version = 0;
};

} // namespace Engine
