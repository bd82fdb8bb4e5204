/*
 * Builds tweens that move one number of a graphic, canvas group, material, image or label. Each
 * function hands ChangeTo a way to read the number, a way to write it, the end value and the
 * seconds. TypeText also changes its label at once, before the tween runs.
 */
#include "engine/ui/UiTweens.h"

#include "engine/picture/Material.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Engine {

std::shared_ptr<ValueTween<float>> FadeTo(Graphic& graphic, float alpha, float seconds)
{
    return ChangeTo<float>({graphic, &Graphic::Alpha}, {graphic, &Graphic::SetAlpha}, alpha, seconds);
}

std::shared_ptr<ValueTween<float>> FadeTo(CanvasGroup& group, float alpha, float seconds)
{
    return ChangeTo<float>({group, &CanvasGroup::Alpha}, {group, &CanvasGroup::SetAlpha}, alpha, seconds);
}

std::shared_ptr<ValueTween<float>> FadeTo(const std::shared_ptr<Material>& material, float alpha, float seconds)
{
    const auto color = [material] { return material->Has(Material::MAIN_COLOR) ? material->Color() : Color::WHITE; };
    // The colour is read anew at each step, so that changes made meanwhile to its red, green and
    // blue are kept.
    const auto fade = [material, color](float value) {
        material->SetColor(Material::MAIN_COLOR, color().WithAlpha(value));
    };
    return ChangeTo<float>([color] { return color().a; }, fade, alpha, seconds);
}

std::shared_ptr<ValueTween<float>> FillTo(Image& image, float amount, float seconds)
{
    return ChangeTo<float>({image, &Image::FillAmount}, {image, &Image::SetFillAmount}, amount, seconds);
}

std::shared_ptr<ValueTween<float>> TypeText(Label& label, std::string_view text, float seconds)
{
    // The text must be set first, as LetterCount gives the tween's end value below.
    label.SetText(text);
    label.SetShownLetters(0);
    // The cast drops fractions: with 10 letters in 2 seconds, the count is 3.5 after 0.7 seconds,
    // and 3 letters are shown.
    const auto show = [&label](float count) { label.SetShownLetters(static_cast<int>(count)); };
    auto tween = ChangeTo<float>([] { return 0.0f; }, show, static_cast<float>(label.LetterCount()), seconds);
    tween->SetOwner(label);
    tween->SetEase(Ease::Linear);
    return tween;
}

} // namespace Engine
