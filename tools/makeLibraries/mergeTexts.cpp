/*
 * Builds one Value per language and fills them side by side, key by key. Each translation passes
 * its checks before it is stored: it must exist, have the placeholders of the first language and
 * use only characters that all the fonts have. The helpers throw just the end of a sentence;
 * mergeTexts puts the place and the key before it, as in: a.txt:12: the text "title" has no line
 * that begins with "ru".
 */
#include "tools/makeLibraries/mergeTexts.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <regex>
#include <set>
#include <stdexcept>

#include "platform/base/Utf8.h"
#include "tools/Lines.h"

namespace game::tools {

namespace {

// The first one is the reference for the placeholders of the others.
constexpr const char* LANGUAGES[] = {"en", "ru"};
constexpr const char* LANGUAGE_FILE_VERSION = "0.8";

// The result is a set, so translations may reorder or repeat placeholders. A dollar takes one
// digit: "$10" counts as "$1".
std::set<std::string> placeholdersIn(const std::string& text) {
    static const std::regex PLACEHOLDER(R"(\$\d|\{\{\w+\}\}|%[a-z_]+%)");
    return {std::sregex_token_iterator(text.begin(), text.end(), PLACEHOLDER), std::sregex_token_iterator()};
}

std::string translationOf(const Line& key, const std::string& language) {
    const auto found =
        std::ranges::find_if(key.children, [&](const Line& line) { return line.text.starts_with(language + " "); });
    if (found == key.children.end()) {
        throw std::runtime_error(fmt::format("has no line that begins with \"{}\"", language));
    }
    // Each language has to be found, so more lines than languages means that one is repeated or
    // unknown.
    if (!found->children.empty() || key.children.size() > std::size(LANGUAGES)) {
        throw std::runtime_error("must have one line for each language; write \\n for a line break");
    }
    return found->text.substr(found->text.find_first_not_of(' ', language.size()));
}

struct Font {
    std::string name;
    // Code points, from the id of each char element.
    std::set<char32_t> characters;
};

Font readFont(const std::filesystem::path& description) {
    Font font{description.stem(), {}};
    pugi::xml_document xml;
    xml.load_file(description.c_str());
    for (const pugi::xml_node character : xml.child("font").child("chars").children("char")) {
        font.characters.insert(character.attribute("id").as_uint());
    }
    return font;
}

// A character has to be in every font, and the error names the first font that lacks it. Without
// fonts nothing is checked.
void checkCharacters(const std::string& text, const std::vector<Font>& fonts) {
    for (const char32_t character : utf8::decode(text)) {
        for (const Font& font : fonts) {
            if (!font.characters.contains(character)) {
                throw std::runtime_error(fmt::format("has the character {}, which the font {} lacks",
                                                     utf8::encode({&character, 1}), font.name));
            }
        }
    }
}

}  // namespace

std::map<std::string, Value> mergeTexts(const std::vector<std::filesystem::path>& sources,
                                        const std::vector<std::filesystem::path>& fontDescriptions) {
    std::vector<Font> fonts;
    std::ranges::transform(fontDescriptions, std::back_inserter(fonts), readFont);
    std::map<std::string, Value> languages;
    for (const char* language : LANGUAGES) {
        languages[language] =
            Value::map({{"ver", LANGUAGE_FILE_VERSION}, {"id", language}, {"translations", Value::map()}});
    }
    std::map<std::string, std::string> places;
    for (const std::filesystem::path& file : sources) {
        for (const Line& key : readLines(file)) {
            const std::string place = fmt::format("{}:{}", file.string(), key.number);
            try {
                // emplace keeps the earlier entry, so other points to the place where the key came
                // first, possibly in another source.
                if (const auto [other, isNew] = places.emplace(key.text, place); !isNew) {
                    throw std::runtime_error("is also at " + other->second);
                }
                for (auto& [language, content] : languages) {
                    const std::string text = translationOf(key, language);
                    if (placeholdersIn(text) != placeholdersIn(translationOf(key, LANGUAGES[0]))) {
                        throw std::runtime_error("has different placeholders in its languages");
                    }
                    checkCharacters(text, fonts);
                    content.edit("translations").set(key.text, text);
                }
            } catch (const std::runtime_error& error) {
                throw std::runtime_error(fmt::format("{}: the text \"{}\" {}", place, key.text, error.what()));
            }
        }
    }
    return languages;
}

}  // namespace game::tools
