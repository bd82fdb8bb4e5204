#pragma once

#include <string_view>

namespace Engine {

/// What a shader is drawn with. It decides which inputs and functions its text may use; see ShaderTexts.cpp.
enum class ShaderUse {
    Mesh, ///< renderers in the scene
    Picture, ///< one picture made from another
    Ui, ///< graphics of the user interface
};

/// The values that all programs share during a camera's turn: see `FrameValues` in ScenePainter.h.
std::string_view FrameText();
/// The part of a program that places corners.
std::string_view VertexText(ShaderUse use);
/// What stands before the text of every shader for this use.
std::string_view FragmentHeader(ShaderUse use);
/// The text of a shader that the engine brings along; empty when it has none of this name.
std::string_view BuiltInShader(std::string_view name);

} // namespace Engine
