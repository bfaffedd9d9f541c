#pragma once

#include "animation/GfxObject.h"
#include "display/textures/TextureAtlas.h"
#include "platform/base/Log.h"

namespace game::animation {

/// Makes animated figures from the data of one library.
class TarnFactory : public Object {
public:
    void readGfxObkect(const GfxObject& /*gfx*/) { notBuiltYet("animated figures"); }

    /// Null where there is none.
    Ref<display::TextureAtlas> getTextureAtlas(std::string_view /*id*/) const { return nullptr; }
    Ref<display::TextureAtlas> getFirstTextureAtlas() const { return nullptr; }
};

}  // namespace game::animation
