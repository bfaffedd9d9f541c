/*
 * Dresses a character by swapping the displays in its armature's slots, and can put the originals
 * back. wearItems() creates a loader for each piece and keeps the new set aside; each loader
 * reports to onSkinReady(), which acts only when the whole set is ready. It then restores the
 * original look, releases the previous set and applies the new pieces in list order. Until that
 * moment the character keeps the look it has.
 */
#include "widgets/characters/CharacterSkinController.h"

#include <algorithm>

#include "display/drawing/Image.h"
#include "platform/util/Cc.h"
#include "widgets/characters/CharacterSkinItem.h"

namespace game::widgets {

namespace {

// Unloading also drops an item's callback, so an abandoned piece can no longer reach
// onSkinReady().
void unloadAll(const std::vector<Ref<CharacterSkinItem>>& items) {
    for (const Ref<CharacterSkinItem>& item : items) {
        item->unload();
    }
}

// A hidden slot gets an empty sprite instead of null, so it still has a display whose alpha
// replaceDisplay() can carry over.
Ref<display::DisplayObject> createSlotDisplay(const CharacterSkinSlotItem& slot) {
    if (!slot.texture) {
        return make<display::Sprite>();
    }
    const auto image = make<display::Image>(slot.texture);
    // For a picture 80 wide with an offset of 10, the pivot is 40 - 10 = 30, which puts the centre
    // 10 to the right of the bone.
    image->setPivotX(image->width() / 2 - slot.offset.x);
    image->setPivotY(image->height() / 2 - slot.offset.y);
    return image;
}

}  // namespace

CharacterSkinController::CharacterSkinController(const animation::SkeletalAnimationClip& character,
                                                 std::string listName)
    : _armature(character.armature()), _listParamName(std::move(listName)) {
    // The map of originals then stays empty, so no slot is ever dressed and the null armature
    // isn't touched.
    if (!_armature) {
        return;
    }
    for (const auto& slot : _armature->slotList()) {
        // Slots with no display or with several are left out, and applySkinItem() refuses to dress
        // them.
        if (slot->displayCount() == 1 && slot->display()) {
            _originalSlots[slot->name()] = slot->display();
        }
    }
}

void CharacterSkinController::dispose() {
    // Comes first, while the originals are still in the map and the libraries behind the worn
    // pictures are still held.
    returnToOriginal();
    unloadAll(std::exchange(_newSkinItems, {}));
    unloadAll(std::exchange(_currentSkinItems, {}));
    _originalSlots.clear();
}

/// The new pieces lock their libraries before the old ones release theirs, so that a shared library stays loaded.
void CharacterSkinController::wearItems(const Items& items) {
    if (items == _currentItems) {
        return;
    }
    _currentItems = items;
    SkinItems wanted;
    for (const farm::BuildingDO* const item : items) {
        wanted.push_back(make<CharacterSkinItem>(item->lib, item->params.getParam(_listParamName)));
    }
    // The full set must be in place before the first load(), since a loaded library calls
    // onSkinReady() at once. The loop below runs over its own copy, because the last of those
    // calls empties _newSkinItems.
    const SkinItems abandoned = std::exchange(_newSkinItems, wanted);
    // With no pieces there is nobody to call back, so undressing is started here.
    if (wanted.empty()) {
        onSkinReady();
    }
    for (const Ref<CharacterSkinItem>& item : wanted) {
        item->load({this, &CharacterSkinController::onSkinReady});
    }
    unloadAll(abandoned);
}

void CharacterSkinController::onSkinReady() {
    if (!std::ranges::all_of(_newSkinItems, &CharacterSkinItem::ready)) {
        return;
    }
    returnToOriginal();
    // The inner exchange turns the waiting set into the current one; the outer one hands the
    // former current set to unloadAll().
    unloadAll(std::exchange(_currentSkinItems, std::exchange(_newSkinItems, {})));
    for (const Ref<CharacterSkinItem>& item : _currentSkinItems) {
        applySkinItem(*item);
    }
}

void CharacterSkinController::applySkinItem(const CharacterSkinItem& item) {
    for (const CharacterSkinSlotItem& slot : item.getSlotsConfig()) {
        if (!_originalSlots.contains(slot.name)) {
            Cc::error("Can't replace slot " + slot.name);
        } else if (_dressedSlots.insert(slot.name).second || !slot.texture) {
            replaceDisplay(slot.name, _currentSkinDp.emplace_back(createSlotDisplay(slot)));
        } else {
            Cc::error("slot " + slot.name + " is already used buy other item");
        }
    }
}

void CharacterSkinController::replaceDisplay(const std::string& slotName, const Ref<display::DisplayObject>& display) {
    if (animation::FastSlot* const slot = _armature->getSlot(slotName)) {
        // Takes over the alpha of the outgoing display, so a part that is faded at the moment
        // doesn't jump to full opacity.
        display->setAlpha(slot->display() ? slot->display()->alpha() : 1);
        slot->setDisplay(display);
    }
}

void CharacterSkinController::returnToOriginal() {
    // at() finds each name, because applySkinItem() records only slots that have an original. The
    // exchange leaves the set empty, so a second call does nothing.
    for (const std::string& slotName : std::exchange(_dressedSlots, {})) {
        replaceDisplay(slotName, _originalSlots.at(slotName));
    }
    for (const Ref<display::DisplayObject>& display : std::exchange(_currentSkinDp, {})) {
        display->removeFromParent(true);
    }
}

}  // namespace game::widgets
