#include "local_server/Recipes.h"

#include <gtest/gtest.h>

using LocalServer::Expand;
using LocalServer::Json;

TEST(Recipes, WritesOneObjectForEachValue)
{
    const Json recipe = Json::parse(R"([
        "first",
        {
            "$repeat": {"kind level": [["a", 1], ["b", 9]], "n": [1, 3]},
            "Id": "{kind}_{n}",
            "N": "{n}",
            "Price": ["$rise", "n", 10, ["$rise", "level", 20, 30]],
            "Later": ["$from", "n", 3, "{level}"]
        }
    ])");
    EXPECT_EQ(Expand(recipe), Json::parse(R"([
        "first",
        {"Id": "a_1", "N": 1, "Price": 10, "Later": 0}, {"Id": "a_2", "N": 2, "Price": 15, "Later": 0},
        {"Id": "a_3", "N": 3, "Price": 20, "Later": 1}, {"Id": "b_1", "N": 1, "Price": 10, "Later": 0},
        {"Id": "b_2", "N": 2, "Price": 20, "Later": 0}, {"Id": "b_3", "N": 3, "Price": 30, "Later": 9}
    ])"));
    EXPECT_EQ(Expand(Json::parse(R"([
        {"$repeat": {"place toys": [["Park", [["Tree", 1], ["Duck", 2]]], ["Pier", [["Boat", 3]]]]},
         "{place}": [{"$repeat": {"toy x": "{toys}"}, "{toy}": "{x}"}]}
    ])")),
              Json::parse(R"([{"Park": [{"Tree": 1}, {"Duck": 2}]}, {"Pier": [{"Boat": 3}]}])"))
        << "a list of values may be a value itself";
    EXPECT_THROW(Expand(Json::parse(R"(["$rise", "n", 1, 2])")), std::runtime_error);
}
