/*
 * Runs the queue of NativeLoaderBase over server requests; it answers yes for every library and
 * gives an empty version, without asking whether the server has the file.
 */
#pragma once

#include "assets/sources/NativeLoaderBase.h"
#include "assets/sources/NetworkLoadingItem.h"

namespace game::assets {

/// A loader for files from servers.
class NativeNetworkLoaderCS : public NativeLoaderBase {
public:
    bool hasLib(std::string_view /*libId*/) const override { return true; }
    std::string getLibVersion(std::string_view /*libId*/) const override { return {}; }

private:
    Ref<ILoadingItem> createLoadingItem(const RequestData& request) const override {
        return make<NetworkLoadingItem>(request);
    }
};

}  // namespace game::assets
