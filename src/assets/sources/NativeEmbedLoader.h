/*
 * Connects the packaged files to the shared queue of NativeLoaderBase: library lookups and
 * versions come from the embedResources of the ResourcesConfig singleton, and a request that needs
 * a new item gets an EmbedLoadingItem.
 */
#pragma once

#include "assets/ResourcesConfig.h"
#include "assets/sources/EmbedLoadingItem.h"
#include "assets/sources/NativeLoaderBase.h"

namespace game::assets {

/// A loader for files that are packaged with the game.
class NativeEmbedLoader : public NativeLoaderBase {
public:
    bool hasLib(std::string_view libId) const override {
        return ResourcesConfig::getInstance().embedResources.hasLib(libId);
    }
    std::string getLibVersion(std::string_view libId) const override {
        return ResourcesConfig::getInstance().embedResources.getVersion(libId);
    }

private:
    Ref<ILoadingItem> createLoadingItem(const RequestData& request) const override {
        return make<EmbedLoadingItem>(request);
    }
};

}  // namespace game::assets
