#pragma once

#include <memory>
#include <string_view>

#include "engine/scene/SceneObject.h"

namespace Engine {

class Asset;
struct AssetClass;
class Scene;

// Scenes and templates as people write them, in JSON:
//
//     {
//         "Name": "Shop", "Position": [0, 1, 0], "Rotation": [0, 90, 0], "Scale": 2, "Layer": "UI", "Active": true,
//         "ShopView": {                                    a behaviour, by its class, with its declared fields
//             "Speed": 0.5,                                `_speed` in the class
//             "Title": "Head/Title",                       a reference: names, from this object on
//             "BuyButton": {"Position": [0, -200, 0]},     or only what is special about the object referred to
//             "Stars": [{}, {}, {"Scale": 1.5}],
//             "Hint": null                                 none, where the default would make one
//         },
//         "Children": [
//             {"Name": "Head", "Children": [{"Name": "Title", "Label": {"Text": "SHOP"}}]},
//             {"Name": "Coins", "Template": "ui/Coins.json"}
//         ]
//     }
//
// Everything is as the classes' declarations make it, and the file says what differs. A reference that it leaves out
// gets the nearest object below that is named after the field, "BuyButton"; a child is made when there is none. An
// entry of "Children" changes the child of that name when there is one, such as one that came with a template. Each
// behaviour also takes "Enabled".
//
// References may also begin at the file's roots ("/Shop/Head"), go up ("../Coins") or name the "Id" of any object in
// the file ("#coins"). Where an object has several behaviours that fit, the class follows: "Head/Title:Label". A
// field that is a `TEMPLATE` names a file, as assets do; an asset of plain data may also be written in place: {"Class":
// ..., fields}. Colours are "#FF8000", curves lists of [time, value] or of [time, value, slope before, slope after],
// gradients {"Colors": [["#FFFFFF", 0], ...], "Alphas": [[1, 0], ...]}.
//
// What files say most often has short forms (`BehaviourRegistry::AddShortForm`):
//
//     "Rectangle": [24, 40, 300, 110]                      x and y from the parent's upper left corner, width, height
//     "Rectangle": {"Fill": 24}                            the parent's with margins: one, or left, top, right, bottom
//     "Rectangle": {"Left": 24, "Right": 24, "Top": 24, "Height": 110}      distances from the parent's edges
//     "Rectangle": {"Bottom": 40, "Width": 600, "Height": 124}              in the middle where no edge is named
//     "Box": "UI/Looks/Green", "Label": "SHOP", "Sign": "home"
//     "Label": {"Text": "SHOP", "Size": 46}                 46 high, or smaller where it would not fit
//
// A scene is a list of objects. What cannot be read is logged with file and field, and the rest stands. So are the
// parts that a template's behaviours need where it describes the children of their object and none of that name is
// there.

/// Makes the object of a template file, under a parent or as a root of a scene. The answer is null when the file holds
/// no object.
SceneObject* ReadObject(std::string_view json, std::string_view fileName, SceneObject& parent);
SceneObject* ReadObject(std::string_view json, std::string_view fileName, Scene& scene);

/// Makes the objects of a scene file.
void ReadScene(std::string_view json, std::string_view fileName, Scene& scene);

/// Makes an asset of plain data. The file may name a class that derives from the wanted one.
std::shared_ptr<Asset> ReadAsset(std::string_view json, std::string_view fileName, const AssetClass& type);

/// Makes a complete object for a behaviour from its declaration alone, so that everything that it refers to exists.
/// Without a parent it is a root of the active scene.
SceneObject& MakeDefault(const BehaviourClass& type, SceneObject* parent = nullptr);
template <std::derived_from<Behaviour> T>
T& MakeDefault(SceneObject* parent = nullptr)
{
    return *MakeDefault(ClassOf<T>(), parent).template FindBehaviour<T>();
}

} // namespace Engine
