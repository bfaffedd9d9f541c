/*
 * Packs a folder of drawings and motions into the files of one library. The motions are read
 * first, since they tell which elements to render; the rendered bitmaps then go into the
 * description of the skeletons, the pages of the atlas and the backgrounds. Backgrounds are
 * rendered along with the rest but stay out of the atlas, unless an armature or a named picture
 * uses them too.
 */
#include "tools/makeLibraries/motion/makeSkeleton.h"

#include <fmt/format.h>

#include "platform/base/Json.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/motion/amf.h"
#include "tools/makeLibraries/motion/skeletons.h"
#include "tools/makeLibraries/pictures/Atlas.h"

namespace game::tools {

namespace {

Atlas atlasOf(const Motion& motion, const Drawings& drawings) {
    Atlas atlas;
    // A set, as armatures may share a picture that the atlas needs once.
    std::set<std::string> asDrawn;
    for (const Armature& armature : motion.armatures) {
        atlas.keepTogether("armature " + armature.name, armature.pictures());
        asDrawn.merge(armature.pictures());
    }
    for (const NamedPicture& picture : motion.pictures) {
        const Cutout& cutout = drawings.get(picture.picture);
        // A centred or renamed picture needs an entry of its own; the others share the one that
        // armatures use.
        if (picture.isCentred || picture.name != picture.picture) {
            atlas.add(picture.name, picture.isCentred ? cutout.centred() : cutout.bitmap);
        } else {
            asDrawn.insert(picture.name);
        }
    }
    for (const std::string& id : asDrawn) {
        atlas.add(id, drawings.get(id).bitmap);
    }
    return atlas;
}

std::set<std::string> usedElements(const Motion& motion) {
    std::set<std::string> ids(motion.backgrounds.begin(), motion.backgrounds.end());
    for (const Armature& armature : motion.armatures) {
        ids.merge(armature.pictures());
    }
    for (const NamedPicture& picture : motion.pictures) {
        ids.insert(picture.picture);
    }
    return ids;
}

}  // namespace

FileMap makeSkeleton(const fs::path& folder, Output& output) {
    Drawings drawings(folder);
    const Motion motion = Motion::readFolder(folder, drawings);
    // Has to come before describeSkeletons, atlasOf and the backgrounds, which all read the
    // bitmaps.
    drawings.render(usedElements(motion));

    // Without a name of its own, the motion of "bee/drawings" is called "bee".
    const std::string name = motion.name.empty() ? folder.parent_path().stem().string() : motion.name;
    FileMap files{{"skeleton.amf3", writePackedAmf(describeSkeletons(name, motion, drawings))}};
    std::vector<AtlasPage> pages = atlasOf(motion, drawings).pages();
    for (size_t i = 0; i < pages.size(); ++i) {
        const std::string page = i == 0 ? "texture" : fmt::format("texture{}", i + 1);
        files[page + ".amf3"] = writePackedAmf(pages[i].toValue(name));
        files[page + ".png"] = std::move(pages[i].png);
    }

    for (const std::string& id : motion.backgrounds) {
        output.addLibrary(fmt::format("misc/level_backgrounds/{}.jpg", id), drawings.get(id).bitmap.toJpeg());
    }
    if (!motion.pool.empty()) {
        output.resources[motion.pool + "Stones.json"] = toBytes(writeJson(describeClips(motion, false)));
        output.resources[motion.pool + "Effects.json"] = toBytes(writeJson(describeClips(motion, true)));
    }
    return files;
}

}  // namespace game::tools
