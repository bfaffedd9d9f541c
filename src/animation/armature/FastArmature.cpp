/*
 * Assembles an armature from skeleton data and keeps its slots in step with its bones. construct()
 * builds the bones first, then the slots that refer to them, then the displays, and ends with an
 * advance of zero to set the pose. When the settings list animations, only what those use is
 * built; with allowChange, bones and slots are complete and just the displays wait until an
 * animation needs them. In an advance, updatePose() updates the bones if one was marked, lets the
 * slots follow, and then advances the child armatures.
 */
#include "animation/armature/FastArmature.h"

#include <fmt/format.h>

#include "animation/armature/FastAnimationState.h"
#include "animation/armature/TarnFastSlot.h"
#include "animation/armature/TarnMeshFastSlot.h"
#include "animation/recorded/AnimationCacheManager.h"
#include "display/drawing/MeshSpriteGenerator.h"

namespace game::animation {

namespace {

// The type made here must agree with generateSlot(), which casts the display to Sprite or
// MeshSprite without a check.
Ref<display::DisplayObject> generateDisplay(FastArmature::DisplayType type) {
    if (type == FastArmature::DisplayType::MeshGenerator) {
        return make<display::MeshSpriteGenerator>();
    }
    if (type == FastArmature::DisplayType::Mesh) {
        const auto mesh = make<display::MeshSprite>();
        mesh->setName("MeshArmature");
        return mesh;
    }
    const auto sprite = make<display::Sprite>();
    sprite->setName("Armature");
    sprite->setListSortingEnabled(false);
    return sprite;
}

}  // namespace

// The base class is initialised before the members, so it reads the skeleton and the settings
// before they are moved from. Bones and slots don't exist until construct() has run.
FastArmature::FastArmature(Ref<const SkeletalData> skeleton, const ArmatureData& data, Ref<display::TextureAtlas> atlas,
                           Settings settings)
    : BaseArmature(generateDisplay(settings.displayType), Ref<const ArmatureData>(skeleton, &data),
                   std::make_unique<FastAnimationState>(*this)),
      _skeleton(std::move(skeleton)),
      _atlas(std::move(atlas)),
      _settings(std::move(settings)) {}

void FastArmature::construct() {
    BaseArmature::construct();
    const UsedDisplays used = armatureData()->getPartialData(_settings.animations);
    buildFastBones(used);
    buildFastSlots(used);
    buildDisplays(used);
    // Slots begin at index -1 with nothing shown, and one without displays stays there.
    for (const auto& slot : _slotList) {
        slot->changeDisplayIndex(0);
    }
    advanceTime(0);
}

// Its bones and slots

void FastArmature::buildFastBones(const UsedDisplays& used) {
    const std::vector<BoneData>& all = armatureData()->bones;
    std::set<std::string_view> wanted;
    for (const auto& [name, displays] : used) {
        wanted.insert(name);
    }
    std::vector<const BoneData*> built;
    // Walks backwards so that a wanted bone adds its parent before the walk reaches that parent,
    // which needs data that list parents first. If only the hand of root, arm, hand is used, this
    // collects hand, arm, root; the second loop reverses that, so getBone() finds each parent
    // already built.
    for (auto bone = all.rbegin(); bone != all.rend(); ++bone) {
        if (!isRestricted() || wanted.contains(bone->name)) {
            wanted.insert(bone->parent);
            built.push_back(&*bone);
        }
    }
    _boneList.reserve(built.size());  // bones know each other by their addresses
    for (auto bone = built.rbegin(); bone != built.rend(); ++bone) {
        _boneList.emplace_back(*this, **bone, getBone((*bone)->parent));
    }
}

void FastArmature::buildFastSlots(const UsedDisplays& used) {
    const SkinData* const skin = armatureData()->getSkinData(_settings.skinName);
    if (!skin) {
        return;
    }
    for (const SlotData& slot : skin->slots) {
        const FastBone* const bone = getBone(slot.parent);
        // With allowChange the armature isn't restricted, so a slot is made even if none of its
        // displays is wanted yet.
        if (bone && (!isRestricted() || used.contains(slot.name))) {
            _slotList.push_back(generateSlot(*bone, slot));
            if (std::ranges::any_of(slot.displays, &DisplayData::isArmature)) {
                _slotsWithChildren.push_back(_slotList.back().get());
            }
        }
    }
}

std::unique_ptr<FastSlot> FastArmature::generateSlot(const FastBone& bone, const SlotData& data) {
    if (_settings.displayType == DisplayType::Sprite) {
        return std::make_unique<TarnFastSlot>(*this, bone, data, static_cast<display::Sprite&>(*display()));
    }
    // Both mesh types share this slot class, so the generator's display has to be a MeshSprite
    // too.
    return std::make_unique<TarnMeshFastSlot>(*this, bone, data, static_cast<display::MeshSprite&>(*display()));
}

void FastArmature::buildDisplays(const UsedDisplays& used) {
    static const std::set<int> none;
    for (FastSlot* const slot : slotsInZOrder()) {
        const auto wanted = used.find(slot->name());
        // Null asks for all displays, an empty set for none. A slot that the animations don't use
        // must get the empty set, as null would build everything.
        slot->buildDisplays(_settings.animations.empty() ? nullptr : wanted == used.end() ? &none : &wanted->second);
    }
}

void FastArmature::buildSlotsForAnimation(const std::string& animationName) {
    std::vector<std::string>& built = _settings.animations;
    // Nothing is left to add if everything was built at the start, if additions are forbidden, or
    // if this animation was built before.
    if (built.empty() || isRestricted() || std::ranges::find(built, animationName) != built.end()) {
        return;
    }
    built.push_back(animationName);
    // Slots skip the displays they already have. The z-order is applied again afterwards to cover
    // the new ones.
    buildDisplays(armatureData()->getPartialData({&animationName, 1}));
    updateSlotsZOrder();
}

std::string FastArmature::builtAnimations() const {
    return fmt::format("[{}]", fmt::join(_settings.animations, ","));
}

Ref<FastArmature> FastArmature::buildChild(std::string_view armatureName) const {
    const ArmatureData* const data = _skeleton->getArmatureDataByName(armatureName);
    // The child shares skeleton, atlas and skin name but has default settings otherwise: it is
    // made of sprites and built in full, whatever the parent was restricted to.
    return data ? make<FastArmature>(_skeleton, *data, _atlas, Settings{.skinName = _settings.skinName}) : nullptr;
}

Point FastArmature::pivotOf(const DisplayData& display, const display::SubTexture& texture) {
    if (!std::isnan(display.pivot.x) && !std::isnan(display.pivot.y)) {
        return display.pivot;
    }
    // A texture with a frame is centred by the frame's size, not its own: 30 by 16 in a frame of
    // 40 by 20 gives the pivot (20, 10).
    const Rectangle whole = texture.frame().value_or(Rectangle{0, 0, texture.width(), texture.height()});
    return {whole.width / 2, whole.height / 2};
}

FastBone* FastArmature::getBone(std::string_view boneName) {
    const auto found = std::ranges::find(_boneList, boneName, &FastBone::name);
    return found == _boneList.end() ? nullptr : &*found;
}

FastSlot* FastArmature::getSlot(std::string_view slotName) const {
    const auto found =
        std::ranges::find(_slotList, slotName, [](const auto& slot) -> std::string_view { return slot->name(); });
    return found == _slotList.end() ? nullptr : found->get();
}

FastSlot* FastArmature::getSlotByDisplay(const display::DisplayObject* display) const {
    const auto found = std::ranges::find(_slotList, display, [](const auto& slot) { return slot->display().get(); });
    // A slot without a display can return null as well, so a null argument would match it if it
    // weren't ruled out here.
    return display && found != _slotList.end() ? found->get() : nullptr;
}

FastBone* FastArmature::getBoneByDisplay(const display::DisplayObject* display) {
    const FastSlot* const slot = getSlotByDisplay(display);
    return slot ? getBone(slot->parent().name()) : nullptr;
}

FastSlot& FastArmature::addSlot(const FastBone& bone) {
    // Counting starts at 0: slots at 0, 3 and 7 put the new one at 8, while slots with negative
    // numbers only put it at 1.
    int highest = 0;
    for (const auto& slot : _slotList) {
        highest = std::max(highest, slot->zOrder());
    }
    // The slot keeps a pointer to its data, and a deque doesn't move its elements when it grows at
    // the end.
    const SlotData& data =
        _addedSlots.emplace_back(SlotData{bone.name() + "_created", bone.name(), highest + 1, {}, {}});
    return *_slotList.emplace_back(generateSlot(bone, data));
}

/// Of several slots with the same z-order number, only the first gets that place; the others lie beneath all slots.
std::vector<FastSlot*> FastArmature::slotsInZOrder() const {
    std::vector<FastSlot*> sorted;
    for (const auto& slot : _slotList) {
        sorted.push_back(slot.get());
    }
    std::ranges::stable_sort(sorted, {}, &FastSlot::zOrder);
    std::vector<FastSlot*> order;
    std::vector<FastSlot*> proper;
    for (FastSlot* const slot : sorted) {
        // With a and b at 1 and c at 2, b is the repeated one and the result is b, a, c.
        const bool isRepeated = !proper.empty() && proper.back()->zOrder() == slot->zOrder();
        (isRepeated ? order : proper).push_back(slot);
    }
    order.insert(order.end(), proper.begin(), proper.end());
    return order;
}

void FastArmature::updateSlotsZOrder() {
    for (FastSlot* const slot : slotsInZOrder()) {
        slot->moveToTop();
    }
}

// Construction and disposal

void FastArmature::updatePose(float passedTime) {
    // While a cache plays, the flag isn't even read, so changes marked meanwhile stay pending
    // until the cache is no longer used. Bones come before slots because a slot asks its bone
    // whether it has moved.
    if (!animation().lastAnimationState().isUseCache() && std::exchange(_needUpdate, false)) {
        for (FastBone& bone : _boneList) {
            bone.update();
        }
        for (const auto& slot : _slotList) {
            slot->update();
        }
    }
    // Child armatures run on their own, so they advance even when no bone here has moved.
    for (FastSlot* const slot : _slotsWithChildren) {
        slot->advanceChildArmature(passedTime);
    }
}

void FastArmature::updateMesh() {
    if (_settings.displayType == DisplayType::Mesh) {
        static_cast<display::MeshSprite&>(*display()).updateMesh();
    }
}

void FastArmature::playInChildren(std::string_view animationName) {
    for (FastSlot* const slot : _slotsWithChildren) {
        if (FastArmature* const child = slot->childArmature()) {
            child->animation().gotoAndPlay(animationName);
        }
    }
}

void FastArmature::resetAnimation() {
    animation().stop();
    animation().lastAnimationState().reset();
    for (const auto& slot : _slotList) {
        slot->resetToOrigin();
    }
}

Ref<AnimationCacheManager> FastArmature::enableAnimationCache(float frameRate, std::vector<std::string> animationNames,
                                                              bool loop) {
    if (animationNames.empty()) {
        for (const auto& [name, animation] : armatureData()->animations) {
            animationNames.push_back(name);
        }
    }
    const auto manager = make<AnimationCacheManager>(armatureData(), frameRate);
    for (const std::string& name : animationNames) {
        manager->generateAnimationCache(*this, name, loop);
    }
    animation().setAnimationCacheManager(manager);
    return manager;
}

void FastArmature::end() {
    BaseArmature::end();
    for (const auto& slot : _slotList) {
        slot->disposeDisplays();
    }
}

}  // namespace game::animation
