#pragma once

#include <string>

#include "display/drawing/Image.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"

namespace game::farm {

/// One square of the ground. It shows its piece of the low-resolution picture until its own library has arrived, which
/// it asks for when it is first shown and keeps until it is disposed.
class MetaBackTile : public Object {
public:
    static constexpr const char* TEXTURE_NAME = "fieldBack";

    MetaBackTile(int column, int row, float size, const Ref<display::SceneryTexture>& low);
    void construct() override;
    void dispose() override;

    /// Its place on the field.
    const Rectangle& region() const { return _region; }
    void show(display::DisplayObjectContainer& parent);
    void hide() const { _image->removeFromParent(); }

private:
    std::string libraryName() const { return "fieldBack_" + _name; }
    void loadHD();
    void loadHandler(events::Event& /*event*/) { updateTexture(); }
    void updateTexture();
    void placeImage() const;

    Rectangle _region;
    std::string _name;
    Ref<display::Image> _image;
    Hold _hearingLoader;
    bool _loadStart = false;
    bool _hasHD = false;
};

}  // namespace game::farm
