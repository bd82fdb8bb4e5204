#pragma once

#include <memory>

#include "resources/LoadedAsset.h"

namespace Client {

/// The one asset of its class that the whole game reads, from `T::DATA_PATH`: an empty one while the content has none.
template <class T>
T& SharedAsset()
{
    static T MISSING;
    const std::shared_ptr<T> asset = LoadFromContent<T>(T::DATA_PATH);
    return asset ? *asset : MISSING; // the world's content holds it on
}

} // namespace Client
