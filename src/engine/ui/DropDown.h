#pragma once

#include <string>
#include <vector>

#include "engine/ui/Box.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace Engine {

/// Shows one of several texts, and lists them all when it is clicked.
class DropDown final : public Control, public IPointerClick {
public:
    /// The first becomes the chosen one, without a word.
    void SetOptions(std::vector<std::string> options);

    int Index() const { return _index; }
    void SetIndex(int index); ///< raises the event when it is another
    void SetIndexSilently(int index);
    /// Empty when there are no options.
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
    Ref<Label> _caption; ///< the list's texts look like it
    std::shared_ptr<BoxLook> _listLook;
    std::shared_ptr<BoxLook> _chosenLook; ///< of the chosen text in the list
    Ref<SceneObject> _list; ///< while it is open, like the next
    Ref<SceneObject> _blocker; ///< over all the screen behind it
};

} // namespace Engine
