#pragma once

#include <cstdint>

namespace Client {

/// Brings stored settings of older versions of the client up to date, once.
class Migration final {
public:
    static constexpr int32_t DATA_VERSION = 5;
    static constexpr int32_t BASE_VERSION = 0;
    static constexpr const char* DATA_VERSION_KEY = "DATA_VERSION";

    explicit Migration(bool isNewPlayer)
        : _isNewPlayer(isNewPlayer)
    {
    }

    void TryMakeMigration();
    static bool IsMigrationDone();

private:
    void RunStep(int32_t step) const;

    bool _isNewPlayer;
};

} // namespace Client
