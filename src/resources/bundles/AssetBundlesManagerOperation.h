#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/TypeName.h"
#include "resources/Operation.h"
#include "resources/bundles/AssetBundlesManager.h"

namespace AssetBundles {

/// The operations that run on the manager's queue, and bring it what they load.
class AssetBundlesManagerOperation : public Client::Operation {
public:
    AssetBundlesManagerOperation(AssetBundlesManager& owner, std::string name)
        : Owner(owner)
    {
        SetName(std::move(name));
    }
    std::string ToString() const override { return Engine::Format("{0}({1})", Engine::TypeNameOf(*this), Name()); }

protected:
    AssetBundlesManager& Owner;
};

/// Spaces out the attempts to get a file.
class Attempts final {
public:
    static constexpr double DOWNLOAD_TRY_DELAY = 3.0;

    /// Answers whether an attempt may begin at this time, in seconds. It then counts as begun.
    bool Begin(double now)
    {
        if (_latest && now - *_latest <= DOWNLOAD_TRY_DELAY)
            return false;
        _latest = now;
        return true;
    }

private:
    std::optional<double> _latest;
};

} // namespace AssetBundles
