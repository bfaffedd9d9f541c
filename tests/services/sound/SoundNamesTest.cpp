/*
 * Compares the sound names in the game's sources, and those in the texts that describe the sounds,
 * with the mp3 files in the repository. The first test cuts each source into code and quoted
 * texts, picks the texts that stand where a sound is named, and looks for them in the archives
 * loaded for that folder. The second follows the archive lines of each text and looks for the
 * sounds listed under them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>

namespace game::services {

namespace {

namespace fs = std::filesystem;

fs::path repository() {
    // The running program's folder has an entry "tests". canonical() resolves links, so its parent
    // is the repository even if the build folder only links to it. It throws if the entry is
    // missing.
    return fs::canonical(fs::read_symlink("/proc/self/exe").parent_path() / "tests").parent_path();
}

/// The archive that is loaded, besides the common one, while code of this folder of src runs.
std::string_view archiveOf(std::string_view folder) {
    // The first match wins, so the empty prefix must stay last: it fits each path that nothing
    // else fits, and the search thus finds an entry for whatever folder it gets. "dialogs/level"
    // has no closing slash and so also covers folders whose names merely begin that way.
    constexpr std::pair<std::string_view, std::string_view> ARCHIVES[] = {
        {"match3/", "field_core_sounds.zip"},        {"board_view/", "field_core_sounds.zip"},
        {"screens/level/", "field_core_sounds.zip"}, {"lessons/level/", "field_core_sounds.zip"},
        {"dialogs/level", "field_core_sounds.zip"},  {"farm/", "meta_core_sounds.zip"},
        {"dialogs/farm/", "meta_core_sounds.zip"},   {"lessons/farm/", "meta_core_sounds.zip"},
        {"screens/farm/", "meta_core_sounds.zip"},   {"", "map_core_sounds.zip"}};
    return std::ranges::find_if(ARCHIVES, [&](const auto& each) { return folder.starts_with(each.first); })->second;
}

bool exists(const std::string& sound, std::string_view archive) {
    const fs::path sounds = repository() / "content/libraries/sound";
    // The archives are folders here, in spite of their names. A sound may also lie loose beside
    // them.
    return fs::exists(sounds / (sound + ".mp3")) || fs::exists(sounds / archive / (sound + ".mp3")) ||
           fs::exists(sounds / "common_data_sounds.zip" / (sound + ".mp3"));
}

/// The texts of a source that stand where a sound's name belongs: playSound("click"), soundToPlay = "rope".
std::vector<std::string> soundsNamedIn(const fs::path& file) {
    // A word with sound, jingle or music in it, then a bracket or an equals sign, and no further
    // bracket up to the end. So `playSound(` fits, but `playSound(find(` doesn't.
    static const std::regex NAMES_A_SOUND(R"((sound|jingle|music)\w*\s*[({=][^(){\[]*$)", std::regex::icase);
    static const std::regex IS_A_NAME(R"(\w+)");
    std::vector<std::string> names;
    std::ifstream source(file);
    std::string code;  // since the last text that can't belong together with the next one
    bool isText = false;
    // Reading up to each quotation mark yields code and text in turn, beginning with code.
    for (std::string part; std::getline(source, part, '"'); isText = !isText) {
        if (!isText) {
            code += part;
            // Drops what lies before the last separator: `log(, 1); playSound(` becomes `
            // playSound(`. If there is none, npos + 1 is 0 and nothing is erased. Code before and
            // after a text is joined, so both names in `playSound(big ? "a" : "b")` are found.
            code.erase(0, code.find_last_of(";,}") + 1);
        } else if (std::regex_match(part, IS_A_NAME) && std::regex_search(code, NAMES_A_SOUND)) {
            names.push_back(part);
        }
    }
    return names;
}

}  // namespace

TEST(SoundNames, everySoundThatTheSourcesNameIsInAnArchiveThatIsLoadedThere) {
    int found = 0;
    const fs::path sources = repository() / "src";
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(sources)) {
        const std::string path = fs::relative(file, sources).string();
        if (!file.is_regular_file() || path.starts_with("services/") || path.starts_with("assets/")) {
            continue;
        }
        for (const std::string& sound : soundsNamedIn(file)) {
            EXPECT_TRUE(exists(sound, archiveOf(path))) << sound << " of " << path;
            ++found;
        }
    }
    // If the patterns or the folder stopped fitting, no name would be checked and the loop would
    // pass without a word.
    EXPECT_GT(found, 100);
}

TEST(SoundNames, eachSoundIsCommittedWhereItsTextPutsIt) {
    static const std::regex NAMED(R"((archive|noise|music) (\w[\w.]*).*)");
    const fs::path sounds = repository() / "content/libraries/sound";
    for (const fs::directory_entry& text : fs::directory_iterator(repository() / "content/sound")) {
        // Sounds listed before the first archive line belong directly in the sound folder; an
        // archive line holds for those after it.
        fs::path folder = sounds;
        std::ifstream lines(text.path());
        // Refers to the characters of the current line, so its parts have to be used before the
        // next line is read.
        std::smatch named;
        for (std::string line; std::getline(lines, line);) {
            if (!std::regex_match(line, named, NAMED)) {
                continue;
            }
            if (named[1] == "archive") {
                folder = sounds / named.str(2);
            } else {
                EXPECT_TRUE(fs::exists(folder / (named.str(2) + ".mp3"))) << line << " of " << folder;
            }
        }
    }
}

}  // namespace game::services
