/*
 * Plays a throw's entries one after another on the followers' panel and calls back when the last
 * is through. ShowFP copies and sorts them, ShowNext hands one to a label, the bar and the
 * counter, and the events of these parts come back through OnPartEnded, which asks for the next
 * entry once the three have reported. SetMaxFP has to come before ShowFP, since the bar's steps
 * are shares of that maximum.
 */
#include "screens/match/famepoints/GameplayFamePointModule.h"

#include <algorithm>

#include "foundation/sound/SoundBehaviour.h"

namespace UISystem {

// The list holds addresses, so that the handler is added to the parts' own events and not to
// copies. OnDisabled drops these subscriptions again, so a panel that is switched on twice doesn't
// count a part twice.
void GameplayFamePointModule::OnEnabled()
{
    for (auto* ended : {&_fpBar->OnFillAnimationEnded, &_fpBar->OnFinalAnimationEnded, &_fpCounter->OnFPAnimationEnded,
                        &_fpSource->OnAnimationEnded, &_fpResult->OnAnimationEnded})
        _subscriptions.Add(*ended, {*this, &GameplayFamePointModule::OnPartEnded});
}

void GameplayFamePointModule::Clear()
{
    _fpCounter->Clear();
    _fpBar->Clear();
    _fpSource->Clear();
    _fpResult->Clear();
    _fpResultMap.clear();
    _next = 0;
    _invokeSemaphore = 0;
}

void GameplayFamePointModule::SetMaxFP(int32_t count)
{
    _maxFP = static_cast<float>(count);
    _fpCounter->SetMaxFP(count);
}

void GameplayFamePointModule::ShowFP(const ThrowFamePoints& map)
{
    _fpBar->SwitchHighlight(true);
    _fpCounter->HideHighlight();
    _invokeSemaphore = 0;
    _fpResultMap.assign(map.begin(), map.end());
    // The order of the enum's values becomes the order of the steps, whatever order the map had.
    std::ranges::stable_sort(_fpResultMap, {}, [](const auto& entry) { return entry.first; });
    _next = 0;
    if (Owner()->IsActive())
        ShowNext();
    else
        Finish();
}

void GameplayFamePointModule::ShowNext()
{
    constexpr float SOURCE_ANIMATION_DELAY = 0.08f;
    constexpr float SUCCESS_ANIMATION_DELAY = 0.3f;
    constexpr float FAIL_ANIMATION_DELAY = 0.35f;

    if (_next >= _fpResultMap.size())
        return Finish();
    const auto [type, points] = _fpResultMap[_next++];
    // With a maximum of 200, 30 points make a step of 0.15. While the maximum is still zero, the
    // bar gets a step of zero instead of a division by it.
    const float step = _maxFP > 0.0f ? static_cast<float>(points.FPValue) / _maxFP : 0.0f;
    // The label, the bar and the numbers are counted, and the next step waits for the last of them.
    _invokeSemaphore += 3;
    if (type == FamePointsValuesTypes::ThrowResultSuccess) {
        _fpSound->Play(SoundTypes::FPFinalizeSuccess);
        _fpResult->ShowFamePointResult(type, points.DescriptionText);
        _fpBar->AddFinalFillProgressStep(step, /*shouldApplyFill=*/true, SUCCESS_ANIMATION_DELAY, /*animated=*/true);
        _fpCounter->AddFinalFP(points.FPValue, SUCCESS_ANIMATION_DELAY, /*animated=*/true);
    } else if (type == FamePointsValuesTypes::ThrowResultFail) {
        _fpSound->Play(SoundTypes::FPFinalizeFail);
        _fpResult->ShowFamePointResult(type, points.DescriptionText);
        _fpBar->AddFinalFillProgressStep(step, /*shouldApplyFill=*/false, FAIL_ANIMATION_DELAY, /*animated=*/true);
        _fpCounter->ClearFinalFP(FAIL_ANIMATION_DELAY, /*animated=*/true);
    } else {
        _fpSound->Play(SoundTypes::FPIncrement);
        _fpSource->ShowFamePointSource(type, points.DescriptionText);
        _fpBar->AddFillProgressStep(step, SOURCE_ANIMATION_DELAY, /*animated=*/true);
        _fpCounter->AddFP(points.FPValue, SOURCE_ANIMATION_DELAY, /*animated=*/true);
    }
}

void GameplayFamePointModule::OnPartEnded()
{
    _invokeSemaphore = std::max(_invokeSemaphore - 1, 0);
    if (_invokeSemaphore == 0)
        ShowNext();
}

void GameplayFamePointModule::Finish()
{
    _fpBar->SwitchHighlight(false);
    const Engine::Action<> ended = OnAnimationEnded; // The callback may set another one.
    ended();
}

} // namespace UISystem
