#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/engine/Picture.h"

namespace game::tools {

/// One large picture, and the XML that says where the small ones are in it.
struct AtlasPage {
    engine::Picture picture;
    std::string description;
};

/// Lays pictures side by side, each with clear pixels around it so that none shows at another's edge. What doesn't fit
/// on one page goes on the next. The same pictures give the same pages. Throws std::invalid_argument for one that is
/// larger than a page.
std::vector<AtlasPage> packAtlas(const std::map<std::string, engine::Picture>& pictures, int pageSide = 2048);

}  // namespace game::tools
