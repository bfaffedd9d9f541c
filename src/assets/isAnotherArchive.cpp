/*
 * Compares the file names in a loaded archive with those in its packed copy. The contents of the
 * files are not compared.
 */
#include "assets/isAnotherArchive.h"

#include <algorithm>

#include "assets/ResourcesConfig.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/engine/ZipReader.h"
#include "platform/util/tryTo.h"

namespace game::assets {

bool isAnotherArchive(const ILoadingItem& item) {
    const EmbedResourceManager& packed = ResourcesConfig::getInstance().embedResources;
    const std::string& path = item.requestData().localUrl;
    // An item from the package itself needs no check, and without a packed zip file there is
    // nothing to compare with.
    if (item.source() == Source::Embed || !path.ends_with(".zip") || !packed.hasLib(path) || !packed.isFile(path)) {
        return false;
    }
    const Ref<LoadedBytes> archive = item.content().asObject<LoadedBytes>();
    std::optional<Bytes> copy = engine::Engine::current().resources().bytes(packed.getResourcePath(path));
    // Stays false if either archive is absent or the comparison throws, so only a finished
    // comparison can reject an item.
    bool isAnother = false;
    if (archive && copy) {
        tryTo("compare " + path + " with its packed copy", [&] {
            const engine::ZipReader loaded(bytesOf(archive));
            const engine::ZipReader wanted(std::make_shared<const Bytes>(std::move(*copy)));
            const auto common =
                std::ranges::count_if(wanted.names(), [&](const auto& name) { return loaded.has(name); });
            // Of 10 packed names, 4 in common give 8 < 10 and reject the archive, while 5 give 10
            // < 10 and accept it. An empty packed copy rejects nothing.
            isAnother = 2 * common < std::ssize(wanted.names());
        });
    }
    return isAnother;
}

}  // namespace game::assets
