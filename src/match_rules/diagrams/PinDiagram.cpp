/*
 * Arranges pin markers in a diagram by turning a layout into anchors, one for each pin, and
 * pairing them with the markers by index. The form that takes a layout id first looks up its
 * pattern, then goes the same way.
 */
#include "match_rules/diagrams/PinDiagram.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Rectangle.h"
#include "match_rules/PinLayoutHelper.h"

using Engine::Rectangle;
using Engine::Vector2;

namespace PinLayoutHelper {

void SetupPinPositionsForPinLayout(Vector2 parentSize, const PinMarkers& pinObjects, std::string_view pinLayout)
{
    // The first marker's size stands for all of them. Without it the size is zero.
    const Rectangle* first = pinObjects.empty() ? nullptr : Rectangle::Find(pinObjects.front().Get());
    const auto anchors = GetPinMarkerAnchors(parentSize, first ? first->Size() : Vector2(), pinLayout);
    for (size_t i = 0; i < pinObjects.size(); ++i) {
        Engine::SceneObject* marker = pinObjects[i].Get();
        // A marker that is gone still uses up its index, so the later ones keep their own pins.
        if (!marker)
            continue;
        marker->SetActive(i < anchors.size());
        if (i >= anchors.size())
            continue;
        Rectangle& place = Rectangle::Of(*marker);
        place.SetPivot({0.5f, 0.5f});
        // Both anchors share one point, so with a centred pivot and no offset the marker's middle
        // lies exactly there.
        place.SetAnchors(anchors[i], anchors[i]);
        place.SetAnchoredPosition({});
    }
}

void SetupPinPositionsForPinLayout(Vector2 parentSize, const PinMarkers& pinObjects, const Engine::Text& layoutId,
                                   const PinLayoutConfig* config)
{
    SetupPinPositionsForPinLayout(parentSize, pinObjects, GetPattern(layoutId, config));
}

} // namespace PinLayoutHelper
