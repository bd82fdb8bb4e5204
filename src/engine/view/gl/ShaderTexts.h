#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// The kind of thing that a shader draws. It decides which inputs and functions its text may use; see ShaderTexts.cpp.
enum class ShaderUse {
    Mesh, ///< The shader draws renderers in the scene.
    Picture, ///< The shader makes one picture from another.
    Ui, ///< The shader draws graphics of the user interface.
};

/// The parts of a shader that only some of the things drawn need. Others have a program without them: where there is no
/// graphics card, and on old ones, each pixel costs all that its program holds.
enum class ShaderPart {
    Letters,
    Drawn, ///< The graphic shows a picture that cameras drew.
    Box,
    Masked,
    Look,
    Outlined,
    Dashed,
    Shaded, ///< Letters or boxes have shadows of their own.
    Shadowed, ///< Things that stand in the sun throw shadows on the surface.
    Wound, ///< The thing is a ball, with pictures of its own and of the parts that glow.
    Mirroring,
    Rim, ///< Only the thin rims around a body are drawn, which soften its outline.
    Count
};

/// A choice of these parts.
class ShaderParts final {
public:
    ShaderParts& Add(ShaderPart part, bool isNeeded = true)
    {
        _bits |= uint32_t{isNeeded} << static_cast<int>(part);
        return *this;
    }
    bool Has(ShaderPart part) const { return (_bits >> static_cast<int>(part) & 1) != 0; }
    /// Sets the number of lamps that reach a mesh, or of colours that a box may have. A loop of a known length costs
    /// less.
    ShaderParts& SetCount(size_t count)
    {
        _count = static_cast<uint32_t>(count);
        return *this;
    }
    uint32_t Count() const { return _count; }
    auto operator<=>(const ShaderParts&) const = default;

private:
    uint32_t _bits = 0;
    uint32_t _count = 0;
};

/// Gives the lines that tell a shader's text of these parts.
std::string TextOf(ShaderParts parts);

constexpr size_t MAX_LAMPS = 8; ///< The most lamps that light one thing.
constexpr size_t MAX_CLIPS = 4; ///< The most rectangles, one around the other, that cut a graphic off.
/// Gives the lines that tell shaders these numbers, and others that they share with the code.
const std::string& NumbersText();

/// The number of layers of the rim around a body, each wider than the one before it.
constexpr int RIM_LAYERS = 2;

/// Gives the text of the values that all programs share during a camera's turn, which FrameValues.h lists too.
std::string_view FrameText();
/// Gives the part of a program that places corners.
std::string_view VertexText(ShaderUse use);
/// Gives the text that stands before every shader for this use.
std::string_view FragmentHeader(ShaderUse use);
/// Gives the text of a shader that the engine brings along. It is empty when there is none of this name.
std::string_view BuiltInShader(std::string_view name);

} // namespace Engine
