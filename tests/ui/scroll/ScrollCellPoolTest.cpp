#include "ui/scroll/ScrollCellPool.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/RegisterUi.h"
#include "tests/resources/ResourceTest.h"

using namespace UISystem;
using Engine::Rectangle;
using Engine::SceneObject;

namespace {

constexpr const char* PACKAGED = "Assets/game/Row.prefab";
constexpr const char* BUILT_IN = "Assets/Resources/Rows/Row.prefab";

class ScrollCellPoolTest : public ResourceTest {
protected:
    ScrollCellPoolTest()
    {
        Engine::RegisterUi(world.Classes());
        ContentSource source =
            Packages({{PACKAGED, R"({"Name": "Packaged", "Rectangle": {"Width": 100, "Height": 20}})"}});
        source.BuiltIn["Rows/Row"] = R"({"Name": "BuiltIn", "Rectangle": {"Width": 100, "Height": 20}})";
        WriteContent(source, content.Path);
        Load(Start(), "game");
        log.Lines.clear();
    }
};

} // namespace

TEST_F(ScrollCellPoolTest, HandsOutWhatListsOfItsSceneGaveBack)
{
    Engine::Scene& scene = world.ActiveScene();
    const std::tuple<IScrollViewPool*, const char*, const char*> cases[] = {
        {&ResourceSystemScrollPool::InstanceForScene(scene), PACKAGED, "Packaged[Assets/game/Row.prefab]"},
        {&UIScrollViewInternalPool::InstanceForScene(scene), BUILT_IN, "BuiltIn[Assets/Resources/Rows/Row.prefab]"},
    };
    for (const auto& [pool, path, name] : cases) {
        SCOPED_TRACE(name);
        SceneObject* row = pool->Spawn(path);
        ASSERT_TRUE(row) << log.Text();
        EXPECT_EQ(row->Name, name);
        EXPECT_FALSE(row->IsActive());
        SceneObject* other = pool->Spawn(path);
        EXPECT_NE(other, row);

        row->SetActive(true);
        Rectangle::Of(*row).SetSizeDelta({60.0f, 20.0f}); // A narrower list changes the row in the same way.
        pool->Despawn(other);
        pool->Despawn(row);
        EXPECT_FALSE(row->IsActive());
        EXPECT_LT(row->Position().x, -900.0f) << "out of sight";
        EXPECT_EQ(pool->Spawn(path), row) << "the latest first";
        EXPECT_EQ(Rectangle::Of(*row).SizeDelta().x, 100.0f) << "as new";
        other->DestroyNow();
        EXPECT_TRUE(pool->Spawn(path)) << "another in place of one that is gone";
        EXPECT_EQ(Errors(), 0u) << log.Text();
    }
}

TEST_F(ScrollCellPoolTest, TellsWhatItCannotGiveOrTake)
{
    ResourceSystemScrollPool& pool = ResourceSystemScrollPool::InstanceForScene(world.ActiveScene());
    EXPECT_FALSE(pool.Spawn("Assets/game/None.prefab"));
    EXPECT_NE(log.Text().find("Cannot load cell prefab for: Assets/game/None.prefab"), std::string::npos);
    pool.Despawn(nullptr);
    EXPECT_NE(log.Text().find("Can't despawn null object"), std::string::npos);
    pool.Despawn(&world.Create("Stranger"));
    EXPECT_NE(log.Text().find("Can't despawn Stranger"), std::string::npos);
}
