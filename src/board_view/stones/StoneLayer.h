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

/// All visible stones, each with its wrapper in one of the sub-layers. Stones without a wrapper are ignored by all
/// methods.
class StoneLayer : public Object, public IAlphaClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Layer = Ref<display::BaseLayer>;
    using BlockerLayer = Ref<StoneBlockerLayer>;

    void construct() override;
    void dispose() override;

    /// Holds the next seven layers, in this order from bottom to top.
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

    /// Creates a wrapper on the stone's cell, replacing any that it had. Null for a stone without a view.
    StoneWrapper* addStone(const match3::GameStone& stone);
    StoneWrapper* findOrCreate(const match3::GameStone& stone);
    /// Unregisters the stone's wrapper. A wrapper that isn't destroyed here has to remove itself.
    void removeWrapper(const match3::GameStone& stone, bool destroyWrapper);

    StoneWrapper* getStoneWrapper(const match3::GameStone* stone) const;
    /// The stone's view if it is of that class; else null.
    template <class Gfx>
    Gfx* getView(const match3::GameStone* stone) const {
        const StoneWrapper* const wrapper = getStoneWrapper(stone);
        return wrapper ? dynamic_cast<Gfx*>(wrapper->view()) : nullptr;
    }
    /// The wrapper of any stone with this position, even of one that no cell holds.
    StoneWrapper* getWrapper(int posX, int posY) const;
    /// The wrapper of the stone that the cell holds.
    StoneWrapper* getWrapperFast(int posX, int posY) const;
    /// The position of the stone's view, or else the middle of its cell.
    Point getPoint(const match3::GameStone& stone) const;

    // What happens to stones

    void updateStone(const match3::GameStone* stone);
    /// Judged by the views, which show blockers' hits one at a time.
    bool withoutBlockers(const match3::GameStone& stone) const;
    void blockersRemoved(const match3::GameStone& stone);

    /// Animates the fall along the path, starting the given seconds into it; a stone that is still falling continues.
    /// Returns the seconds that the path takes.
    float fallStone(const match3::GameStone& stone, std::span<const match3::PathItem> path, float animatorAdvanceTime);
    /// Returns the duration of the animation in seconds; see StoneWrapper::explode().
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
