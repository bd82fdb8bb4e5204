/*
 * Checks that a layout text is turned into marker positions through anchors, and that markers
 * beyond the layout are switched off. The same markers go through two layouts, so the second call
 * also has to switch on those that the first one hid.
 */
#include "match_rules/diagrams/PinDiagram.h"

#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"

using Engine::Rectangle;
using Engine::Vector2;

TEST(PinDiagram, ShowsAMarkerForEachPinAndHidesTheRest)
{
    Engine::World world;
    PinLayoutHelper::PinMarkers markers;
    for (int i = 0; i < 11; ++i) {
        auto& marker = world.Create<Rectangle>("Pin");
        marker.SetSize({10.0f, 10.0f});
        // A nonzero offset to start with, so that the later check for zero proves that placing a
        // marker clears it.
        marker.SetAnchoredPosition({3.0f, 4.0f});
        markers.push_back(marker.Owner());
    }
    const auto place = [&](size_t i) { return Rectangle::Find(*markers[i]); };

    PinLayoutHelper::SetupPinPositionsForPinLayout({100.0f, 100.0f}, markers, "44,17");
    EXPECT_EQ(place(0)->AnchorMin(), (Vector2{0.5f, 0.5f}));
    EXPECT_EQ(place(1)->AnchorMin(), (Vector2{0.95f, 0.95f}));
    EXPECT_EQ(place(1)->AnchorMax(), place(1)->AnchorMin());
    EXPECT_EQ(place(1)->AnchoredPosition(), Vector2());
    EXPECT_FALSE(markers[2]->IsActive());

    PinLayoutHelper::SetupPinPositionsForPinLayout({100.0f, 100.0f}, markers, "unknown", nullptr);
    EXPECT_TRUE(markers[9]->IsActive()) << "the standard rack";
    EXPECT_FALSE(markers[10]->IsActive());
}
