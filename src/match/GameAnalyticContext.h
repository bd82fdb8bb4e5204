#pragma once

#include <string>
#include <vector>

#include "core/data/StatTypes.h"
#include "engine/base/Text.h"
#include "integrations/AnalyticParameters.h"
#include "lane/control/ISlingshot.h"

namespace Gameplay {

/// Notes for analytics how the player threw in this match, throw by throw.
class GameAnalyticContext final {
public:
    /// Chooses the throw that the next values belong to.
    void UpdateThrowIndex(int32_t frameNumber, int32_t throwNumber) { _throwIndex = 2 * frameNumber + throwNumber - 3; }

    void SetThrowAccuracy(SlingshotThrowStatus throwStatus);
    void SetThrowPower(float power) { Set(&Throw::Loft, power <= 0.0f ? 0 : power <= 1.0f ? 1 : 2); }
    void SetThrowSpin(int32_t spin) { Set(&Throw::Spin, spin); }
    void SetBallInfo(const Engine::Text& ballId, int32_t ballLevel);
    void SetAimDuration(float seconds) { Set(&Throw::AimDuration, seconds); }
    void SetTurnDuration(float seconds) { Set(&Throw::TurnDuration, seconds); }
    void SetPinDown(int32_t pinsDown) { Set(&Throw::PinsDown, pinsDown); }
    void SetExtraEffect(Client::ExtraEffectType type) { Set(&Throw::ExtraEffect, static_cast<int32_t>(type)); }

    /// Adds the values of the whole match, with a list for each kind.
    void FillData(Client::AnalyticParameters& data);
    Client::AnalyticParameters GetData();
    void FillDataWithLastThrow(Client::AnalyticParameters& data) const;

private:
    static constexpr int32_t NONE = -1;
    static constexpr int32_t NO_SPIN = -200;

    struct Throw {
        int32_t Accuracy = NONE;
        int32_t Loft = NONE;
        int32_t Spin = NO_SPIN;
        float AimDuration = NONE;
        float TurnDuration = NONE;
        int32_t PinsDown = NONE;
        int32_t BallLevel = NONE;
        std::string BallId;
        int32_t ExtraEffect = NONE;
    };

    template <class T>
    void Set(T Throw::* value, std::type_identity_t<T> to)
    {
        Current().*value = std::move(to);
    }
    Throw& Current();

    int32_t _throwIndex = 0;
    std::vector<Throw> _throws;
};

} // namespace Gameplay
