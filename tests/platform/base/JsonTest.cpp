/*
 * Checks the JSON reader and writer against each other: what is accepted and how it is written
 * again, what is refused and why, and the limits on depth and number of values. A refusal names a
 * place or a kind of error and does not quote the text, which may hold a token.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/base/Json.h"

namespace game {

namespace {

// Alternates objects and lists, the object outermost: depth 2 gives {"a":[1]}.
std::string nested(size_t depth) {
    std::string text;
    for (size_t level = 0; level < depth; ++level) {
        text += level % 2 ? "[" : "{\"a\":";
    }
    text += "1";
    for (size_t level = depth; level-- > 0;) {
        text += level % 2 ? "]" : "}";
    }
    return text;
}

}  // namespace

TEST(Json, readsWhatItAccepts) {
    struct Case {
        const char* text;
        const char* written;
    };
    // A byte order mark is skipped, and so is text after the value. A key given twice keeps its
    // first place and takes the last value. 9223372036854775808 is one more than a signed 64-bit
    // integer holds and still comes out with the same digits.
    const Case cases[] = {
        {"\xEF\xBB\xBF {\"b\" : 1, \"a\" : [true, null, \"\\u00e9\\n\"]}", "{\"b\":1,\"a\":[true,null,\"é\\n\"]}"},
        {"{\"a\":1} and more", "{\"a\":1}"},
        {"{\"a\":1,\"b\":2,\"a\":3}", "{\"a\":3,\"b\":2}"},
        {"[9223372036854775807, -9223372036854775808, 9223372036854775808, 1e2]",
         "[9223372036854775807,-9223372036854775808,9223372036854775808,100]"},
        {"[-0.0]", "[0]"},
        {"null", "null"},
    };
    for (const Case& expected : cases) {
        const std::optional<Value> value = readJson(expected.text);
        ASSERT_TRUE(value) << expected.text;
        EXPECT_EQ(writeJson(*value), expected.written);
    }
    EXPECT_EQ(readJson("[7]")->items()[0].kind(), Value::Kind::Int);
}

TEST(Json, refusesTheRestWithAReasonThatQuotesNothing) {
    struct Case {
        std::string text;
        const char* reason;
    };
    const Case cases[] = {
        {"", "line 1, column 1"},
        {"{\"token\":\n\"secret", "line 2, column 8"},
        {"{\"a\":secret}", "line 1, column 6"},
        {"[1e999]", "out of range"},
        {"[\"\xC3\x28\"]", "invalid string"},
        {"[\"\\ud800\"]", "invalid string"},
        {nested(deepestJson + 1), "deep"},
        {std::string(1'000'000, '['), "deep"},
    };
    for (const Case& refused : cases) {
        std::string reason;
        EXPECT_FALSE(readJson(refused.text, &reason)) << refused.text;
        EXPECT_NE(reason.find(refused.reason), std::string::npos) << reason;
        EXPECT_EQ(reason.find("secret"), std::string::npos) << reason;
        EXPECT_EQ(reason.find("999"), std::string::npos) << reason;
    }
}

TEST(Json, writesOnlyWhatCanBeReadBack) {
    const std::string deepest = nested(deepestJson);
    EXPECT_EQ(writeJson(readJson(deepest)->clone()), deepest);
    // One list around the deepest value is a level too many, so the writer throws where the reader
    // would refuse.
    EXPECT_THROW(writeJson(Value::list({*readJson(deepest)})), std::length_error);

    // JSON has no NaN, infinity or object handle, so these become null, and the invalid byte FF
    // becomes the replacement character.
    const Value odd =
        Value::list({NAN, INFINITY, Ref<Object>(make<Box<int>>(1)), "\xFF\"\\\x01", 0.1, 1.0 / 3, 5e-324});
    EXPECT_EQ(writeJson(odd), "[null,null,null,\"\xEF\xBF\xBD\\\"\\\\\\u0001\",0.1,0.3333333333333333,5e-324]");
}

TEST(Json, indentsForReaders) {
    const Value value = Value::map({{"a", Value::list({1, 2})}, {"b", Value::map()}});
    EXPECT_EQ(writeJson(value, JsonStyle::Indented),
              "{\n    \"a\": [\n        1,\n        2\n    ],\n    \"b\": {}\n}");
}

TEST(Json, refusesMoreValuesThanAnyFileOfTheGameHas) {
    std::string text = "[";
    // Adds mostJsonValues - 1 zeros. With the list itself that is exactly the limit, so the
    // closing {} is the one value too many.
    for (size_t i = 1; i < mostJsonValues; ++i) {
        text += "0,";
    }
    std::string reason;
    EXPECT_FALSE(readJson(text + "{}]", &reason));
    EXPECT_EQ(reason, "there are more than 1000000 values");
}

}  // namespace game
