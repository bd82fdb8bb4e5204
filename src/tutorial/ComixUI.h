#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"

namespace Tutorial {

/// Shows the first words of the comic, letter by letter.
class ComixIntro final : public Engine::Behaviour {
public:
    Engine::Event<> OnHide;

    void OnCreated() override { _textTyping->OnPrintEnded.Add({*this, &ComixIntro::OnPrintEnded}); }

    FIELDS(FIELD(_textTyping))

private:
    void OnPrintEnded() { StartRoutine(Rest()); }
    Engine::Routine Rest();

    Engine::Ref<UISystem::TextTyping> _textTyping;
};

/// Shows the pages after the first words. The pictures of a page pop up one after the other.
class ComixPages final : public Engine::Behaviour {
public:
    /// Gives the number of steps, of which the words are the first.
    int StepCount() const { return static_cast<int>(_pages.size()) + 1; }
    int CurrentStep() const { return _currentStep; }
    /// Goes on to the next page.
    void Advance();

    void OnCreated() override;

    FIELDS(FIELD(_pages), FIELD(_dots))

private:
    Engine::List<Engine::Ref<Engine::SceneObject>> _pages;
    Engine::List<Engine::Ref<Engine::SceneObject>> _dots; ///< The bright dot stands for the page that is read.
    int _currentStep = 0;
};

/// The root of the comic's scene.
class ComixUI final : public Engine::Behaviour {
public:
    Engine::Ref<Tutorial::ComixIntro> ComixIntro;
    Engine::Ref<ComixPages> Pages;
    Engine::Ref<UISystem::UIButton> BtnContinue;
    Engine::Ref<UISystem::UIButton> BtnSkip;
    Engine::Ref<Engine::SceneObject> ObjSkipExplainRoot;

    FIELDS(FIELD(ComixIntro), FIELD(Pages), FIELD(BtnContinue), FIELD(BtnSkip), FIELD(ObjSkipExplainRoot))
};

} // namespace Tutorial
