/*
 * Builds the art of a group of locations from a JSON template in their archive and attaches the
 * live parts to it. construct picks the template and hands it to the base class, which asks back
 * for textures and animations. onUIInitialized then looks through the finished children by name
 * and sets up the lower strip, parallax layers, click areas, bonus gates and mailboxes. The map
 * can afterwards read the fitted size, move the parallax layers and fetch a mailbox by its
 * location.
 */
#include "screens/map/location/LocationUI.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "display/drawing/Image.h"
#include "platform/base/Json.h"
#include "platform/util/Cc.h"
#include "player/events/GameEventsManager.h"
#include "player/events/UserGameEvent.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/location/LocationBonusWrapper.h"
#include "widgets/panels/ComingSoonPanel.h"

namespace game::screens {

using animation::SkeletalAnimationClip;
using display::DisplayObject;

namespace {

constexpr const char* BACKGROUND = "back";

// The strip below the background, which a tall screen can scroll into view.
constexpr float EXTRA_BACK_X = -106;
constexpr float EXTRA_BACK_WIDTH = 1163;
constexpr float EXTRA_PORTRAIT_HEIGHT = 120;

/// The element itself, or else its first child; null where neither is a clip.
SkeletalAnimationClip* clipOfElement(DisplayObject& element) {
    // The element itself comes first, because a clip may have children of its own.
    if (auto* const clip = dynamic_cast<SkeletalAnimationClip*>(&element)) {
        return clip;
    }
    const auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&element);
    return container && container->numChildren() > 0 ? dynamic_cast<SkeletalAnimationClip*>(container->getChildAt(0))
                                                     : nullptr;
}

/// A touch on any part of a click area has the area as its target.
void setClickArea(DisplayObject& element, bool isClickArea) {
    element.setUseHandCursor(isClickArea);
    if (auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&element)) {
        container->touchGroup = isClickArea;
    }
}

}  // namespace

LocationUI::LocationUI(Ref<assets::AssetsLibrary> locationGraphics, player::LocationFactory::Group locations)
    : _locationGraphics(std::move(locationGraphics)), _locations(std::move(locations)) {}

void LocationUI::construct() {
    UIConstructor::construct();
    setName("LocationUI");
    setAtlasesArr(_locationGraphics->getAtlas());
    enableTextBatch(true);
    const std::string file = getFileUIJson();
    const std::optional<Value> json = readJson(_locationGraphics->getFile(file).asString());
    if (!json) {
        // Without a template there is nothing to build, so this fails with the names of the
        // archive and the file.
        throw std::runtime_error(fmt::format("{} has no valid {}", _locationGraphics->name(), file));
    }
    buildOrUpdateUI(std::make_shared<ui::TemplateData>(file, *json));
}

void LocationUI::dispose() {
    // The mailboxes go first, while the tree with their clips still stands: they may have a hint
    // or a flying letter outside this tree to take back.
    for (const Ref<LocationMailBox>& mailBox : _mailBoxes) {
        mailBox->dispose();
    }
    _gates = nullptr;
    UIConstructor::dispose();
}

/// The art of bonus and event locations has a template for each number of levels.
std::string LocationUI::getFileUIJson() const {
    // The first location decides for the whole group.
    const match3::LocationData& location = *_locations.at(0);
    // Events are tested before bonuses. One with 7 levels looks for "ui7.json"; if the archive
    // lacks it, the error is logged and the plain "ui.json" is used.
    if (location.isEvent) {
        const auto event = player::User::instance().events().getLocationEventByLocationId(location.location, false);
        const std::string file = event ? fmt::format("ui{}.json", event->getLocationLevelsCount()) : "";
        if (_locationGraphics->hasFile(file)) {
            return file;
        }
        Cc::error(event ? fmt::format("ERROR : getFileUIJson, can't find file {} inside location zip : {}", file,
                                      location.location)
                        : fmt::format("ERROR : getFileUIJson, check event params or something {}", location.location));
    } else if (location.isBonus) {
        // Any number of levels other than 5 gets the template for 10.
        return location.levelsCount() == 5 ? "ui5.json" : "ui10.json";
    }
    return "ui.json";
}

