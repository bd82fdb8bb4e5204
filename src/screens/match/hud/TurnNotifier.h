#pragma once

#include <string_view>

#include "engine/base/Action.h"
#include "engine/scene/Fields.h"
#include "screens/match/hud/PinMonitorScreen.h"

namespace Engine {
class TweenAnimation;
}

namespace UISystem {

class Touchable;
class UIButton;

/// The banner that says whose turn it is. It blocks touches until it has been seen.
class TurnNotifier final : public Engine::Behaviour {
public:
    void SetupNicks(std::string_view playerNick, std::string_view opponentNick);
    void SwitchState(bool isEnabled);
    void SwitchPinLayoutPreview(bool shouldShowPinLayoutPreview);
    void SetupPinLayout(std::string_view pinLayoutName, std::string_view pinLayout);

    // The first callback comes when the player may touch again, the second when the banner is gone. A later banner
    // takes the place of an earlier one with both.
    void SwitchToPlayerTurn(Engine::Action<> touchableCallback, Engine::Action<> hidedCallback);
    void SwitchToOpponentTurn(Engine::Action<> callback, Engine::Action<> hidedCallback);

    void OnDisabled() override;

    FIELDS(FIELD(_playerTween), FIELD(_opponentTween), FIELD(_playerPinPreview), FIELD(_opponentPinPreview),
           FIELD(_lbPlayerTurn), FIELD(_lbOpponentTurn), FIELD(_touchable), FIELD(_touchableDelay), FIELD(_hideDelay))

private:
    Engine::TweenAnimation& Tween() const { return _isPlayer ? *_playerTween : *_opponentTween; }
    void Show(bool isPlayer, Engine::Action<> touchableCallback, Engine::Action<> hideCallback);
    void OnTouchable();
    void Hide();
    void StopWaitingForEnd();
    void OnHidden();

    Engine::Ref<Engine::TweenAnimation> _playerTween;
    Engine::Ref<Engine::TweenAnimation> _opponentTween;
    Engine::Ref<PinMonitorScreen> _playerPinPreview;
    Engine::Ref<PinMonitorScreen> _opponentPinPreview;
    Engine::Ref<Engine::Label> _lbPlayerTurn;
    Engine::Ref<Engine::Label> _lbOpponentTurn;
    Engine::Ref<Touchable> _touchable;
    float _touchableDelay = 0.5f; ///< seconds
    float _hideDelay = 1.3f;
    Engine::Action<> _touchableCallback;
    Engine::Action<> _hideCallback;
    bool _isPlayer = false;
};

/// Tells a player who taps during the opponent's turn that it is not theirs.
class OpponentTurnController final : public Engine::Behaviour {
public:
    void Activate(bool activate);

    void OnCreated() override;

    FIELDS(FIELD(_button), FIELD(_touchable), FIELD(_image), FIELD(_doTweenAnimation), FIELD(_opponentTurn))

private:
    void OnClick();
    void OnShown();

    Engine::Ref<UIButton> _button;
    Engine::Ref<Touchable> _touchable;
    Engine::Ref<Engine::Graphic> _image;
    Engine::Ref<Engine::TweenAnimation> _doTweenAnimation;
    Engine::Ref<Engine::SceneObject> _opponentTurn;
    Engine::Color _initialColor;
    bool _isActive = false;
};

} // namespace UISystem
