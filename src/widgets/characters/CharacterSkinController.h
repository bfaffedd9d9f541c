#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "farm/model/user/FarmSkinManager.h"

namespace game::widgets {

class CharacterSkinItem;

/// Dresses a character in clothes from the farm. Each piece names a library and, in one of its parameters, a picture of
/// that library for each slot of the armature that it changes. The look changes at once, when all pieces have loaded.
///
/// The first piece that dresses a slot wins, but any piece may hide a slot, with the picture "EMPTY".
class CharacterSkinController : public Object {
public:
    using Items = farm::FarmSkinManager::Items;

    /// `listName` is the parameter that lists a piece's slots for this armature: "el", or "miniEl" on the farm.
    CharacterSkinController(const animation::SkeletalAnimationClip& character, std::string listName);
    /// Brings the armature's own look back, and releases the libraries.
    void dispose() override;

    void wearItems(const Items& items);

private:
    using SkinItems = std::vector<Ref<CharacterSkinItem>>;

    void onSkinReady();
    void applySkinItem(const CharacterSkinItem& item);
    void replaceDisplay(const std::string& slotName, const Ref<display::DisplayObject>& display);
    void returnToOriginal();

    Ref<animation::FastArmature> _armature;
    std::string _listParamName;
    /// The armature's own display of each slot that can be dressed.
    std::map<std::string, Ref<display::DisplayObject>> _originalSlots;
    std::set<std::string> _dressedSlots;
    std::vector<Ref<display::DisplayObject>> _currentSkinDp;
    Items _currentItems;
    SkinItems _currentSkinItems;
    /// The pieces of the next look, while they load.
    SkinItems _newSkinItems;
};

}  // namespace game::widgets
