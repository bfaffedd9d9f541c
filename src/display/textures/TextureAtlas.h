#pragma once

#include <map>
#include <string>
#include <vector>

#include "display/textures/SubTexture.h"

namespace game::display {

/// One picture that holds many small ones, each under its name. More pages can be added to it.
class TextureAtlas : public Object {
public:
    /// Without a description the atlas starts empty. Throws std::invalid_argument as parseAtlasXmlString() does.
    explicit TextureAtlas(Ref<SceneryTexture> texture, std::string_view atlasXml = {});

    /// Disposes the pictures of all its pages.
    void dispose() override;

    /// Adds every "SubTexture" element. Throws std::invalid_argument when this is no XML, or at the first broken
    /// element; those before it stay.
    void parseAtlasXmlString(std::string_view xml);

    void addRegion(std::string_view name, const Rectangle& region, std::optional<Rectangle> frame = {},
                   bool rotated = false, float density = 1);
    void removeRegion(std::string_view name);

    /// Takes another atlas as a further page: its regions are found here too, unless their names are taken.
    void addPage(Ref<TextureAtlas> page);
    const std::vector<Ref<TextureAtlas>>& morePages() const { return _morePages; }

    /// Null if there is no texture of this name.
    virtual Ref<SubTexture> getTexture(std::string_view name) const;
    /// In pixels of the root's picture.
    virtual std::optional<Rectangle> getRegion(std::string_view name) const;
    std::optional<Rectangle> getFrame(std::string_view name) const;

    /// All names with this prefix, sorted: the frames of an animation.
    std::vector<std::string> getNames(std::string_view prefix = {}) const;
    std::vector<Ref<SubTexture>> getTextures(std::string_view prefix = {}) const;

    const Ref<SceneryTexture>& texture() const { return _texture; }
    /// The name of the atlas's picture in the packaged resources.
    const std::string& name() const { return _texture->texture()->name(); }

private:
    Ref<SceneryTexture> _texture;
    std::map<std::string, Ref<SubTexture>, std::less<>> _subTextures;
    std::vector<Ref<TextureAtlas>> _morePages;
};

}  // namespace game::display
