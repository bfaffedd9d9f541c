/*
 * Runs the queue of NativeLoaderBase over files stored on the device: presence and version of a
 * library are looked up by its id in the localResources of ResourcesConfig, and a request that
 * needs a new item gets a LocalLoadingItem.
 */
#pragma once

#include "assets/ResourcesConfig.h"
#include "assets/sources/LocalLoadingItem.h"
#include "assets/sources/NativeLoaderBase.h"

namespace game::assets {

/// A loader for files that were downloaded earlier.
class NativeLocalLoader : public NativeLoaderBase {
public:
    bool hasLib(std::string_view libId) const override {
        return ResourcesConfig::getInstance().localResources.hasFile(libId);
    }
    std::string getLibVersion(std::string_view libId) const override {
        return ResourcesConfig::getInstance().localResources.getVersion(libId);
    }

private:
    Ref<ILoadingItem> createLoadingItem(const RequestData& request) const override {
        return make<LocalLoadingItem>(request);
    }
};

}  // namespace game::assets
