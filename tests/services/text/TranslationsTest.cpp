/*
 * Compares the English and Russian texts shipped beside the test program: both must have the same
 * keys, in whatever order, and no blank text.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/engine/Files.h"
#include "services/text/Language.h"

namespace game::services {

namespace {

std::vector<std::string> keysOf(const Language& language) {
    std::vector<std::string> keys;
    for (const auto& [key, text] : language.dict().entries()) {
        EXPECT_NE(text.asString(), "") << key;
        keys.push_back(key);
    }
    return keys;
}

}  // namespace

TEST(Translations, haveEveryTextInEachLanguage) {
    // Found from the running program's own path, so the working directory doesn't matter.
    const engine::Files content(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content");
    const auto read = [&content](const std::string& lang) {
        return Language::encode(content.readText(fmt::format("libraries/locale/{0}.zip/{0}.json", lang)));
    };
    const std::vector<std::string> english = keysOf(read("en"));
    // Two empty tables would match each other, so this must be checked apart.
    EXPECT_FALSE(english.empty());
    EXPECT_THAT(keysOf(read("ru")), testing::UnorderedElementsAreArray(english));
}

}  // namespace game::services
