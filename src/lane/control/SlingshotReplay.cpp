/*
 * Sends the aiming as replay commands and plays received ones through the module's touch handlers
 * and setters. Send marks each command with the AimBallWindow source; ApplyCommand drops commands
 * from other sources or of types that it does not handle. The parameters are checked as a whole
 * before anything changes, so a refused command leaves the aim as it was.
 */
#include <algorithm>
#include <cmath>

#include "foundation/Logger.h"
#include "lane/control/SlingshotModule.h"

namespace Gameplay {

using Engine::Vector3;
using Replayer::ReplayCommand;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

void SlingshotModule::Send(ReplayCommandType type, ReplayCommandState state, Engine::List<float> parameters)
{
    OnCommandSended.Raise({ReplayCommandSource::AimBallWindow, type, state, std::move(parameters)});
}

void SlingshotModule::ApplyCommand(const ReplayCommand& command)
{
    if (command.Source != ReplayCommandSource::AimBallWindow)
        return;
    const auto& parameters = command.Parameters;
    const bool isAim = command.Type == ReplayCommandType::AimBall;
    const bool isSetting = command.Type == ReplayCommandType::ChangeAimDirection
        || command.Type == ReplayCommandType::ChangeAimTwist || command.Type == ReplayCommandType::SetThrowVisual;
    if (!isAim && !isSetting)
        return;
    // The command comes from another phone, so it is checked. A point may be missing as a whole; half a point, or a
    // setting without its value, means nothing.
    const bool hasPoint = parameters.size() >= 3;
    const bool isPoint = isAim && command.State != ReplayCommandState::Stop;
    const auto isInRange = [](float value) { return std::isfinite(value) && std::abs(value) < 1000.0f; };
    // A point of {0.1, 0.2} is refused, while an empty one becomes the zero point. A Stop may have
    // any number of values, as their count is checked before they are read. The limit also keeps
    // the later cast to int within its range.
    if (!std::ranges::all_of(parameters, isInRange) || (isSetting && parameters.empty())
        || (isPoint && !parameters.empty() && !hasPoint)) {
        Logger::Global().LogWarning("A replay's command {0} has bad parameters", static_cast<int>(command.Type));
        return;
    }

    if (command.Type == ReplayCommandType::ChangeAimDirection) {
        SetDirection(std::clamp(parameters[0], -1.0f, 1.0f));
    } else if (command.Type == ReplayCommandType::ChangeAimTwist) {
        SetSpin(parameters[0]);
    } else if (command.Type == ReplayCommandType::SetThrowVisual) {
        // The cast cuts off the fraction, so 0.9 still counts as 0.
        _throwVisual = static_cast<int>(parameters[0]) == 0 ? ThrowVisualVariant::WithAnimation
                                                            : ThrowVisualVariant::WithoutAnimation;
    } else if (command.State == ReplayCommandState::Stop) {
        // The first value tells of a flick, the second where the swing stood: {1, 0.25} makes a
        // flick and sets the swing to a quarter. Both must be in place before HandleTouchEnded.
        if (!parameters.empty() && parameters[0] > 0.0f) {
            _touch.MakeFlick();
            _mode.Set(SlingshotMode::Aim);
        }
        if (parameters.size() > 1 && _look.HasSlingshot()) {
            ReadEffects();
            _aim.SetSwingProgress(Engine::Clamp01(parameters[1]));
            ShowSwing();
        }
        HandleTouchEnded();
    } else if (isPoint) {
        const Vector3 point = hasPoint ? Vector3(parameters[0], parameters[1], parameters[2]) : Vector3::ZERO;
        if (command.State == ReplayCommandState::Start) {
            // The fourth value is optional and is taken over before the touch starts; without it
            // _controlSens stays as it was.
            if (parameters.size() > 3)
                _controlSens = parameters[3];
            HandleTouchStart(point);
        } else if (command.State == ReplayCommandState::Execute) {
            HandleTouchMoved(point);
        }
    }
}

} // namespace Gameplay
