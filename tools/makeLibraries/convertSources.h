// What becomes of each kind of source in a library:
//
//     skeleton/      *.svg, *.motion, *.scenes: skeleton.amf3 and the pages of its atlas (motion/makeSkeleton.h)
//     NAME/          a folder of pictures: the atlas NAME.png with NAME.xml, or NAME1, NAME2 and so on
//     map.svg        a location's background, atlas and template (makeMap.h)
//     *.icons.svg    a PNG file for each of its icons in each size (makeIcons.h)
//     NAME.jpg.svg   NAME.jpg, for large pictures without transparency
//     NAME.svg       NAME.png
//     all else       itself
//
// A new kind of source is a line in the table of convertSources.cpp.
#pragma once

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// The files that these sources become, by name. What belongs outside of the library is added to `output`. Throws
/// std::runtime_error when two sources become files of the same name.
FileMap convertSources(const std::vector<std::filesystem::path>& sources, Output& output);

/// The pages and descriptions of an atlas. NAME.svg and NAME.png become the picture NAME, at their full size; of
/// NAME.sheet.svg each top-level group becomes a picture that is named by its id and cropped to what is visible, and of
/// NAME.centred.svg one with the group's origin in its middle; NAME.symbols.svg has pictures of screens
/// (pictures/Symbols.h), whose kit is the subfolder kit/; stills/ has icons made of animations (motion/renderStills.h).
FileMap makeAtlas(const std::string& name, const std::vector<std::filesystem::path>& sources);

}  // namespace game::tools
