#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Object.h"
#include "engine/base/TypeName.h"

namespace Engine {

/// Data that objects share. It is loaded once from its file: everybody who asks for one path gets the same asset, and
/// sees its changes. A class of plain data only declares its fields (Fields.h) and is registered.
class Asset : public Object {
public:
    Asset() = default;
    Asset(const Asset&) = default;
    Asset& operator=(const Asset&) = default;
    virtual ~Asset() = default;

    /// A field that no file speaks of gets a plain asset of such a class. Otherwise it is null, as for pictures.
    static constexpr bool HAS_DEFAULT = true;

    std::string Name; ///< The name of the file, without folder and extension.
    std::string Path;

    /// Takes the whole file in, for assets that are no plain data, such as pictures. The answer is false when the file
    /// is broken, and the asset then shows or plays its placeholder.
    virtual bool Read(std::string_view /*file*/) { return false; }
    /// Called after the declared fields were filled.
    virtual void OnLoaded() { }
};

/// The engine's description of a class of assets. There is one for each class.
struct AssetClass {
    const std::string& (*Name)();
    std::shared_ptr<Asset> (*Create)(); ///< Makes an asset. The function is null for abstract classes.
    bool HasDefault;
    bool (*Includes)(const Asset& asset); ///< Answers whether an asset is of this class or of one that derives from it.
};

namespace Detail {

template <class T>
constexpr AssetClass DescribeAsset()
{
    AssetClass described{&FullTypeName<T>, nullptr, T::HAS_DEFAULT,
                         [](const Asset& asset) { return dynamic_cast<const T*>(&asset) != nullptr; }};
    if constexpr (std::is_default_constructible_v<T>)
        described.Create = []() -> std::shared_ptr<Asset> { return std::make_shared<T>(); };
    return described;
}
template <class T>
inline constexpr AssetClass ASSET_CLASS = DescribeAsset<T>();

} // namespace Detail

template <std::derived_from<Asset> T>
constexpr const AssetClass& AssetClassOf()
{
    return Detail::ASSET_CLASS<T>;
}

} // namespace Engine
