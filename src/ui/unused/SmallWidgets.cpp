/*
 * Holds small independent widget behaviours: two tint calculations, a late layout pass, an avatar
 * swap, a sprite sequence, a drifting pattern and a vibration switch. The sprite sequence and the
 * pattern run from the state scheduler and are unscheduled when they are disabled.
 */
#include "ui/unused/SmallWidgets.h"

#include "core/data/LocalConfigHolder.h"
#include "engine/base/Clock.h"
#include "engine/picture/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "foundation/Director.h"
#include "foundation/Vibration.h"
#include "ui/widgets/HSVHelper.h"

using Engine::Material;
using Engine::Rectangle;
using Engine::Vector3;

namespace UISystem {

void HSVApplier::ApplyButtonHSVToGreenButton()
{
    constexpr Engine::Color BASE_GREEN = Engine::Color::FromBytes(100, 216, 51);
    auto* effect = Owner()->FindBehaviour<Engine::HsvEffect>();
    if (!effect)
        return;
    // The tint is a shift from this base colour, so both have to be set together.
    effect->TargetColor = BASE_GREEN;
    HSVHelper::ApplyHSV(*effect,
                        Client::LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForButton(ButtonType));
    effect->SetEnabled(true);
}

void HSVApplier::ApplyTargetColor()
{
    auto* effect = Owner()->FindBehaviour<Engine::HsvEffect>();
    if (!effect)
        return;
    // Hues form a circle, and the shorter way leads from one to the other.
    const auto wrapped = [](float shift) { return shift < -0.5f ? shift + 1.0f : shift > 0.5f ? shift - 1.0f : shift; };
    // From a hue of 0.95 to one of 0.05 the plain difference is -0.9, which wraps to 0.1.
    const Vector3 target = _targetColor.Hsv();
    effect->Hue = wrapped(target.x - effect->TargetColor.Hsv().x);
    // Saturation and value are measured from the middle, not from the effect's own colour: 0.8
    // gives 0.3.
    effect->Saturation = wrapped(target.y - 0.5f);
    effect->Value = wrapped(target.z - 0.5f);
    effect->SetEnabled(true);
}

void DelayedLayoutRebuild::OnEnabled()
{
    if (Rectangle::Find(*Owner()))
        StartRoutine([this]() -> Engine::Routine {
            co_await Engine::EndOfFrame{};
            Engine::Layout::Mark(*Owner());
        });
}

void AvatarFitter::Fit()
{
    // The earlier copy goes even if one of the objects is not set, so the call can also just empty
    // the frame.
    if (_instaledGO)
        _instaledGO->DestroyNow();
    if (!AvatarGO || !NewAvatarGO)
        return;
    _instaledGO = Engine::Instantiate(*NewAvatarGO, AvatarGO.Get());
    if (Rectangle* rectangle = Rectangle::Find(*NewAvatarGO))
        rectangle->SetAnchoredPosition({});
}

void UIImageAnimation::OnCreated()
{
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &UIImageAnimation::UpdateImage}, TimeBetweenImages);
}

void UIImageAnimation::OnDisabled()
{
    Director::Instance().StateScheduler().Unschedule({*this, &UIImageAnimation::UpdateImage});
}

void UIImageAnimation::UpdateImage()
{
    // Without a loop the index stays at the end of the list, and later calls stop here. An empty
    // list stops here from the start.
    if (_index >= sprites.size())
        return;
    if (auto* image = Owner()->FindBehaviour<Engine::Image>())
        image->SetSprite(sprites[_index]);
    if (++_index < sprites.size())
        return;
    if (loop)
        _index = 0;
    // This also applies with a loop, so the object goes after the first round.
    if (destroyOnEnd)
        Owner()->Destroy();
}

void PatternBackScroll::OnEnabled()
{
    _offset = 0.0f;
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &PatternBackScroll::UpdatePatternParalax}, 0.0f);
}

void PatternBackScroll::OnDisabled()
{
    Director::Instance().StateScheduler().Unschedule({*this, &PatternBackScroll::UpdatePatternParalax});
}

void PatternBackScroll::UpdatePatternParalax()
{
    if (_matPrint)
        _matPrint->SetTextureOffset(Material::MAIN_TEXTURE, {_offset, _offset});
    // The same offset on both axes makes the pattern drift diagonally. Adding a whole picture
    // keeps the number small without a visible jump in a repeating texture: -1.03 becomes -0.03.
    _offset -= Speed * Engine::Clock::DeltaTime();
    if (_offset < -1.0f)
        _offset += 1.0f;
}

void VibrationButton::OnEnabled()
{
    // OnDisabled clears this subscription, so switching the object on again does not make one
    // click count twice.
    _subscriptions.Add(Owner()->GetOrAddBehaviour<Engine::Button>().Clicked, {*this, &VibrationButton::HandleClick});
}

void VibrationButton::Setup(bool enable, bool enableEffect)
{
    if (CrossLine)
        CrossLine->SetActive(!enable);
    // A caller that only shows the stored setting can pass false for the effect and stay silent.
    if (enable && enableEffect)
        Vibration::Vibrate(/*hard=*/true);
}

} // namespace UISystem
