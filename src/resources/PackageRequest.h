#pragma once

#include <memory>
#include <string>

#include "resources/Package.h"

/// A package on its way: it is opened, and before that downloaded when it is not on this machine, while the game goes
/// on.
class PackageRequest final {
public:
    /// The digest is that of `Package::Open`. A download is kept in the file given for it.
    PackageRequest(const std::string& address, std::string digest, std::string downloadFile);
    ~PackageRequest();

    bool IsDone();
    /// The progress goes from 0 to 1.
    float Progress() const;
    /// Tells why the package could not be downloaded. The text is empty when it could.
    const std::string& Error() const;
    /// Gives the package once it is done. It is null when it is damaged or did not come.
    const std::shared_ptr<const Package>& Result() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};
