#pragma once

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// What there is to make of the content folder:
///
///     libraries/a/NAME.zip/      the archive a/NAME.zip; convertSources.h tells what becomes of each thing in it
///     libraries/sound/NAME.zip/  a library of sounds, which stay separate files
///     libraries/a/FILE           a library that is this one file, converted in the same way
///     resources/a/FILE           the same for what the game reads directly, before it has loaded any library
///     fonts/                     the archive sceneryLibs/fonts.zip
///     screens/LIBRARY/*.screen   the templates in sceneryLibs/LIBRARY.zip; screens/kit has only components
///     texts/*.txt                the archives locale/LANGUAGE.zip (mergeTexts.h)
///     levels/LOCATION/*.level    the archives locations_zip/location_NUMBER.zip, by the ranges of "locations" in
///                                config.game; levels outside all ranges go 15 to an archive
///     replies/COMMAND/*.json     what a server would answer to COMMAND, merged from these files (mergeReplySource.h),
///                                with a checksum, in Dynamic/commands
std::vector<Job> findJobs(const std::filesystem::path& content);

}  // namespace game::tools
