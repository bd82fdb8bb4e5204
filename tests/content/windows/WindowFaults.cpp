#include "tests/content/windows/WindowFaults.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

#include "core/data/Localization.h"
#include "engine/base/Format.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/FieldTypes.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Screen.h"
#include "engine/view/Picture.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/windows/Touchable.h"

using namespace Engine;

namespace {

constexpr float THUMB = 84.0f; ///< The least width and height of a control.
constexpr float TOLERANCE = 2.0f;
constexpr float SMALLEST_NAME = 23.5f; ///< The size of letters that can still be read at arm's length.

/// Answers whether a text that is too long ends in an ellipsis.
bool EndsInEllipsis(Label& label)
{
    const auto fields = FieldsOf(label);
    const auto overflow = std::ranges::find_if(fields, [](const Field& field) { return field.IsNamed("Overflow"); });
    return *static_cast<const TextOverflow*>(overflow->Member) == TextOverflow::Ellipsis;
}

/// Answers whether a picture can be read, and remembers it, as a window is inspected on many screens and some pictures
/// take their time.
bool CanBeRead(const std::shared_ptr<Texture>& texture)
{
    static std::map<std::weak_ptr<Texture>, bool, std::owner_less<>> known;
    const auto [found, isNew] = known.try_emplace(texture);
    if (isNew)
        found->second = PixelsOf(*texture).has_value();
    return found->second;
}

class Inspection final {
public:
    explicit Inspection(SceneObject& window)
        : _window(window)
        , _canvas(Canvas::Of(window)->Root().Owner())
    {
    }

    std::vector<std::string> Run()
    {
        Inspect(_window);
        return std::move(_faults);
    }

private:
    template <class... Args>
    void Report(const SceneObject& object, std::string_view fault, const Args&... arguments)
    {
        std::string path = object.Name;
        for (const SceneObject* above = &object; above != &_window; path.insert(0, above->Name + "/"))
            above = above->Parent();
        _faults.push_back(path + ": " + Format(fault, arguments...));
    }

    void Inspect(SceneObject& object)
    {
        if (!object.IsActive())
            return;
        if (Label* label = object.FindBehaviour<Label>(); label && label->IsEnabled() && !label->Text().empty())
            InspectText(*label);
        if (const Image* image = object.FindBehaviour<Image>(); image && image->IsEnabled()) {
            if (!image->Sprite() && image->Color() == Color::WHITE && !object.FindBehaviour<Mask>())
                Report(object, "is a white surface for want of a picture");
            else if (image->Sprite() && !CanBeRead(image->Sprite()->Texture))
                Report(object, "its picture cannot be read");
        }
        if (const Control* control = object.FindBehaviour<Control>(); control && control->IsUsable())
            InspectControl(*control);
        for (SceneObject* child : std::vector(object.Children()))
            Inspect(*child);
    }

    /// Gives the object's area in units of the design, from the screen's lower left corner.
    Rect AreaOf(const SceneObject& object) const
    {
        const Rectangle& screen = *Rectangle::Find(*_canvas);
        const Rect all = screen.WorldArea(), area = Rectangle::Find(const_cast<SceneObject&>(object))->WorldArea();
        const float units = screen.Width() / all.width;
        return {(area.x - all.x) * units, (area.y - all.y) * units, area.width * units, area.height * units};
    }

    static bool Holds(const Rect& outer, const Rect& inner)
    {
        return inner.x >= outer.x - TOLERANCE && inner.y >= outer.y - TOLERANCE
            && inner.Max().x <= outer.Max().x + TOLERANCE && inner.Max().y <= outer.Max().y + TOLERANCE;
    }
    /// Gives the part of the screen that no camera hole touches.
    Rect ScreenArea() const
    {
        const Rect safe = Screen::SafeArea();
        const float units = Rectangle::Find(*_canvas)->Width() / Screen::Size().x;
        return {safe.x * units, safe.y * units, safe.width * units, safe.height * units};
    }
    /// Answers whether an object scrolls. If so, it may lie beyond the screen's edge for now.
    static bool Scrolls(const SceneObject& object) { return object.FindOnAncestors<Mask>() != nullptr; }

