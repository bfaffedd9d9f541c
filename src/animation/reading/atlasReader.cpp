/*
 * Builds a texture atlas from an AMF description. Each field of the outer object is read as an
 * array of pictures, whatever its name, and each picture becomes one named region of the shared
 * texture.
 */
#include "animation/reading/atlasReader.h"

#include "animation/reading/AmfReader.h"

namespace game::animation {

namespace {

void readPicture(AmfReader& in, display::TextureAtlas& atlas) {
    std::string name;
    Rectangle region;
    Rectangle frame;
    bool rotated = false;
    // Pairs each key with the variable it fills, so that all eight numbers share one branch below.
    const std::pair<std::string_view, float*> numbers[] = {
        {"x", &region.x},     {"y", &region.y},     {"width", &region.width},     {"height", &region.height},
        {"frameX", &frame.x}, {"frameY", &frame.y}, {"frameWidth", &frame.width}, {"frameHeight", &frame.height},
    };
    in.readObject([&](const std::string& key) {
        const auto number = std::ranges::find(numbers, key, &std::pair<std::string_view, float*>::first);
        if (number != std::end(numbers)) {
            *number->second = in.readNumber();
        } else if (key == "name") {
            name = in.readText();
        } else if (key == "rotated") {
            rotated = in.readString() == "true";
        } else {
            // The value of an unknown key must still be consumed, or the next key would be read
            // from the wrong place.
            in.skip();
        }
    });
    // Added only after the whole object is read, since the keys may come in any order. An empty
    // frame is passed as none.
    atlas.addRegion(name, region, frame.isEmpty() ? std::nullopt : std::optional(frame), rotated);
}

}  // namespace

Ref<display::TextureAtlas> readTextureAtlas(ByteInput& description, const Ref<display::SceneryTexture>& texture) {
    AmfReader in(description);
    const auto atlas = make<display::TextureAtlas>(texture);
    in.readObject([&](const std::string&) { in.readArray([&] { readPicture(in, *atlas); }); });
    return atlas;
}

}  // namespace game::animation
