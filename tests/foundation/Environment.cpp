#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "foundation/PlayerStorage.h"
#include "tests/foundation/TemporaryFolder.h"

namespace {

/// Keeps everything that the tests store in a folder that ends with them.
class Environment final : public testing::Environment {
public:
    void SetUp() override
    {
        Engine::Folders().Persistent = _folder.Path;
        PlayerStorage::DeleteAll(); // The settings stay in the folder where they are first asked for.
    }
    void TearDown() override { PlayerStorage::DeleteAll(); }

private:
    const TemporaryFolder _folder;
};

[[maybe_unused]] const auto* environment = testing::AddGlobalTestEnvironment(new Environment);

} // namespace
