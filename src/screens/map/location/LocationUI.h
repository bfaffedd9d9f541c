#pragma once

#include <map>
#include <vector>

#include "assets/libraries/AssetsLibrary.h"
#include "display/tree/Sprite.h"
#include "player/locations/LocationFactory.h"
#include "screens/map/location/LocationBonusGatesController.h"
#include "screens/map/location/LocationMailBox.h"
#include "ui/templates/UIConstructor.h"

namespace game::screens {

/// The art of a location: the display tree that a template in the location's archive describes. Its children are found
/// by their names, which docs/art.md lists; a feature whose child is missing is simply absent.
class LocationUI : public ui::UIConstructor {
public:
    // Click areas. The first is followed by the number of a location.
    static constexpr std::string_view STORY_CLICK = "storyClick";
    static constexpr std::string_view BONUS_CLICK = "bonusClick";
    static constexpr std::string_view BONUS_CHARACTER_CLICK = "bonusCharacterClick";
    /// A bonus chest that is an armature of the location's own archive.
    static constexpr std::string_view OWN_BONUS_CHEST = "animation_BonusChest";

    LocationUI(Ref<assets::AssetsLibrary> locationGraphics, player::LocationFactory::Group locations);
    void construct() override;
    void dispose() override;

    /// The direct child of this name, if it is a Sprite.
    display::Sprite* childSprite(std::string_view name) const;

    /// The size to be fitted to the screen. In portrait it includes a strip below the background.
    float getWidth();
    float getHeight();
    Rectangle getBackBounds(const DisplayObject* targetSpace);
    /// Moves the parallax layers for a scroll position: 0 at the top, 1 at the bottom.
    void updateParallaxes(float fraction);

    /// Where the panel of the bonus location goes; may be null.
    DisplayObjectContainer* getContainerForBonusUI() const;
    void showComingSoonIcon();

    /// Null for a location without a mailbox.
    LocationMailBox* getMailBox(int locationId) const;
    LocationMailBox* getFirstMailBox() const { return _mailBoxes.empty() ? nullptr : _mailBoxes.front().get(); }

protected:
    void onUIInitialized() override;
    Ref<display::SceneryTexture> getExtraTexture(const std::string& instanceName,
                                                 const std::string& textureName) override;
    Ref<DisplayObject> processAnimation(const ui::TemplateLayer& layer) override;

private:
    struct Parallax {
        Ref<DisplayObject> layer;
        float height;
    };

    std::string getFileUIJson() const;
    void initExtraBack();
    void initParallaxes();
    void createClickAreas();
    void createBonusGates();
    void createMailBox(const match3::LocationData& location);

    Ref<assets::AssetsLibrary> _locationGraphics;
    player::LocationFactory::Group _locations;
    std::vector<Parallax> _parallaxes;
    std::vector<Ref<LocationMailBox>> _mailBoxes;
    Ref<LocationBonusGatesController> _gates;
};

}  // namespace game::screens
