#pragma once

#include <unordered_map>

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/field/ClipLayers.h"
#include "platform/base/Table.h"

namespace game::events {
class EventDispatcher;
}  // namespace game::events
namespace game::match3 {
class BoardViews;
class Poster;
class PosterController;
class PosterEvent;
class ScoreController;
}  // namespace game::match3

namespace game::board_view {

class ScoreLayer;

/// One picture under the cells of each poster, until the rules dispatch "remove_poster": then its score is shown and it
/// flies to the goals.
class PostersLayer : public BaseCellLayer, public IVisibleClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    PostersLayer() : BaseCellLayer("layer_field_posters") {}

    /// Call after posters have moved with their cells.
    void synkPosterTable();

    /// The picture of the poster that covers the cell.
    display::DisplayObject* getView(int posX, int posY) const override;
    Ref<display::DisplayObject> getClone(display::DisplayObject& view) const override;
    bool getRevert() const override { return false; }

    /// Call before updating the visibility of the cells in this area, whose right and lower bounds are exclusive.
    void hideAllPosters(int areaX1, int areaY1, int areaX2, int areaY2);
    /// Never hides: one visible cell keeps the whole poster visible.
    void updateVisibility(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipVisibleItem() const override;

private:
    void createdPostersView();
    void preDestroy();
    Ref<display::DisplayObject> drawPoster(const match3::Poster& poster);
    void putPosterImageIntoMatrix(const match3::Poster& poster);
    void onRemovePoster(match3::PosterEvent& event);

    match3::PosterController* _controller = nullptr;
    match3::ScoreController* _scoreController = nullptr;
    match3::BoardViews* _views = nullptr;
    events::EventDispatcher* _ed = nullptr;
    ScoreLayer* _score = nullptr;

    Table<const match3::Poster*> _posterTable{1, 1};
    std::unordered_map<const match3::Poster*, Ref<display::DisplayObject>> _posterImages;
};

}  // namespace game::board_view
