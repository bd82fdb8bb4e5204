#pragma once

#include <memory>

#include "resources/LoadedAsset.h"

namespace Client {

/// Gives the one asset of its class that the whole game reads, from `T::DATA_PATH`. It is an empty one while the
/// content has none.
template <class T>
T& SharedAsset()
{
    static T MISSING;
    const std::shared_ptr<T> asset = LoadFromContent<T>(T::DATA_PATH);
    return asset ? *asset : MISSING; // The world's content goes on holding the asset.
}

} // namespace Client