// Building.

Ref<display::SceneryTexture> LocationUI::getExtraTexture(const std::string& instanceName,
                                                         const std::string& textureName) {
    // The background is a texture of its own in the archive. It is enough that either the layer or
    // its texture has the name.
    return instanceName == BACKGROUND || textureName == BACKGROUND ? _locationGraphics->getTexture(BACKGROUND)
                                                                   : nullptr;
}

Ref<DisplayObject> LocationUI::processAnimation(const ui::TemplateLayer& layer) {
    // Created with the wrapper's class info, so that the chest is a LocationBonusWrapper and not a
    // plain clip.
    if (layer.instanceName == OWN_BONUS_CHEST) {
        return _locationGraphics->createSkeletalAnimationClip(LocationBonusWrapper::ARMATURE,
                                                              LocationBonusWrapper::info());
    }
    // What follows "__" only tells apart several layers that show one armature. A mailbox needs a slot for its text,
    // which a mesh doesn't have.
    const std::string armature = layer.animationName.substr(0, layer.animationName.find("__"));
    const auto clip = _locationGraphics->createSkeletalAnimationClip(
        armature, SkeletalAnimationClip::info(), {.isMesh = !armature.starts_with(LocationMailBox::ELEMENT)});
    // The archive has no such armature, so the base class gets its turn.
    if (!clip) {
        return UIConstructor::processAnimation(layer);
    }
    clip->gotoAndPlay(clip->hasAnimation(armature) ? armature : "");
    clip->setScaleX(layer.scaleX);
    clip->setScaleY(layer.scaleY);
    return clip;
}

void LocationUI::onUIInitialized() {
    // Inserts a child, so it runs before the loops over the children and not inside one.
    initExtraBack();
    initParallaxes();
    createClickAreas();
    createBonusGates();
    for (const Ref<const match3::LocationData>& location : _locations) {
        createMailBox(*location);
    }
}

void LocationUI::initExtraBack() {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("STATE_LOADER");
    if (!library) {
        return;
    }
    const auto image = make<display::Image>(library->getTexture("back_transition"));
    DisplayObject* const back = getChildByName(BACKGROUND);
    image->setName("Extraback");
    // Scales both axes alike: an image 500 wide gets 2.326 and becomes 1163 wide.
    image->setScale(EXTRA_BACK_WIDTH / image->width());
    image->setX(EXTRA_BACK_X);
    // The strip starts where the background ends, or at the top if there is none.
    image->setY(back ? back->height() : 0);
    // Index 0 puts it behind everything else.
    addChildAt(image, 0);
}

void LocationUI::initParallaxes() {
    for (const Ref<DisplayObject>& child : _children) {
        if (child->name().starts_with("parallax")) {
            const auto* const container = dynamic_cast<DisplayObjectContainer*>(child.get());
            // A child of this name sets the height that counts for scrolling; otherwise the
            // layer's own height does.
            DisplayObject* const measure = container ? container->getChildByName("parallax_height") : nullptr;
            // Touches have to pass through the layer to what lies beneath it.
            child->touchable = false;
            _parallaxes.push_back({child, measure ? measure->height() : child->height()});
        }
    }
}

void LocationUI::createClickAreas() {
    for (const Ref<DisplayObject>& child : _children) {
        const std::string& name = child->name();
        // The bonus area must match exactly, while the other two names may have something after
        // them, as in "storyClick12".
        if (name == BONUS_CLICK || name.starts_with(STORY_CLICK) || name.starts_with(BONUS_CHARACTER_CLICK)) {
            setClickArea(*child, true);
        }
    }
}

void LocationUI::createBonusGates() {
    auto* const gates = getElement<SkeletalAnimationClip>("Container_Bonus.animation_locationAnimBonus");
    // A copy of the location in the endless cycle may lead to no bonus location.
    if (gates && _locations.front()->numBonusLocation == 0) {
        gates->gotoAndPlay(LocationBonusGatesController::GATES_CLOSED);
    } else if (gates) {
        // Kept as a member so that the controller lives as long as the art. Gates that stay closed
        // need none.
        _gates = make<LocationBonusGatesController>(refTo(gates), _locations.front()->location);
    }
}

