/*
 * Passes the end of the loader registry on to CoreResourceLoader, which destroys the loaders.
 */
#include "assets/ResourceLoaders.h"

#include "assets/CoreResourceLoader.h"

namespace game::assets {

void ResourceLoaders::dispose() {
    CoreResourceLoader::killAllLoaders();
}

}  // namespace game::assets
