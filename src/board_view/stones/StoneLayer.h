#pragma once

#include <span>
#include <unordered_map>

#include "board_view/stones/AlphaClipStoneLayer.h"
#include "board_view/stones/StoneBlockerLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

/// All stones that are to be seen, each with its wrapper in one of the sub-layers. Stones without a wrapper are left
/// out everywhere.
class StoneLayer : public Object, public IAlphaClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Layer = Ref<display::BaseLayer>;
    using BlockerLayer = Ref<StoneBlockerLayer>;

    void construct() override;
    void dispose() override;

    /// Holds the next seven, in this order from below.
    const Layer mainLayer = make<display::BaseLayer>("layer_field_stone_main");
    const Layer bottomLayer = make<display::BaseLayer>(nameOf(StoneSubLayer::Bottom));
    const Layer middleLayer = make<display::BaseLayer>(nameOf(StoneSubLayer::Middle));
    const Layer flowerLayer = make<display::BaseLayer>(nameOf(StoneSubLayer::Flower));
    const BlockerLayer sandLayer = make<StoneBlockerLayer>(nameOf(StoneSubLayer::Sand));
    const BlockerLayer netLayer = make<StoneBlockerLayer>(nameOf(StoneSubLayer::Net));
    const BlockerLayer inkElementLayer = make<StoneBlockerLayer>(nameOf(StoneSubLayer::Ink));
    const BlockerLayer amberLayer = make<StoneBlockerLayer>(nameOf(StoneSubLayer::Amber));

    // These have places of their own among the board's layers, over its masks.
    const Layer ghostLayer = make<display::BaseLayer>(nameOf(StoneSubLayer::Ghost));
    const Layer leverLayer = make<AlphaClipStoneLayer>(nameOf(StoneSubLayer::Lever), *this);
    const Layer motionLayer = make<AlphaClipStoneLayer>(nameOf(StoneSubLayer::Motion), *this);
    const Layer topLayer = make<display::BaseLayer>(nameOf(StoneSubLayer::Top));
    const Layer shuffleLayer = make<display::BaseLayer>("layer_field_stone_shuffle");

    // Wrappers

    /// A new one on the stone's cell, in place of any that it had. Null for a stone of which there is nothing to see.
    StoneWrapper* addStone(const match3::GameStone& stone);
    StoneWrapper* findOrCreate(const match3::GameStone& stone);
    /// Forgets it. One that isn't destroyed here has to leave by itself.
    void removeWrapper(const match3::GameStone& stone, bool destroyWrapper);

    StoneWrapper* getStoneWrapper(const match3::GameStone* stone) const;
    /// The stone's view if it is of that class; else null.
    template <class Gfx>
    Gfx* getView(const match3::GameStone* stone) const {
        const StoneWrapper* const wrapper = getStoneWrapper(stone);
        return wrapper ? dynamic_cast<Gfx*>(wrapper->view()) : nullptr;
    }
    /// That of any stone with this position, also of one that no cell holds.
    StoneWrapper* getWrapper(int posX, int posY) const;
    /// That of the stone which the cell holds.
    StoneWrapper* getWrapperFast(int posX, int posY) const;
    /// Where the stone is seen, or else the middle of its cell.
    Point getPoint(const match3::GameStone& stone) const;

    // What happens to stones

    void updateStone(const match3::GameStone* stone);
    /// As far as it is seen: the views of blockers go one hit at a time.
    bool withoutBlockers(const match3::GameStone& stone) const;
    void blockersRemoved(const match3::GameStone& stone);

    /// Along its path, of which so many seconds have passed already; a stone that still falls goes on. Returns the
    /// seconds that the path takes.
    float fallStone(const match3::GameStone& stone, std::span<const match3::PathItem> path, float animatorAdvanceTime);
    /// Returns the seconds that are to be seen of it; see StoneWrapper::explode().
    float explodeStone(const match3::GameStone& stone, bool byStep, std::span<const match3::FlyToPanelData> flyEffects);
    /// The stones whirl around the centre, over all else, until they are told to return to their cells.
    void shuffleStones(std::span<match3::GameStone* const> stones, Point centre);
    void returnShuffled(std::span<match3::GameStone* const> stones);

    // Sub-layers

    display::BaseLayer& getDefaultLayer(StoneSubLayer layer) const { return *_layers[static_cast<size_t>(layer)]; }

    /// These throw std::bad_cast for a layer that isn't one of blockers.
    void addBlocker(const match3::GameStone& stone, StoneSubLayer layer, const Ref<StoneBlockerGfx>& content) const;
    void removeBlocker(const match3::GameStone& stone, StoneSubLayer layer) const;

    /// These do nothing for a wrapper that isn't on the board any more.
    void wrapperToTop(StoneWrapper& wrapper) const { moveTo(wrapper, *topLayer); }
    void wrapperToMiddle(StoneWrapper& wrapper) const { moveTo(wrapper, *middleLayer); }
    void wrapperToDefault(StoneWrapper& wrapper) const { moveTo(wrapper, getDefaultLayer(wrapper.defaultLayer())); }

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return true; }

private:
    static void moveTo(StoneWrapper& wrapper, display::BaseLayer& layer);
    StoneBlockerLayer& blockerLayer(StoneSubLayer layer) const;

    match3::FieldTable* _fieldTable = nullptr;
    services::SoundManager* _sounds = nullptr;
    std::vector<display::BaseLayer*> _layers;  // in the order of StoneSubLayer
    std::unordered_map<const match3::GameStone*, Ref<StoneWrapper>> _stones;
};

}  // namespace game::board_view
