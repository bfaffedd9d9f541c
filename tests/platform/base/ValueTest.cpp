/*
 * Checks the dynamic value type: sharing and cloning, reading what is missing, writing, equality
 * and conversion. Lists and maps are shared by copies, so a write through one handle shows in the
 * others until clone makes a deep copy.
 */
#include <gtest/gtest.h>

#include "platform/base/Json.h"
#include "platform/base/Value.h"

namespace game {

TEST(Value, copiesShareListsAndMapsUntilCloned) {
    Value original = Value::map({{"list", Value::list({1, Value::map({{"deep", 2}})})}});
    Value copy = original;
    const Value clone = original.clone();

    // The copy refers to the same map, so the new key shows up in original as well. The clone was
    // taken before and keeps the old content at every depth.
    copy.set("new", true);
    Value list = original.edit("list");
    Value deep = list.edit(1);
    deep.set("deep", 3);
    list.append("end");

    EXPECT_EQ(writeJson(original), R"({"list":[1,{"deep":3},"end"],"new":true})");
    EXPECT_EQ(writeJson(clone), R"({"list":[1,{"deep":2}]})");
}

// Whoever may only read must not hand the map on to somebody who writes.
static_assert(std::is_convertible_v<Value&, Value> && !std::is_convertible_v<const Value&, Value>);

TEST(Value, missingThingsReadAsNullAllTheWayDown) {
    const Value value = Value::map({{"name", "Ann"}});
    EXPECT_TRUE(value["a"][3]["b"].isNull());
    // The as-methods don't convert: a text is no number, so the fallback 7 comes back.
    EXPECT_EQ(value["name"].asInt(7), 7);
    EXPECT_EQ(value["name"][0].asString("none"), "none");
    EXPECT_FALSE(value["name"].has("x"));
}

TEST(Value, writingMakesMapsAndListsOfNullOnly) {
    Value value;
    value.set("a", 1);
    // The first set has turned the null into a map, and a map can't become a list any more.
    EXPECT_THROW(value.append(1), std::logic_error);
    Value text = "text";
    EXPECT_THROW(text.set("a", 1), std::logic_error);
}

TEST(Value, equalsByContentWhateverTheOrderOfKeysAndTheKindOfNumber) {
    const Value one = Value::map({{"a", 1}, {"b", Value::list({2.5, nullptr})}});
    EXPECT_EQ(one, Value::map({{"b", Value::list({2.5, nullptr})}, {"a", 1.0}}));
    EXPECT_NE(one, Value::map({{"a", 1}, {"c", Value::list({2.5, nullptr})}}));
    EXPECT_NE(Value(0), Value(false));
    EXPECT_NE(Value(1), Value("1"));
    EXPECT_TRUE(one.isSameAs(Value(one)));
    EXPECT_FALSE(one.isSameAs(one.clone()));
}

TEST(Value, turnsIntoWholeNumbersAndTexts) {
    struct Case {
        Value value;
        int number;
        const char* text;
    };
    // toInt rounds halves to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. It reads numbers
    // in texts and gives 0 for booleans and lists.
    const Case cases[] = {
        {nullptr, 0, "null"},
        {true, 0, "true"},
        {12, 12, "12"},
        {2.5, 2, "2.5"},
        {3.5, 4, "3.5"},
        {4.0, 4, "4"},
        {"-7", -7, "-7"},
        {"seven", 0, "seven"},
        {1e12, INT32_MAX, "1000000000000"},
        {Value::list({1, "a"}), 0, "[1,\"a\"]"},
    };
    for (const Case& expected : cases) {
        EXPECT_EQ(expected.value.toInt(), expected.number) << expected.text;
        EXPECT_EQ(expected.value.toText(), expected.text);
    }
    EXPECT_EQ(Value(int64_t{1} << 40).asInt(), INT32_MAX);
    // Unlike toInt, asInt cuts the fraction off, so 2.9 gives 2 and not 3.
    EXPECT_EQ(Value(2.9).asInt(), 2);
}

}  // namespace game
