// Makes what the board looks like from content/art/board: a page of pictures, the skeletons that move them, and the
// lists of clips.
//
//     makeBoard CONTENT-FOLDER                        writes them
//     makeBoard CONTENT-FOLDER ANIMATION...           draws moments of these animations into files of their names

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <iostream>
#include <span>
#include <vector>

#include "Amf.h"
#include "Atlas.h"
#include "ContactSheet.h"
#include "Drawings.h"
#include "Motion.h"
#include "Skeletons.h"
#include "platform/base/Json.h"

namespace game::tools {

namespace {

constexpr const char* NAME = "Explosions";  // what the game calls the skeletons and their atlas

// Closing before the check matters: the stream holds bytes back, so a full disk may not show until
// they are flushed. A file that couldn't be opened ends in the same error, as its stream has
// failed from the start.
void save(const std::filesystem::path& path, std::string_view bytes) {
    std::ofstream file(path, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) {
        throw std::runtime_error(fmt::format("{} can't be written", path.string()));
    }
    std::cout << fmt::format("{}: {} bytes\n", path.string(), bytes.size());
}

Motion readAll(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".motion") {
            files.push_back(entry.path());
        }
    }
    // A folder is listed in no particular order. Sorting by path fixes the order of armatures and
    // pictures, and with it which armature drawSheet() finds first.
    std::ranges::sort(files);
    Motion motion;
    for (const std::filesystem::path& file : files) {
        motion.read(file);
    }
    return motion;
}

// The atlas has to know its pictures before arrange(), and the page and its description are taken
// after that, so that both tell of the same places.
void writeAll(const std::filesystem::path& content, const Motion& motion, Drawings& drawings) {
    Atlas atlas;
    for (const Armature& armature : motion.armatures) {
        for (const Part& part : armature.parts) {
            atlas.add(part.picture, drawings.get(part.picture));
        }
    }
    for (const NamedPicture& picture : motion.pictures) {
        // The drawing is looked up by one name and put into the atlas under another, by which the
        // game asks for it.
        atlas.add(picture.name, drawings.get(picture.picture), picture.isCentred);
    }
    atlas.arrange();
    const std::filesystem::path library = content / "libraries/libs/Gfx.zip";
    // Despite its ending, Gfx.zip is a folder here, into which the three files below go.
    std::filesystem::create_directories(library);
    std::filesystem::create_directories(content / "libraries/misc/level_backgrounds");
    save(library / "texture.png", asText(atlas.page()));
    save(library / "texture.amf3", asText(writePackedAmf(atlas.describe(NAME))));
    save(library / "skeleton.amf3", asText(writePackedAmf(describeSkeletons(NAME, motion, drawings))));
    for (const std::string& background : motion.backgrounds) {
        save(content / fmt::format("libraries/misc/level_backgrounds/{}.jpg", background),
             asText(toPhoto(drawings.get(background).surface.get())));
    }
    // The flag splits the same clips between two files: those that aren't effects here, the
    // effects in the next.
    save(content / "graphicsConfigStones.json", writeJson(describeClips(motion, false), JsonStyle::Indented));
    save(content / "graphicsConfigEffects.json", writeJson(describeClips(motion, true), JsonStyle::Indented));
}

// The first armature that has the animation is drawn, and the search ends there. The picture goes
// into the working folder, not into the content folder.
void drawSheet(const std::string& name, const Motion& motion, Drawings& drawings) {
    for (const Armature& armature : motion.armatures) {
        const auto found = std::ranges::find(armature.animations, name, &Animation::name);
        if (found != armature.animations.end()) {
            save(name + ".png", asText(drawContactSheet(armature, *found, drawings)));
            return;
        }
    }
    throw std::runtime_error(fmt::format("There is no animation \"{}\"", name));
}

void run(std::span<char*> arguments) {
    if (arguments.size() < 2) {
        throw std::runtime_error("makeBoard CONTENT-FOLDER [ANIMATION...]");
    }
    const std::filesystem::path content = arguments[1];
    Drawings drawings(content / "art/board");
    Motion motion = readAll(content / "art/board");
    // This comes before any drawing is fetched, since writeAll() gets the picture of each part
    // that is left in an armature.
    motion.dropMissing([&](const std::string& picture) { return drawings.has(picture); });
    // The program's own name counts as an argument, so two mean that just the folder was given.
    // With "makeBoard content boom" there are three: the content stays as it is, and the loop
    // below draws the sheet of "boom".
    if (arguments.size() == 2) {
        writeAll(content, motion, drawings);
    }
    for (const char* name : arguments.subspan(2)) {
        drawSheet(name, motion, drawings);
    }
}

}  // namespace

}  // namespace game::tools

int main(int count, char** arguments) {
    try {
        game::tools::run({arguments, static_cast<size_t>(count)});
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