    // --- Texts

    void InspectText(Label& label)
    {
        const SceneObject& object = *label.Owner();
        if (!Client::Localization::GetTranslation(label.Text()).IsAbsent()
            && label.Text().find(' ') == std::string::npos)
            Report(object, "shows the key {0}", label.Text());

        // The label keeps the size that was found for it. A text that is taller by a little of its line's own gap is
        // still whole.
        label.SetFindsSize(false);
        const Rect own = label.Rectangle().Area();
        const Vector4 margins = label.Margins();
        const Vector2 room{own.width - margins.x - margins.z, own.height - margins.y - margins.w};
        const Vector2 text = label.TextSize(room.x + TOLERANCE);
        const float gap = label.FontSize() * 0.25f;
        const float letters = label.FontSize() * AreaOf(object).height / own.height;
        if (object.FindBehaviour<UISystem::PlayerNickname>() && letters < SMALLEST_NAME)
            Report(object, "\"{0}\" is written in letters of {1:F0}", label.Text(), letters);
        if (!EndsInEllipsis(label) && (text.x > room.x + TOLERANCE || text.y > room.y + gap))
            Report(object, "\"{0}\" is {1:F0} x {2:F0} large and has {3:F0} x {4:F0}", label.Text(), text.x, text.y,
                   room.x, room.y);

        const Rect area = AreaOf(object);
        if (!Scrolls(object) && !Holds(ScreenArea(), area))
            Report(object, "\"{0}\" leaves the screen", label.Text());
        for (const SceneObject* above = object.Parent(); above && above != &_window; above = above->Parent()) {
            if (!above->FindBehaviour<Box>() && !above->FindBehaviour<Image>())
                continue;
            // A text that hangs on something, such as a name below a face, has its middle outside.
            const Rect panel = AreaOf(*above);
            if (panel.Contains(area.Center()) && std::min(area.width, text.x) > panel.width + TOLERANCE)
                Report(object, "\"{0}\" runs out of {1}", label.Text(), above->Name);
            break;
        }
    }

    // --- Controls

    void InspectControl(const Control& control)
    {
        const SceneObject& object = *control.Owner();
        const Rect area = AreaOf(object), screen = ScreenArea();
        if (Holds(area, screen))
            return; // The control is a backdrop that closes the window, and everything else lies on it.
        if (area.width < THUMB - TOLERANCE || area.height < THUMB - TOLERANCE)
            Report(object, "is pressed and only {0:F0} x {1:F0} large", area.width, area.height);
        if (Scrolls(object))
            return;
        if (!Holds(screen, area))
            return Report(object, "is pressed and leaves the screen");

        // A thumb presses in the middle, and half the way to each corner.
        constexpr Vector2 PLACES[] = {{0.5f, 0.5f}, {0.25f, 0.25f}, {0.75f, 0.25f}, {0.25f, 0.75f}, {0.75f, 0.75f}};
        for (const Vector2 place : PLACES) {
            const float pixels = Screen::Size().x / screen.width;
            const Vector2 point{(area.x + area.width * place.x) * pixels, (area.y + area.height * place.y) * pixels};
            const std::vector<PointerHit> hits = HitsAt(point);
            const SceneObject* top = hits.empty() ? nullptr : hits.front().Object;
            if (top && (object.Holds(*top) || top->FindBehaviour<UISystem::Touchable>()))
                continue;
            return top ? Report(object, "is pressed and lies under {0}", top->Name)
                       : Report(object, "is pressed and has nothing that takes touches");
        }
    }

    SceneObject& _window;
    SceneObject* _canvas;
    std::vector<std::string> _faults;
};

} // namespace

std::vector<std::string> WindowFaults(SceneObject& window) { return Inspection(window).Run(); }
