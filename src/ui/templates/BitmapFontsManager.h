#pragma once

#include <string>
#include <vector>

#include "assets/libraries/IAssetWrapper.h"
#include "display/textures/TextureAtlas.h"
#include "platform/context/AppContext.h"
#include "ui/templates/TemplateTextFormat.h"

namespace game::ui {

/// One of the bitmap fonts that the game ships.
struct BitmapFontConfig {
    std::string fontName;        ///< the name of its region in the fonts' atlas, and with ".fnt" of its description
    std::string nativeFontName;  ///< the face that templates name for it
    int size = 0;                ///< the size in which it was made

    /// How well the font suits a text: 200 for the right face in the right size, less for others.
    int getScore(const TemplateTextFormat& format) const;
};

/// Registers the game's bitmap fonts when their library arrives, and maps the faces that templates name to them.
class BitmapFontsManager : public Object {
public:
    /// The fonts of texts that code creates itself: counters and labels, the board's scores, the map's level numbers.
    struct Roles {
        std::string defaultFont;
        std::string scoreTextFont;
        std::string locationLevelFont;
    };

    static BitmapFontsManager& getInstance() { return context::AppContext::get<BitmapFontsManager>(); }

    /// Throws std::invalid_argument without fonts.
    BitmapFontsManager(std::vector<BitmapFontConfig> fonts, Roles roles);

    void convertToGameFont(TemplateTextFormat& format) const { format.fontName = selectBestConfigFor(format).fontName; }
    /// Of fonts with the same score, the first.
    const BitmapFontConfig& selectBestConfigFor(const TemplateTextFormat& format) const;

    /// Takes the library of fonts. They can be used once its atlas is decoded, which may be in a later frame.
    void initAllFontsFromAsset(const Ref<assets::IAssetWrapper>& asset, const std::string& libId);
    bool isReady() const { return _atlas != nullptr; }

    const std::string& defaultFont() const { return _roles.defaultFont; }
    const std::string& scoreTextFont() const { return _roles.scoreTextFont; }
    const std::string& locationLevelFont() const { return _roles.locationLevelFont; }

private:
    void onAtlasTextureLoaded(const Ref<display::SceneryTexture>& texture);

    std::vector<BitmapFontConfig> _list;
    Roles _roles;
    Ref<display::TextureAtlas> _atlas;
    Ref<assets::IAssetWrapper> _assetLib;  // while it is read
};

}  // namespace game::ui
