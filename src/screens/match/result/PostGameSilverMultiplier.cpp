/*
 * Swings an arrow over a strip of factors and turns the place where it stops into a segment
 * number. A click on the button pauses the swing and makes the arrow grow; only when that tween
 * completes is the segment raised, first by the holder and then by the offer that owns the button.
 */
#include "screens/match/result/PostGameSilverMultiplier.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "core/data/ConfigLocator.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Label.h"
#include "model/ads/AdConfigs.h"
#include "ui/widgets/UIButton.h"

using Client::ConfigLocator;
using Shared::Messages::Configs::AdWinMultiplyersConfig;

namespace UISystem {

namespace {

// The swing's target and the reckoning in OnStopped both rest on this value, so it must match the
// strip in the scene.
constexpr float HALF_WIDTH = 260.0f; ///< Half the width of the strip.

/// Writes a factor with at most two decimals, and without zeros at the end.
std::string FactorText(float factor)
{
    char text[32];
    std::snprintf(text, sizeof text, "x%.2f", static_cast<double>(factor));
    std::string result = text;
    // 1.50 becomes "x1.5". 2.00 becomes "x2." and loses its point below. 10.00 keeps the zero of
    // "x10", since the search ends at the point.
    result.erase(result.find_last_not_of('0') + 1);
    if (result.back() == '.')
        result.pop_back();
    return result;
}

} // namespace

void PostGameMultiplierHolder::Setup()
{
    const auto config = ConfigLocator::BorrowTypedConfig<AdWinMultiplyersConfig>();
    if (!config)
        return;
    // If the counts differ, no label is changed.
    if (config->AllowedMultiplyers.size() == _multipliers.size())
        for (size_t i = 0; i < _multipliers.size(); ++i)
            _multipliers[i]->SetText(FactorText(config->AllowedMultiplyers[i]->Miltiplyer));
    else
        Logger::Global().LogWarning("Multiplier count DIDNT EQUAL to multipliers in config!!");
}

void PostGameMultiplierHolder::Play()
{
    constexpr float SECONDS = 0.6f;
    // The tween is made once and restarted each time the offer is enabled again.
    if (_arrowMoveTweener)
        return _arrowMoveTweener->Restart();
    _arrowMoveTweener = Engine::LocalMoveXTo(*_objArrow, HALF_WIDTH, SECONDS);
    _arrowMoveTweener->SetLoops(-1, Engine::LoopKind::ThereAndBack);
    if (!_moveCurve.Empty())
        _arrowMoveTweener->SetEase(_moveCurve);
}

void PostGameMultiplierHolder::Stop()
{
    constexpr float SECONDS = 0.35f;
    constexpr float SCALE = 1.25f;
    if (_arrowMoveTweener)
        _arrowMoveTweener->Pause();
    if (_arrowScaleTweener)
        return _arrowScaleTweener->Restart();
    _arrowScaleTweener = Engine::ScaleTo(*_objArrow, SCALE, SECONDS);
    // Subscribed only when the tween is made, so a restart does not raise the segment twice.
    _arrowScaleTweener->OnCompleted({*this, &PostGameMultiplierHolder::OnStopped});
    if (!_scaleCurve.Empty())
        _arrowScaleTweener->SetEase(_scaleCurve);
}

void PostGameMultiplierHolder::OnStopped()
{
    // The place from -260 to 260 becomes a share from 0 to 1. The middle gives 0.5 * 5 = 2.5, so
    // segment 3; the right end gives 5, which is clamped to 4, so segment 5.
    const float share = _objArrow->LocalPosition().x / (2.0f * HALF_WIDTH) + 0.5f;
    OnAnimationEnd.Raise(std::clamp(static_cast<int>(std::floor(share * SEGMENT_COUNT)), 0, SEGMENT_COUNT - 1) + 1);
}

void PostGameSilverMultiplier::OnEnabled()
{
    _subscriptions.Add(_btnMultiplySilver->Command().OnClick, [this](UIButton&) { _multiplierHolder->Stop(); });
    _subscriptions.Add(_multiplierHolder->OnAnimationEnd,
                       [this](int segment) { OnMultiplySilverClick.Raise(segment); });
    _multiplierHolder->Setup();
    _multiplierHolder->Play();
}

} // namespace UISystem
