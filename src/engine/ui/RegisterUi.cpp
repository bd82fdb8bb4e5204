/*
 * Hands the behaviour and asset classes of the user interface to a registry, gives some of them
 * short forms for data, and then asks for the current user interface.
 */
#include "engine/ui/RegisterUi.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/ShortForms.h"
#include "engine/ui/Sign.h"
#include "engine/ui/Sunburst.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

void RegisterUi(BehaviourRegistry& classes)
{
    classes.Add<Rectangle, Canvas, CanvasScaler, CanvasGroup, Mask>();
    classes.Add<Graphic, Box, Image, RawImage, Circle, Sunburst, Label, Sign>();
    classes.Add<HsvEffect, GrayEffect, ShineEffect, TransitionEffect, GradientEffect, TextAnimation>();
    classes.Add<LayoutElement, HorizontalLayout, VerticalLayout, GridLayout, ContentFitter, AspectFitter>();
    classes.Add<Button, Toggle, ToggleGroup, ScrollBar, ScrollView, DropDown, TextInput>();
    classes.AddAssets<Texture, Sprite, Material, Font, BoxLook>();
    // The short forms belong to Rectangle, Box, Label and Sign, which the calls above have added
    // by now.
    AddShortForms(classes);
    // Nothing is done with the result, as the call is made for its effect alone.
    UserInterface::Current();
}

} // namespace Engine
