/*
 * Writes the translated text to the label when the term is set, when the object is enabled and
 * when the language changes.
 */
#include "core/data/Localize.h"

#include "core/data/Localization.h"
#include "engine/ui/Label.h"

namespace Client {

void Localize::SetTerm(Engine::Text term)
{
    _term = std::move(term);
    Apply();
}

void Localize::OnEnabled()
{
    _subscriptions.Add(Localization::OnLocalize, {*this, &Localize::Apply});
    // Catches up with a language change that came while the object was disabled and had no
    // subscription.
    Apply();
}

void Localize::Apply()
{
    Engine::Label* label = Owner()->FindBehaviour<Engine::Label>();
    // A key without a text leaves the label as it is.
    if (const Engine::Text text = Localization::GetTranslation(_term); label && !text.IsAbsent())
        label->SetText(text);
}

} // namespace Client
