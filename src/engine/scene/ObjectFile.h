#pragma once

#include <string_view>

#include "engine/scene/SceneObject.h"

namespace Engine {

class Scene;

// Scenes and templates as people write them, in JSON:
//
//     {
//         "Name": "Shop", "Position": [0, 1, 0], "Rotation": [0, 90, 0], "Scale": 2, "Layer": "UI", "Active": true,
//         "ShopView": {                                    a behaviour, by its class, with its declared fields
//             "_speed": 0.5,
//             "_title": "Head/Title",                      a reference: names, from this object on
//             "_buyButton": {"Position": [0, -200, 0]},    or only what is special about the object referred to
//             "_stars": [{}, {}, {"Scale": 1.5}],
//             "_hint": null                                none, where the default would make one
//         },
//         "Children": [
//             {"Name": "Head", "Children": [{"Name": "Title", "UILabel": {"Text": "SHOP"}}]},
//             {"Template": "ui/Coins.json", "Name": "Coins"}
//         ]
//     }
//
// A reference that the file leaves out gets the child named after the field, "BuyButton" for `_buyButton`, which is made
// when there is none. References may also begin at the file's roots ("/Shop/Head"), go up ("../Coins"), or name an "Id"
// given to an object anywhere in the file ("#coins"). A scene is a list of objects. What cannot be read is logged with file
// and field, and the rest stands.

/// Makes the object of a template file, under a parent or as a root of the active scene. Null when it is no object at all.
SceneObject* ReadObject(std::string_view json, std::string_view fileName, SceneObject* parent = nullptr);

/// Makes the objects of a scene file.
void ReadScene(std::string_view json, std::string_view fileName, Scene& scene);

/// A complete object for a behaviour, from its declaration alone: everything that it refers to exists.
SceneObject& MakeDefault(const BehaviourClass& type, SceneObject* parent = nullptr);
template <std::derived_from<Behaviour> T>
T& MakeDefault(SceneObject* parent = nullptr)
{
    return *MakeDefault(ClassOf<T>(), parent).template FindBehaviour<T>();
}

} // namespace Engine
