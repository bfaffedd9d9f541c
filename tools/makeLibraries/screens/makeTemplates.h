// The compiler of *.screen files, whose language docs/screens.md describes. A source goes through four steps:
// Element::read, Components::expand, Box::layOut and writeTemplate.
#pragma once

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// The JSON files of the templates in the sources below `library`. Components come from all of `sources`, and the
/// sizes of pictures from the *.symbols.svg files among them.
FileMap makeTemplates(const std::filesystem::path& library, const std::vector<std::filesystem::path>& sources);

}  // namespace game::tools
