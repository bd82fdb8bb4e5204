#include "screens/arsenal/ArsenalDataProvider.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "model/entities/TemplateConfigs.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/foundation/TestLog.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;
using UISystem::ArsenalBallsDataProvider;

namespace {

/// Gives each test the arsenal of a game with these balls, each by its category and its place there.
class ArsenalDataProviderTest : public testing::Test {
protected:
    void Receive(const std::vector<std::pair<BallCategory, int>>& balls)
    {
        const auto config = std::make_shared<BallTemplateConfig>();
        for (const auto& [category, place] : balls) {
            const auto& ball = config->Ball.emplace_back(std::make_shared<BallTemplate>());
            ball->Id = "ball" + std::to_string(config->Ball.size());
            ball->Category = category;
            ball->SortOrder = place;
            ball->LevelParams.emplace_back().Level = 1;
        }
        _configs.emplace(std::vector<TestConfigs::ConfigPtr>{config});
        Templates.Setup();
        Provider.Init();
    }
    std::string Rows()
    {
        std::string rows;
        for (int i = 0; i < Provider.GetCellsCount(); ++i)
            rows += Provider.GetCellTypeKeyForIndex(i)[0];
        return rows;
    }

    TestLog Log;
    Engine::World World;
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    ArsenalBallsDataProvider Provider{Player, Templates};

private:
    std::optional<TestConfigs> _configs;
};

} // namespace

TEST_F(ArsenalDataProviderTest, PutsFourItemsInARowBelowTheirTitle)
{
    using enum BallCategory;
    // The category of power has nine balls, with a gap and in another order. The last ball has no place of its own.
    Receive({{Power, 9},
             {Power, 2},
             {Power, 3},
             {Power, 4},
             {Power, 5},
             {Power, 6},
             {Spin, 1},
             {Power, 7},
             {Power, 1},
             {Power, 0}});
    EXPECT_EQ(Rows(), "BTLLLTTLT"); // Accurate balls and those of beginners have titles only.
    struct Case {
        const char* Ball;
        int Row;
    };
    for (const auto& [ball, row] :
         {Case{"ball9", 2}, {"ball4", 2}, {"ball5", 3}, {"ball1", 3}, {"ball10", 4}, {"ball7", 7}, {"another", -1}}) {
        SCOPED_TRACE(ball);
        EXPECT_EQ(Provider.GetCellIndexForId(ball), row);
    }
    Provider.Clear();
    EXPECT_EQ(Rows(), "");
    EXPECT_EQ(Provider.GetCellIndexForId("ball9"), -1);
}
