#include <gtest/gtest.h>

#include "platform/util/DictionaryUtils.h"
#include "platform/util/JsonExtension.h"

namespace game {

TEST(JsonExtension, readsOneKindOnly) {
    EXPECT_EQ(JsonExtension::jsonToDictionary(R"({"a": 1} rest)"), Value::map({{"a", 1.0}}));
    EXPECT_EQ(JsonExtension::jsonToArray("[1]"), Value::list({1}));
    EXPECT_TRUE(JsonExtension::jsonToDictionary("[1]").isNull());
    EXPECT_TRUE(JsonExtension::jsonToArray("{}").isNull());
    EXPECT_TRUE(JsonExtension::jsonToDictionary("{").isNull());
}

TEST(JsonExtension, knowsTheShapeOfJson) {
    for (const char* text : {"", "{}", "[1]", "{]"}) {
        EXPECT_TRUE(JsonExtension::isValidJSON(text)) << text;
    }
    for (const char* text : {"[1", "a", " {}", "<html>"}) {
        EXPECT_FALSE(JsonExtension::isValidJSON(text)) << text;
    }
}

TEST(DictionaryUtils, copiesTheMapAndSharesItsValues) {
    const Value map = Value::map({{"list", Value::list()}});
    Value copy = DictionaryUtils::clone(map);
    copy.set("own", 1);
    EXPECT_FALSE(map.has("own"));
    EXPECT_TRUE(copy["list"].isSameAs(map["list"]));
}

}  // namespace game
