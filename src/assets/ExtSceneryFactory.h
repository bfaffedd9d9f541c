#pragma once

#include <string>
#include <vector>

#include "animation/TarnFactory.h"
#include "assets/AmfCompressedInput.h"

namespace game::assets {

/// Makes armatures from the packed data of a library.
class ExtSceneryFactory : public animation::TarnFactory {
public:
    struct Page {
        Ref<LoadedBytes> textureData;
        Ref<display::SceneryTexture> textureAtlas;
    };

    /// What the files of an atlas page are called, without extension: "texture", then "texture2" and so on.
    static std::string pageName(size_t index) { return index == 0 ? "texture" : "texture" + std::to_string(index + 1); }

    /// Needs at least one page. Throws as readGfxObkect() does.
    void gfxParseFiles(const Ref<LoadedBytes>& skeletonData, const std::vector<Page>& pages) {
        animation::GfxObject gfx{make<AmfCompressedInput>(skeletonData),
                                 make<AmfCompressedInput>(pages.at(0).textureData), pages[0].textureAtlas};
        for (size_t i = 1; i < pages.size(); ++i) {
            gfx.morePages.push_back({make<AmfCompressedInput>(pages[i].textureData), pages[i].textureAtlas});
        }
        readGfxObkect(gfx);
    }
};

}  // namespace game::assets
