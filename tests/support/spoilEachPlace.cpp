/*
 * Puts seven hostile values in turn into each place below the root and calls back for each: {"a":
 * [1, 2]} has two such places, which makes 14 calls.
 */
#include "tests/support/spoilEachPlace.h"

#include "platform/base/Json.h"

namespace game::test {

void spoilEachPlace(Value tree, const std::function<void()>& use) {
    const auto spoil = [&](Value& place) {
        Value original = place;
        for (const char* hostile : {"null", "2147483647", "-2147483648", "1e308", "\"x\"", "[[]]", "{}"}) {
            place = *readJson(hostile);
            use();
        }
        // Put back before the walk goes deeper, so that only one place is spoiled at a time.
        place = original;
        spoilEachPlace(original, use);
    };
    if (tree.isList() && tree.size() > 0) {
        spoil(tree.editItems().front());
    }
    for (size_t index = 0; tree.isMap() && index < tree.size(); ++index) {
        spoil(std::next(tree.editEntries().begin(), static_cast<std::ptrdiff_t>(index))->second);
    }
}

}  // namespace game::test
