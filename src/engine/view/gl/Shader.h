#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/picture/Material.h"
#include "engine/view/gl/GlObject.h"
#include "engine/view/gl/ShaderTexts.h"

namespace Engine {

enum class Blend { None, Alpha, Add };

/// One program of a shader. `Use` it before setting anything.
class ShaderPass final {
public:
    /// None, with one line in the log, when the text is no program.
    static std::unique_ptr<ShaderPass> Build(std::string_view name, ShaderUse use, ShaderParts parts,
                                             const std::string& text);

    void Use() const;

    /// Gives it all values that its text asks for: the material's, else the global ones, else its own.
    void SetMaterial(const Material& material, const Texture* mainTexture = nullptr) const;

    // The engine's own values; names that the text leaves out do no harm.
    void Set(std::string_view name, int value) const;
    void Set(std::string_view name, Vector4 value) const;
    void Set(std::string_view name, const Matrix& value) const { SetAll(name, &value, 1); }
    void SetAll(std::string_view name, const Matrix* values, int count) const;
    void SetAll(std::string_view name, const Vector4* values, int count) const;
    void SetAll(std::string_view name, const std::vector<Vector4>& values) const
    {
        SetAll(name, values.data(), static_cast<int>(values.size()));
    }

private:
    enum class Kind { Number, Integer, Matrix, Texture, TextureScale, TextureSize };

    /// A uniform whose value is a material's.
    struct Value {
        std::string Property;
        Kind What;
        int Place;
        int Components = 1;
        int Slot = 0; ///< of a texture
        Vector4 Default{}; ///< as the text sets it
    };

    void Describe();
    int PlaceOf(std::string_view name) const;

    GlProgram _program;
    std::vector<Value> _values;
    std::map<std::string, int, std::less<>> _places; ///< of the engine's own values
};

/// A program for each pass, and how they are drawn.
struct Shader {
    std::vector<std::unique_ptr<ShaderPass>> Passes;
    Engine::Blend Blend = Engine::Blend::None;
};

/// Shaders by name: the engine's own, and those of the content ("shaders/NAME").
class ShaderLibrary final {
public:
    /// The text of a shader; empty when there is none.
    static std::string TextOf(std::string_view name);

    /// For an unknown name, or a text that is no program, the plain one in its place.
    const Shader& Find(std::string_view name, ShaderUse use, std::string_view plain, ShaderParts parts = {});

private:
    static Shader Build(std::string_view name, ShaderUse use, ShaderParts parts, std::string_view text);

    std::map<std::tuple<ShaderUse, ShaderParts, std::string>, std::shared_ptr<const Shader>> _shaders;
};

/// The material's value of this name, else that of all. Null when nobody has set it.
const MaterialProperty* FindValue(const Material& material, std::string_view name);
/// Whether there is one, and it is a texture or a number other than 0.
bool HasValue(const Material& material, std::string_view name);

/// What all textures of a material come after: the one slot that the engine keeps for shadows.
constexpr int SHADOW_SLOT = 0;
/// Where programs find the values of a camera's turn.
constexpr int FRAME_BLOCK = 0;

} // namespace Engine
