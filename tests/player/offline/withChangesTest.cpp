#include <gtest/gtest.h>

#include "player/offline/withChanges.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

TEST(WithChanges, repeatsOnlyWhatHasChanged) {
    struct Case {
        const char *name, *record, *before, *after, *result;
    };
    constexpr Case CASES[] = {
        {"nothing", R"({"currency": {"coins": 5}})", R"({"currency": {"coins": 9}})", R"({"currency": {"coins": 9}})",
         R"({"currency": {"coins": 5}})"},
        {"coins and boosters", R"({"currency": {"coins": 500, "stars": 3}, "boosters": {"paw": 1, "wand": 2}})",
         R"({"currency": {"coins": 300, "stars": 6}, "boosters": {"paw": 4}})",
         R"({"currency": {"coins": 210, "stars": 9}, "boosters": {"paw": 4, "wand": 3}})",
         R"({"currency": {"coins": 410, "stars": 9}, "boosters": {"paw": 1, "wand": 5}})"},
        {"a part of the boosters", R"({"boosters": {"paw": 1}})", R"({"boosters": {"paw": 3, "wand": 3}})",
         R"({"boosters": {"paw": 3, "wand": 2}})", R"({"boosters": {"paw": 1, "wand": 2}})"},
        {"more coins than there are", R"({"currency": {"coins": 50}})", R"({"currency": {"coins": 300}})",
         R"({"currency": {"coins": 210}})", R"({"currency": {"coins": 0}})"},
        {"ids", R"({"purchases": ["a", "b"]})", R"({"purchases": ["a"]})", R"({"purchases": ["c"]})",
         R"({"purchases": ["b", "c"]})"},
        {"what nobody else has changed, in its order", R"({"steps": [1, 2, 3]})", R"({"steps": [1, 2, 3]})",
         R"({"steps": [3, 4, 1]})", R"({"steps": [3, 4, 1]})"},
        {"the first id", "{}", "{}", R"({"purchases": ["a"]})", R"({"purchases": ["a"]})"},
        {"one of two live events", R"({"events": [{"name": "a", "n": 1}, {"name": "b", "n": 1}]})",
         R"({"events": [{"name": "a"}, {"name": "b"}]})", R"({"events": [{"name": "a"}, {"name": "b", "n": 2}]})",
         R"({"events": [{"name": "a", "n": 1}, {"name": "b", "n": 2}]})"},
        {"an event that has ended", R"({"events": [{"name": "a", "n": 1}]})", R"({"events": [{"name": "a"}]})",
         R"({"events": []})", R"({"events": []})"},
        {"a name", R"({"customName": "Vera", "flag": 1})", R"({"customName": "Rosa", "flag": 2})",
         R"({"customName": "Anna", "flag": 2})", R"({"customName": "Anna", "flag": 1})"},
        {"an entry that has gone", R"({"sale": 1, "gift": 1})", R"({"sale": 2, "gift": 1})", R"({"gift": 1})",
         R"({"gift": 1})"},
    };
    for (const Case& each : CASES) {
        SCOPED_TRACE(each.name);
        const Value record = test::json(each.record);
        EXPECT_EQ(withChanges(record, test::json(each.before), test::json(each.after)), test::json(each.result));
        EXPECT_EQ(record, test::json(each.record));
    }
}

}  // namespace
}  // namespace game::player
