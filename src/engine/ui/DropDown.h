#pragma once

#include <string>
#include <vector>

#include "engine/ui/Box.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace Engine {

/// A control that shows one of several texts, and lists them all when it is clicked.
class DropDown final : public Control, public IPointerClick {
public:
    /// Sets the options. The first becomes the chosen one, and no event is raised.
    void SetOptions(std::vector<std::string> options);

    int Index() const { return _index; }
    void SetIndex(int index); ///< Raises the event when the option is another.
    void SetIndexSilently(int index);
    /// Gives the chosen text, which is empty when there are no options.
    const std::string& Chosen() const;

    bool IsOpen() const { return static_cast<bool>(_list); }
    void Open();
    void Close();

    Event<int> Changed;

    void OnPointerClick(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDefault() override;

    FIELDS(FIELDS_OF(Control), FIELD(_options), FIELD(_index), OPTIONAL(_caption), OPTIONAL(_listLook),
           OPTIONAL(_chosenLook))

private:
    void ShowChosen();
    void AddItem(Rectangle& content, int index, float height);

    std::vector<std::string> _options;
    int _index = 0;
    Ref<Label> _caption; ///< The list's texts look like this label.
    std::shared_ptr<BoxLook> _listLook;
    std::shared_ptr<BoxLook> _chosenLook; ///< The look of the chosen text in the list.
    Ref<SceneObject> _list; ///< The list and the blocker are there while the control is open.
    Ref<SceneObject> _blocker; ///< The blocker lies over all the screen behind the list.
};

} // namespace Engine
