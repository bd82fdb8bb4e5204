#include "screens/match/unused/TutorialFameIngame.h"

#include "engine/view/Graphics.h"

namespace UISystem {

void TutorialFameIngame::OnCreated()
{
    _nextButton->Command().OnClick.Add({*this, &TutorialFameIngame::HandleNextClick});
    _playerImage->SetEnabled(false);
    _nextButton->Owner()->SetActive(false);
    _objBack->SetActive(false);
}

void TutorialFameIngame::Prepare()
{
    Owner()->SetActive(true);
    _player->SetClip(_clip);
    _player->Prepare();
}

void TutorialFameIngame::Show()
{
    _objBack->SetActive(true);
    _nextButton->Owner()->SetActive(true);
    _playerImage->SetTexture(_player->Target());
    _playerImage->SetEnabled(true);
    if (!_player->IsPrepared())
        _player->SetClip(_clip);
    _player->Play();
}

void TutorialFameIngame::HandleNextClick(UIButton& /*button*/)
{
    Owner()->SetActive(false);
    OnEnded.Raise();
}

void TutorialFameIngame::ClearOutRenderTexture()
{
    Engine::Graphics::Clear(*_player->Target(), {0.0f, 0.0f, 0.0f, 0.0f});
}

} // namespace UISystem