void LocationUI::createMailBox(const match3::LocationData& location) {
    const auto found = std::ranges::find_if(_children, [](const Ref<DisplayObject>& child) {
        // The name may stand anywhere in the child's name, so a prefix or a number does no harm.
        return child->name().find(LocationMailBox::ELEMENT) != std::string::npos;
    });
    if (found == _children.end()) {
        return;
    }
    DisplayObject& element = **found;
    const auto info = std::make_shared<const player::MailBoxInfo>(location.mailBox);
    // A location that asks for no stars has no mailbox, so its art is hidden and getMailBox finds
    // nothing for it.
    if (info->needStars <= 0) {
        element.setVisible(false);
        return;
    }
    const player::M3User& user = player::M3User::instance();
    const Ref<player::UserLocation> record = user.findLocation(location.location);
    // A location without a record counts as not yet rewarded. Its mailbox looks full, though
    // openMailBoxDialog refuses to open until there is a record.
    const bool isActive = !record || !record->mailboxRewarded;
    // A rewarded mailbox stays visible but is no longer a click area.
    setClickArea(element, isActive);
    if (SkeletalAnimationClip* const clip = clipOfElement(element)) {
        clip->setAlpha(1);
        LocationMailBox& mailBox =
            *_mailBoxes.emplace_back(make<LocationMailBox>(location.location, info, refTo(clip)));
        mailBox.setMailBoxEmptyness(!isActive);
        // An emptied mailbox gets no star counter.
        if (isActive) {
            mailBox.setStars(user.getCurrentStarsByLocation(location));
        }
    }
}

// Size.

float LocationUI::getWidth() {
    DisplayObject* const back = getChildByName(BACKGROUND);
    // One unit less than the background: 1024 gives 1023.
    return (back ? back->width() : width()) - 1;
}

float LocationUI::getHeight() {
    DisplayObject* const back = getChildByName(BACKGROUND);
    // A background 1400 high counts as 1520 in portrait, which lets the strip below it scroll into
    // view.
    return back ? back->height() + (resizer().isPortrait() ? EXTRA_PORTRAIT_HEIGHT : 0) : height();
}

Rectangle LocationUI::getBackBounds(const DisplayObject* targetSpace) {
    DisplayObject* const back = getChildByName(BACKGROUND);
    // Measures the background alone, without the strip that getHeight adds in portrait. Without a
    // background the whole tree is measured.
    return (back ? back : this)->getBounds(targetSpace);
}

void LocationUI::updateParallaxes(float fraction) {
    for (const Parallax& parallax : _parallaxes) {
        // The layer moves by its excess height, so its bottom meets the location's bottom at the
        // end. With 1500 against 1300 it goes from 0 through -100 at one half to -200. The height
        // is asked for anew, because it depends on the orientation.
        parallax.layer->setY(-fraction * (parallax.height - getHeight()));
    }
}

// Children.

display::Sprite* LocationUI::childSprite(std::string_view name) const {
    // A missing child and one of another type both give null.
    return dynamic_cast<display::Sprite*>(getChildByName(name));
}

display::DisplayObjectContainer* LocationUI::getContainerForBonusUI() const {
    return getContainer("Container_Stars");
}

void LocationUI::showComingSoonIcon() {
    if (DisplayObjectContainer* const container = getContainer("Container_ComingSoon")) {
        container->addChild(make<widgets::ComingSoonPanel>());
    }
}

LocationMailBox* LocationUI::getMailBox(int locationId) const {
    const auto found = std::ranges::find(_mailBoxes, locationId, &LocationMailBox::location);
    // The reference stays with this object, so the pointer must not outlive it.
    return found == _mailBoxes.end() ? nullptr : found->get();
}

}  // namespace game::screens
