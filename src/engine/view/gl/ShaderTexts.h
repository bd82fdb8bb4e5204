#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// What a shader is drawn with. It decides which inputs and functions its text may use; see ShaderTexts.cpp.
enum class ShaderUse {
    Mesh, ///< renderers in the scene
    Picture, ///< one picture made from another
    Ui, ///< graphics of the user interface
};

/// What only some of the things drawn need. Others have a program without it: where there is no graphics card, and on
/// old ones, each pixel costs all that its program holds.
enum class ShaderPart {
    Letters,
    Drawn, ///< a picture that cameras drew
    Box,
    Masked,
    Look,
    Outlined,
    Dashed,
    Shaded, ///< letters and boxes with shadows of their own
    Shadowed, ///< by what stands in the sun
    Wound, ///< a ball, with pictures of its own and of what glows
    Mirroring,
    Count
};

/// Some of them.
class ShaderParts final {
public:
    ShaderParts& Add(ShaderPart part, bool isNeeded = true)
    {
        _bits |= uint32_t{isNeeded} << static_cast<int>(part);
        return *this;
    }
    bool Has(ShaderPart part) const { return (_bits >> static_cast<int>(part) & 1) != 0; }
    /// Of the lamps that reach a mesh, of the colours that a box may have: a loop of a known length costs less.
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

/// What tells a shader's text of them.
std::string TextOf(ShaderParts parts);

constexpr size_t MAX_LAMPS = 8; ///< that light one scene
constexpr size_t MAX_CLIPS = 4; ///< rectangles around each other that cut a graphic off
/// What tells shaders these numbers, and others that they share with the code.
const std::string& NumbersText();

/// The values that all programs share during a camera's turn: see `FrameValues` in FrameValues.h.
std::string_view FrameText();
/// The part of a program that places corners.
std::string_view VertexText(ShaderUse use);
/// What stands before the text of every shader for this use.
std::string_view FragmentHeader(ShaderUse use);
/// The text of a shader that the engine brings along; empty when it has none of this name.
std::string_view BuiltInShader(std::string_view name);

} // namespace Engine
