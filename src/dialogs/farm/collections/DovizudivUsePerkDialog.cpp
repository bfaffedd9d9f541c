/*
 * Lists the perks the player owns, plus first-level ones still to be won, in a scrolling grid, and
 * closes itself once an effect has been activated. initialize() sets up the grid, lets listPerks()
 * fill it and subscribes to EFFECT_ACTIVATED; that event reaches effectUsedHandler(), which
 * schedules the close. dispose() ends both the subscription and the pending close.
 */
#include "dialogs/farm/collections/DovizudivUsePerkDialog.h"

#include "dialogs/farm/collections/UsePerkTile.h"
#include "farm/field/farmSorters.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/quickSort.h"
#include "platform/tween/Delayed.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& DovizudivUsePerkDialog::info() {
    using Self = DovizudivUsePerkDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivUsePerkDialog")
                                      .bind(&Self::_scrollController, "PopupCanvas.ItemsContainer")
                                      .bind(&Self::_specialButton, "BoostersBlock.BoosterSpecial");
    return info;
}

void DovizudivUsePerkDialog::initialize() {
    translate("tfTitle.tfTitle", "title");
    _specialButton->touchable = false;
    ui::whenClicked(this, getButton("TopRightBlock.ButtonClose"), [this] {
        farm::CategoryMetagame::trackDialog("CloseClick");
        close();
    });
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->setHasClipRect(true);
    _scrollController->horisontalScrollEnabled(false);
    _scrollController->setMaxPerRow(3);
    _scrollController->wheelStep = 30;
    listPerks();
    _listening = farm::FarmUser::instance().listen(farm::FarmGameEvent::EFFECT_ACTIVATED,
                                                   {this, &DovizudivUsePerkDialog::effectUsedHandler});
    farm::CategoryMetagame::trackDialog("open");
}

void DovizudivUsePerkDialog::dispose() {
    _listening.release();
    // The delayed call targets this dialog, so it must be stopped if the dialog goes away within
    // the 0.3 seconds.
    _delayedClose.kill();
    NoticeDialog::dispose();
}

void DovizudivUsePerkDialog::listPerks() const {
    std::vector<UsePerkData> perks;
    const farm::FarmEffectsManager& effects = farm::FarmUser::instance().effectsManager();
    for (const farm::FarmEffectDO* data : farm::FarmGameConfig::instance().farmEffects.all()) {
        // Say levels 1 to 3 share a tag and the player holds only level 2. Level 1 is not found by
        // name but its tag is, level 3 is neither owned nor a first level, so only level 2 gets a
        // tile.
        const auto owned = effects.findEffectByName(data->name);
        // A higher level replaces the first one, which must not come back as locked.
        const bool isYetToGet = data->params.level() == 1 && !effects.findEffectByTag(data->tag);
        if (data->params.showedPerk() && (owned || isYetToGet)) {
            perks.push_back({data, owned});
        }
    }
    quickSort(perks, farm::UsePerkSorter);
    for (const UsePerkData& perk : perks) {
        // The factory captures its perk by value, so it can still run after the local vector is
        // gone.
        _scrollController->addItem(make<TileRow>([perk] { return make<UsePerkTile>(perk); }));
    }
    _scrollController->resize(310, 300);
}

void DovizudivUsePerkDialog::effectUsedHandler(events::Event& /*event*/) {
    _delayedClose = tween::Delayed::call(0.3, this, &DialogWindowScenery::close);
}

}  // namespace game::dialogs
