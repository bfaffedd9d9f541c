// Makes all that the game loads from the sources in content/. The build runs it; docs/art.md tells how to add art.
//
//     makeLibraries CONTENT-FOLDER OUTPUT-FOLDER    brings the output folder up to date
//     makeLibraries --look FOLDER NAME...           writes NAME.png into the current folder for each name: the contact
//                                                   sheet of an animation, an element of a drawing, or a whole SVG
//                                                   file. ARMATURE:ANIMATION chooses among animations of one name

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/findJobs.h"
#include "tools/makeLibraries/motion/contactSheet.h"
#include "tools/makeLibraries/runJobs.h"

namespace game::tools {

namespace {

Bitmap preview(const std::string& name, const Motion& motion, Drawings& drawings) {
    for (const Armature& armature : motion.armatures) {
        const auto found = std::ranges::find_if(armature.animations, [&](const Animation& animation) {
            return name == animation.name || name == armature.name + ":" + animation.name;
        });
        if (found != armature.animations.end()) {
            drawings.render(armature.pictures());
            return drawContactSheet(armature, *found, drawings);
        }
    }
    if (!drawings.has(name)) {
        throw std::runtime_error(fmt::format("there is no animation and no element \"{}\"", name));
    }
    drawings.render({name});
    return drawings.get(name).bitmap;
}

int look(const fs::path& folder, std::span<const std::string> names) {
    Drawings drawings(folder);
    const Motion motion = Motion::readFolder(folder, drawings);
    for (const std::string& name : names) {
        const Bitmap picture =
            name.ends_with(".svg") ? Drawing(folder / name).render() : preview(name, motion, drawings);
        const std::string file = fs::path(name).filename().string() + ".png";
        writeFile(file, picture.toPng());
        fmt::print("{}\n", file);
    }
    return 0;
}

int makeLibraries(const fs::path& content, const fs::path& output) {
    if (!fs::is_directory(content)) {
        throw std::runtime_error(fmt::format("there is no folder {}", content.string()));
    }
    const JobsReport report = runJobs(findJobs(content), output);
    for (const std::string& name : report.made) {
        fmt::print("-- made {}\n", name);
    }
    for (const std::string& error : report.errors) {
        fmt::print(stderr, "error: {}\n", error);
    }
    return report.errors.empty() ? 0 : 1;
}

int runCommand(std::span<const std::string> arguments) {
    if (arguments.size() > 2 && arguments[0] == "--look") {
        return look(arguments[1], arguments.subspan(2));
    }
    if (arguments.size() == 2 && !arguments[0].starts_with("--")) {
        return makeLibraries(arguments[0], arguments[1]);
    }
    fmt::print(stderr, "makeLibraries CONTENT-FOLDER OUTPUT-FOLDER\nmakeLibraries --look FOLDER NAME...\n");
    return 2;
}

}  // namespace

}  // namespace game::tools

int main(int count, char** arguments) {
    try {
        return game::tools::runCommand(std::vector<std::string>(arguments + 1, arguments + count));
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
}
