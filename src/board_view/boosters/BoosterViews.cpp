/*
 * Shows the state of the boosters on the board: a change of mode switches the input, the panel and
 * the pointer, and marked stones get an animation. The injector fills the fields listed in info
 * and then calls initialise, which subscribes both handlers to the view actions; before that, no
 * action reaches this object.
 */
#include "board_view/boosters/BoosterViews.h"

#include "board_view/effects/EffectAnimation.h"
#include "board_view/input/InteractiveStoneLayer.h"
#include "board_view/input/SelectedLayer.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"

namespace game::board_view {

using match3::BoosterNames;

const ClassInfo& BoosterViews::info() {
    static const ClassInfo info = ClassInfo::of<BoosterViews, Object>("board_view.boosters.BoosterViews")
                                      .inject(&BoosterViews::_views)
                                      .inject(&BoosterViews::_ui)
                                      .inject(&BoosterViews::_input)
                                      .inject(&BoosterViews::_selectedLayer)
                                      .inject(&BoosterViews::_stones)
                                      .postConstruct(&BoosterViews::initialise);
    return info;
}

void BoosterViews::initialise() {
    _views->add(this, &BoosterViews::setMode);
    _views->add(this, &BoosterViews::addMark);
}

void BoosterViews::setMode(const match3::BoosterModeAction& action) {
    // Drops the selection first, so that a stone touched in the old mode doesn't stay selected in
    // the new one.
    _input->removeSelection();
    _input->isBoosterMode = action.isPicked;
    // The panel highlights a booster only if it is picked and in the field list; otherwise it is
    // told that the name isn't selected.
    _ui->boostersPanel().setBoosterSelected(
        action.name, action.isPicked && BoosterNames::contains(BoosterNames::BOOSTERS_FIELD_LIST, action.name));
    if (action.isAiming) {
        _selectedLayer->createSelecter(SelectedLayer::Selecter::BoosterAim);
        _selectedLayer->startFollow();
    } else {
        _selectedLayer->createSelecter(SelectedLayer::Selecter::Stone);
        _selectedLayer->stopFollow();
    }
}

void BoosterViews::addMark(const match3::AddBoosterMarkAction& action) {
    // A stone without a wrapper gets no mark.
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(action.stone)) {
        const auto mark = make<EffectAnimation>("SwapSelected", /*loop=*/true);
        // The name is shared with RemoveBoosterMarksAction, so both sides must use this constant.
        mark->setName(match3::RemoveBoosterMarksAction::BOOSTER_MARK_NAME);
        // The mark is a child of the wrapper, so raising the wrapper also brings the mark above
        // the neighbouring stones.
        _stones->wrapperToTop(*wrapper);
        wrapper->addChild(mark);
    }
}

}  // namespace game::board_view
