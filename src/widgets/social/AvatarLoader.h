#pragma once

#include <string>

#include "assets/decoders/IResourceDecoder.h"
#include "display/textures/SceneryTexture.h"
#include "display/tree/Sprite.h"

namespace game::widgets {

/// Shows a player's photo, stretched to a box, once the avatar cache has it. A photo that can't be loaded is replaced
/// by the network's default avatar, and that by a picture of our own.
class AvatarLoader : public display::Sprite, public assets::IResourceDecoder {
public:
    AvatarLoader(const std::string& url, float maxWidth, float maxHeight, Delegate<void()> loadCompleteCallback = {});
    void construct() override { load(); }

    /// The network's default avatar in place of no address, and of a GIF, which can't be decoded.
    static std::string fixAvatarUrl(const std::string& url);

    void decode(const Value& item, const std::string& libId) override;
    void failed(const std::string& libId) override;

private:
    void load();
    void initImage(const Ref<display::SceneryTexture>& texture);

    std::string _url;
    float _maxWidth;
    float _maxHeight;
    Delegate<void()> _loadCompleteCallback;
};

}  // namespace game::widgets
