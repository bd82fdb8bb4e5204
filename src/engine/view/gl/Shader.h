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

/// One program of a shader. `Use` comes before setting anything.
class ShaderPass final {
public:
    /// Builds a program. The answer is null, with one line in the log, when the text is none.
    static std::unique_ptr<ShaderPass> Build(std::string_view name, ShaderUse use, ShaderParts parts,
                                             const std::string& text);

    void Use() const;

    /// Gives the program all values that its text asks for: the material's, or else the global ones, or else the text's
    /// own.
    void SetMaterial(const Material& material, const Texture* mainTexture = nullptr) const;

    // Sets one of the engine's own values. Names that the text leaves out do no harm.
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

    /// A uniform whose value comes from a material.
    struct Value {
        std::string Property;
        Kind What;
        int Place;
        int Components = 1;
        int Slot = 0; ///< The slot of a texture.
        Vector4 Default{}; ///< The value that the text itself sets.
    };

    void Describe();
    int PlaceOf(std::string_view name) const;

    GlProgram _program;
    std::vector<Value> _values;
    std::map<std::string, int, std::less<>> _places; ///< The places of the engine's own values.
};

/// The programs of a shader, one for each pass, and how they are drawn.
struct Shader {
    std::vector<std::unique_ptr<ShaderPass>> Passes;
    Engine::Blend Blend = Engine::Blend::None;
};

/// The shaders by name: the engine's own, and those of the content ("shaders/NAME").
class ShaderLibrary final {
public:
    /// Gives the text of a shader, which is empty when there is none.
    static std::string TextOf(std::string_view name);

    /// Gives a shader. The plain one takes the place of an unknown name, or of a text that is no program.
    const Shader& Find(std::string_view name, ShaderUse use, std::string_view plain, ShaderParts parts = {});

private:
    static Shader Build(std::string_view name, ShaderUse use, ShaderParts parts, std::string_view text);

    std::map<std::tuple<ShaderUse, ShaderParts, std::string>, std::shared_ptr<const Shader>> _shaders;
};

/// Gives the material's value of this name, or else the global one. It is null when nobody has set it.
const MaterialProperty* FindValue(const Material& material, std::string_view name);
/// Answers whether there is such a value, and it is a texture or a number other than 0.
bool HasValue(const Material& material, std::string_view name);

/// The engine keeps this slot for shadows. All textures of a material come after it.
constexpr int SHADOW_SLOT = 0;
/// Programs find the values of a camera's turn in this block.
constexpr int FRAME_BLOCK = 0;

} // namespace Engine
