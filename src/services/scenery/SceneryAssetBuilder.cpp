#include "services/scenery/SceneryAssetBuilder.h"

#include "display/text/SdfBitmapFont.h"

namespace game::services {

Ref<display::IBitmapFont> SceneryAssetBuilder::buildBitmapFont(const Ref<display::SceneryTexture>& texture,
                                                               std::string_view rawXml) {
    if (rawXml.find(R"(renderMode="sdf")") != std::string_view::npos) {
        return make<display::SdfBitmapFont>(texture, rawXml);
    }
    return make<display::BitmapFont>(texture, rawXml);
}

}  // namespace game::services
