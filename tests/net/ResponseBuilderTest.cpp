/*
 * Checks that a builder edits the very reply it was given and refuses calls that do not fit the
 * node it stands on.
 */
#include <gtest/gtest.h>

#include "net/ResponseBuilder.h"

namespace game::net {
namespace {

TEST(ResponseBuilder, editsTheGivenReplyInPlace) {
    Value reply = Value::map({{"builder", Value::map({{"xp", 1}, {"old", 2}})}});
    ResponseBuilder tasks = ResponseBuilder(reply).dictionary("builder").remove("old").array("tasks");
    // Index 2 of the empty array fills 0 and 1 with null; arrayAt(0) then replaces the first null.
    tasks.dictionaryAt(2).setValue("name", "sow").parent().arrayAt(0).pushValues({1, 2});
    tasks.parent().setValue("xp", 3);

    EXPECT_EQ(reply.toText(), R"({"builder":{"xp":3,"tasks":[[1,2],null,{"name":"sow"}]}})");
    EXPECT_TRUE(tasks.getRootDictionary().isSameAs(reply));
    EXPECT_THROW(tasks.dictionary("a"), std::logic_error);
    EXPECT_THROW(tasks.parent().pushValue(1), std::logic_error);
    EXPECT_THROW(tasks.parent().dictionary("xp"), std::logic_error);
}

}  // namespace
}  // namespace game::net
