/*
 * Reads a saved library from the local folder and decodes it according to its guessed type.
 */
#include "assets/sources/LocalLoadingItem.h"

#include "assets/LoadedBytes.h"
#include "assets/ResourcesConfig.h"

namespace game::assets {

engine::Task LocalLoadingItem::fetch() {
    co_await decode(make<LoadedBytes>(ResourcesConfig::getInstance().localResources.getFile(requestData().localUrl)));
}

}  // namespace game::assets
