/*
 * Plays the match's effects for chance, ball speed and throw results, and tells listeners when one
 * is over. Both holders go through EffectHolder::Play(), which leads by way of the effect's
 * callback and a scheduled delay to ReportEnd(), where OnFXEnded is raised. Chance effects come in
 * through a subscription, wait in _awaited and start from OnUpdate(). The speed streaks stand
 * apart from this path: they have their own start and stop and raise no event.
 */
#include "screens/match/hud/EffectHolders.h"

#include <algorithm>
#include <utility>

#include "engine/motion/ParticleSystem.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Screen.h"
#include "foundation/BindType.h"
#include "foundation/Director.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/scene/CustomImageEffects.h"
#include "ui/windows/EffectView.h"

using Client::ExtraEffectType;
using Engine::Color;
using Shared::Messages::ThrowResult;

namespace UISystem {

namespace {

constexpr float STREAK_ALPHA = 0.35f;
constexpr float STREAK_FADE = 0.25f;
constexpr float UNITS_OF_EMITTER = 200.0f; ///< The pixels of the screen in a unit of the streaks' frame.

} // namespace

// Without an effect the same path is taken at once, so OnFXEnded still comes after _endDelay and
// whoever waits for it can go on.
void EffectHolder::Play(EffectView* effect)
{
    _isAnimated = true;
    if (effect)
        effect->PlayOnceEffect({*this, &EffectHolder::OnEffectEnded});
    else
        OnEffectEnded();
}

void EffectHolder::OnEffectEnded()
{
    Director::Instance().StateScheduler().Schedule({*this, &EffectHolder::ReportEnd}, _endDelay);
}

void EffectHolder::ReportEnd()
{
    // The flag falls before the event. A handler that starts the next effect from here would
    // otherwise have its own flag cleared again.
    _isAnimated = false;
    OnFXEnded.Raise();
}

// Drops an end that still waits for its delay. OnFXEnded is not raised for it, and the flag stays
// set until OnEnabled() resets it.
void EffectHolder::OnDisabled() { Director::Instance().StateScheduler().Unschedule({*this, &EffectHolder::ReportEnd}); }

// --- Chance and speed

void ExtraEffectFXHolder::SetExtraEffectHelper(Gameplay::ExtraEffectHelper& extraEffectHelper)
{
    // The former helper is let go first, so that only the latest one can set _awaited.
    _subscriptions.Clear();
    Bind(_subscriptions, extraEffectHelper.EffectType(), {*this, &ExtraEffectFXHolder::OnEffect});
}

void ExtraEffectFXHolder::SetupCamera(Gameplay::CustomImageEffects* imageEffects)
{
    _customImageEffect = imageEffects;
    if (imageEffects)
        imageEffects->ApplyCurrentQualitySettings();
}

void ExtraEffectFXHolder::ClearEffects()
{
    if (_customImageEffect)
        _customImageEffect->Clear();
}

void ExtraEffectFXHolder::OnUpdate()
{
    if (_awaited == ExtraEffectType::None || (_banner && _banner->IsActive()))
        return;
    // Taking the type out lets it play just once. In the opponent's turn it is dropped here and
    // not kept for later.
    const ExtraEffectType type = std::exchange(_awaited, ExtraEffectType::None);
    if (IsPlayerTurn)
        PlayExtraEffectFX(type);
}

void ExtraEffectFXHolder::PlayExtraEffectFX(ExtraEffectType type)
{
    const struct {
        ExtraEffectType Type;
        EffectView* Effect;
        Color FullscreenColor;
    } effects[] = {{ExtraEffectType::Critical, _fxCritical.Get(), _criticalFullscreenColor},
                   {ExtraEffectType::Focus, _fxFocus.Get(), _focusFullscreenColor},
                   {ExtraEffectType::Luck, _fxLuck.Get(), _luckFullscreenColor}};
    for (const auto& effect : effects) {
        if (effect.Type != type)
            continue;
        Play(effect.Effect);
        _fxFullscreen->Owner()->SetActive(true);
        _imgFulscreen->Owner()->SetActive(true);
        _imgFulscreen->SetColor(effect.FullscreenColor);
        return;
    }
    // For a type that is not in the table no word appears, the full-screen effect of an earlier
    // one is hidden, and the end is still reported.
    Play(nullptr);
    StopFullScreenFX();
}

void ExtraEffectFXHolder::StopFullScreenFX()
{
    _fxFullscreen->Owner()->SetActive(false);
    _imgFulscreen->Owner()->SetActive(false);
}

void ExtraEffectFXHolder::PlaySpeedFX(float power)
{
    _fxSpeed->Owner()->SetActive(true);
    const Engine::Vector2 screen = Engine::Screen::Size();
    // With the default range and a screen of 1920 by 1080, full power gives a share of 0.5, so 540
    // pixels stay clear and the scale is 6.9 by 2.7. At no power 108 pixels stay clear and it is
    // 9.06 by 4.86. The clamp holds for the streaks alone, as the blur below gets the power as it
    // came.
    const float share = _speedRange.x + std::clamp(power, 0.0f, 1.0f) * (_speedRange.y - _speedRange.x);
    const float clear = std::min(screen.x, screen.y) * share;
    _fxSpeed->StartColor = Color::WHITE.WithAlpha(STREAK_ALPHA);
    _fxSpeed->Shape.Scale = {(screen.x - clear) / UNITS_OF_EMITTER, (screen.y - clear) / UNITS_OF_EMITTER, 0.0f};
    if (_customImageEffect)
        _customImageEffect->ChangeBlurPower(power, IsPlayerTurn);
}

void ExtraEffectFXHolder::StopSpeedFX()
{
    // This stands before the early return, so that the blur ends even if the streaks are already
    // hidden.
    if (_customImageEffect)
        _customImageEffect->ChangeBlurPower(0.0f, IsPlayerTurn);
    if (!_fxSpeed->Owner()->IsActive())
        return;
    // Both callbacks check their own reference, in case the particle system is gone when they run.
    const auto write = [streaks = _fxSpeed](float alpha) {
        if (streaks)
            streaks->StartColor.a = alpha;
    };
    Engine::ChangeTo<float>([] { return STREAK_ALPHA; }, write, 0.0f, STREAK_FADE)
        ->SetEase(Engine::Ease::OutCubic)
        .SetOwner(*_fxSpeed)
        .OnCompleted([streaks = _fxSpeed] {
            if (streaks)
                streaks->Owner()->SetActive(false);
        });
}

// --- Results

void GameResultFXHolder::OnEnabled()
{
    EffectHolder::OnEnabled();
    IsTurnTimeEnded = false;
}

void GameResultFXHolder::ChangePinFxTexture(const std::shared_ptr<Engine::Texture>& texture)
{
    if (_pinfxMaterial)
        _pinfxMaterial->SetTexture(Engine::Material::MAIN_TEXTURE, texture);
}

void GameResultFXHolder::PlayThrowResultFX(ThrowResult result) { Play(EffectFor(result)); }

EffectView* GameResultFXHolder::EffectFor(ThrowResult result) const
{
    switch (result) {
    case ThrowResult::Strike:
        return _fxStrike.Get();
    case ThrowResult::Spare:
    case ThrowResult::SpareAfterSplit:
        return _fxSpare.Get();
    case ThrowResult::Split:
        return _fxSplit.Get();
    case ThrowResult::Open:
        return _fxOpen.Get();
    case ThrowResult::OpenMiss:
    case ThrowResult::Miss:
        return IsTurnTimeEnded ? _fxTimeOut.Get() : _fxMiss.Get();
    case ThrowResult::AnyPin:
        return _fxNice.Get();
    default:
        // Play() takes the null as an effect without length, so just the delay passes before
        // OnFXEnded.
        return nullptr;
    }
}

} // namespace UISystem
