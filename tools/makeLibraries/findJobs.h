#pragma once

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// What there is to make of the content folder:
///
///     libraries/a/NAME.zip/      the archive a/NAME.zip; convertSources.h tells what becomes of each thing in it
///     libraries/sound/NAME.zip/  a library of sounds, which stay separate files
///     libraries/a/NAME.tiles.svg a library a/NAME_COLUMN_ROW/NAME.zip for each square of the drawing (makeTiles.h)
///     libraries/a/stills/        a PNG file in a/ for each line of its *.stills files (motion/renderStills.h)
///     libraries/a/FILE           a library that is this one file, converted in the same way
///     resources/a/FILE           the same for what the game reads directly, before it has loaded any library
///     fonts/                     the archive sceneryLibs/fonts.zip
///     screens/LIBRARY/*.screen   the templates in sceneryLibs/LIBRARY.zip; screens/kit has only components
///     texts/*.txt                the archives locale/LANGUAGE.zip (mergeTexts.h)
///     levels/LOCATION/*.level    the archives locations_zip/location_NUMBER.zip, by the ranges of "locations" in
///                                config.game; levels outside all ranges go 15 to an archive
///     replies/COMMAND/*.json     what a server would answer to COMMAND, merged from these files (mergeReplySource.h),
///                                with a checksum, in Dynamic/commands
///     farm/*.json                the farm's share of config.game (farm/makeFarm.h)
std::vector<Job> findJobs(const std::filesystem::path& content);

}  // namespace game::tools
