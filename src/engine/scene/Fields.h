#pragma once

#include "engine/base/List.h"
#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/SceneObject.h"

// A behaviour lists the members that the authors of scenes fill in. That one list fills them from data files, copies
// them when a template is instantiated, and makes a complete object where no file says anything:
//
//     class ShopView final : public BaseView {
//         Ref<UIButton> _buyButton;
//         List<Ref<Image>> _stars;
//         Ref<ShopCell> _cell;
//         float _speed = 0.4f;
//
//         FIELDS(FIELD(_buyButton), FIELD(_stars, 3), TEMPLATE(_cell), FIELD(_speed), FIELDS_OF(BaseView))
//     };
//
// The number after a list is the length it needs. A `TEMPLATE` is an object to make copies of, which is not itself part
// of the scene; an `OPTIONAL` reference is none where no file names one. Data assets and plain records used as fields
// list theirs in the same way. How files name and fill them stands in ObjectFile.h.
//
// Fields are numbers, bool, texts, enumerations, vectors, rotations, rectangles, colours, curves, gradients, records
// with fields, `std::shared_ptr` to assets, `Ref` to scene objects and behaviours, and `List`, `std::vector` or
// `std::array` of these. The list is a template, free until the class is registered: there the classes that it refers
// to must be complete.

#define FIELDS(...)                                                                                                    \
    friend struct ::Engine::FieldAccess;                                                                               \
    template <class Collector>                                                                                         \
    void ListFields(Collector& fields)                                                                                 \
    {                                                                                                                  \
        static_cast<void>(fields);                                                                                     \
        __VA_ARGS__;                                                                                                   \
    }
#define FIELD(name, ...) fields.Add(#name, name __VA_OPT__(, ) __VA_ARGS__)
#define TEMPLATE(name) fields.AddTemplate(#name, name)
#define OPTIONAL(name) fields.AddOptional(#name, name)
#define FIELDS_OF(Base) ::Engine::FieldAccess::List<Base>(*this, fields)

namespace Engine {

/// Reaches the list of fields, wherever in the class it stands.
struct FieldAccess {
    template <class T, class Collector>
    static constexpr bool HAS_FIELDS = requires(T& object, Collector& fields) { object.T::ListFields(fields); };

    template <class T, class Collector>
    static void List(T& object, Collector& fields)
    {
        if constexpr (HAS_FIELDS<T, Collector>)
            object.T::ListFields(fields);
    }
};

} // namespace Engine
