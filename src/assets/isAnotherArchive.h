#pragma once

#include "assets/sources/ILoadingItem.h"

namespace game::assets {

/// Whether a downloaded or saved archive lacks most of the files that the packed copy of its library has. Then another
/// library lies in its place, which could be read as well but would leave the game without levels or texts.
bool isAnotherArchive(const ILoadingItem& item);

}  // namespace game::assets
