/*
 * Turns the configuration of collections and items into the texts and pictures that the dialogs
 * show. The text helpers prefer a configured parameter and fall back when it is empty.
 */
#include "dialogs/farm/collections/collectionLooks.h"

#include "services/text/T.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

void addCollectionIcon(display::DisplayObjectContainer& container, const std::string& icon, float size) {
    constexpr float LARGEST_SMALL_ICON = 128;
    const auto picture = make<widgets::CollectionIconConinater>();
    picture->targetSize(size, size);
    // A size of 190 loads the picture with the "_big" suffix; 120, or exactly 128, loads the plain
    // one.
    picture->updateByUrl(size > LARGEST_SMALL_ICON ? icon + "_big" : icon);
    container.addChild(picture);
}

std::string perkTitle(const farm::CollectionData& collection) {
    return collection.params.title().empty() ? collection.getTitle() : services::T::text(collection.params.title());
}

std::string perkDescription(const farm::CollectionData& collection) {
    const std::string& id = collection.params.description();
    return id.empty() ? collection.getDescr() : services::T::text(id);
}

std::string rarityOf(const farm::BuildingDO& item) {
    const std::string& rarity = item.params.getParam("rarity").asString();
    // An item without a rarity counts as common.
    return rarity.empty() ? "common" : rarity;
}

}  // namespace game::dialogs
