#pragma once

#include <span>
#include <unordered_map>

#include "board_view/stones/StoneWrapper.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class GameField;
class GameTimeline;
}  // namespace game::match3

namespace game::board_view {

/// All stones that are to be seen, each with its wrapper. Stones without one are left out everywhere.
class StoneLayer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Layer = Ref<display::BaseLayer>;

    StoneLayer();
    void dispose() override;

    // Where they lie, from below. The board's view puts these at their places.
    const Layer bottomLayer = make<display::BaseLayer>("layer_field_stone_bottom");
    const Layer middleLayer = make<display::BaseLayer>("layer_field_stone_middle");
    const Layer topLayer = make<display::BaseLayer>("layer_field_stone_top");
    const Layer shuffleLayer = make<display::BaseLayer>("layer_field_stone_shuffle");  ///< over the whole board

    /// Null for a stone of which there is nothing to see.
    StoneWrapper* findOrCreate(const match3::GameStone& stone);
    StoneWrapper* getStoneWrapper(const match3::GameStone* stone) const;
    void updateStone(const match3::GameStone* stone);

    /// Along its path, of which so many seconds have passed already. A stone that still falls goes on.
    void fallStone(const match3::GameStone& stone, const std::vector<match3::PathItem>& path, float advanceTime);
    /// Returns the seconds that are to be seen of it.
    float explodeStone(const match3::GameStone& stone);

    /// The stones fly through the middle of the board and back; then they go where they belong now.
    void shuffleStones(std::span<match3::GameStone* const> stones, Point centre);
    void returnShuffled(std::span<match3::GameStone* const> stones);

    // These do nothing for a wrapper that isn't on the board any more.

    void wrapperToTop(StoneWrapper& wrapper) const { moveTo(wrapper, *topLayer); }
    void wrapperToDefault(StoneWrapper& wrapper) const { moveTo(wrapper, getDefaultLayer(wrapper)); }

private:
    void initialise();
    void fall(const match3::FallStoneViewAction& action);
    void updateStones(const match3::UpdateStonesAction& action);
    void shuffle(const match3::ShuffleStartAction& action);
    void shuffleBack(const match3::ShuffleReverseAction& action);

    static void moveTo(StoneWrapper& wrapper, display::BaseLayer& layer);
    display::BaseLayer& getDefaultLayer(const StoneWrapper& wrapper) const;

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::GameTimeline* _timeline = nullptr;
    std::unordered_map<const match3::GameStone*, Ref<StoneWrapper>> _stones;
};

}  // namespace game::board_view
