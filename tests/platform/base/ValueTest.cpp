#include <gtest/gtest.h>

#include "platform/base/Json.h"
#include "platform/base/Value.h"

namespace game {

TEST(Value, copiesShareListsAndMapsUntilCloned) {
    Value original = Value::map({{"list", Value::list({1, Value::map({{"deep", 2}})})}});
    Value copy = original;
    const Value clone = original.clone();

    copy.set("new", true);
    Value list = original["list"];
    Value deep = list[1];
    deep.set("deep", 3);
    list.append("end");

    EXPECT_EQ(writeJson(original), R"({"list":[1,{"deep":3},"end"],"new":true})");
    EXPECT_EQ(writeJson(clone), R"({"list":[1,{"deep":2}]})");
}

TEST(Value, missingThingsReadAsNullAllTheWayDown) {
    const Value value = Value::map({{"name", "Ann"}});
    EXPECT_TRUE(value["a"][3]["b"].isNull());
    EXPECT_EQ(value["name"].asInt(7), 7);
    EXPECT_EQ(value["name"][0].asString("none"), "none");
    EXPECT_FALSE(value["name"].has("x"));
}

TEST(Value, writingMakesMapsAndListsOfNullOnly) {
    Value value;
    value.set("a", 1);
    EXPECT_THROW(value.append(1), std::logic_error);
    Value text = "text";
    EXPECT_THROW(text.set("a", 1), std::logic_error);
}

}  // namespace game
