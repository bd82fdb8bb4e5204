#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/motion/Tween.h"

namespace Engine {

class CanvasGroup;
class Graphic;
class Image;
class Label;
class Material;
class Rectangle;

// These are the common changes of things on the screen.

std::shared_ptr<ValueTween<float>> FadeTo(Graphic& graphic, float alpha, float seconds);
std::shared_ptr<ValueTween<float>> FadeTo(CanvasGroup& group, float alpha, float seconds);
/// Fades everything that is made of a material. One without a main colour counts as white.
std::shared_ptr<ValueTween<float>> FadeTo(const std::shared_ptr<Material>& material, float alpha, float seconds);
std::shared_ptr<ValueTween<float>> FillTo(Image& image, float amount, float seconds);

/// Types a text out, letter by letter. Tags are never seen.
std::shared_ptr<ValueTween<float>> TypeText(Label& label, std::string_view text, float seconds);

} // namespace Engine
