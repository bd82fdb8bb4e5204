/*
 * Plays the comic's intro and pages: the intro rests for two seconds after its text, hides and
 * raises OnHide, while each Advance swaps in one page.
 */
#include "tutorial/ComixUI.h"

#include "engine/motion/ObjectTweens.h"

namespace Tutorial {

Engine::Routine ComixIntro::Rest()
{
    co_await Engine::Seconds{2.0f};
    Owner()->SetActive(false);
    OnHide.Raise();
}

void ComixPages::OnCreated()
{
    for (const auto& page : _pages)
        page->SetActive(false);
}

void ComixPages::Advance()
{
    // The step counts the pages shown so far. With three pages, steps 0, 1 and 2 each show one,
    // and from 3 on nothing happens.
    if (_currentStep >= static_cast<int>(_pages.size()))
        return;
    if (_currentStep > 0)
        _pages[static_cast<size_t>(_currentStep - 1)]->SetActive(false);
    Engine::SceneObject& page = *_pages[static_cast<size_t>(_currentStep)];
    page.SetActive(true);
    for (size_t i = 0; i < _dots.size(); ++i)
        _dots[i]->SetActive(static_cast<int>(i) == _currentStep);
    ++_currentStep;

    constexpr float DELAY = 0.2f;
    constexpr float SECONDS = 0.35f;
    float delay = 0.0f;
    for (Engine::SceneObject* picture : page.Children()) {
        // Three pictures start after 0, 0.2 and 0.4 seconds; each grows for 0.35, so they overlap.
        picture->SetLocalScale({0.0f, 0.0f, 1.0f});
        Engine::ScaleTo(*picture, Engine::Vector3{1.0f, 1.0f, 1.0f}, SECONDS)
            ->SetEase(Engine::Ease::OutBack)
            .SetDelay(delay);
        delay += DELAY;
    }
}

} // namespace Tutorial
