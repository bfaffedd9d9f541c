/*
 * Draws one perk of the list and keeps its state current. updateView() fills in the texts, picture
 * and button handlers and calls tickerTick() once for the first state; for an owned perk the
 * ticker then repeats that call until dispose() releases the subscription.
 */
#include "dialogs/farm/collections/UsePerkTile.h"

#include "dialogs/farm/collections/collectionKeys.h"
#include "dialogs/farm/collections/collectionLooks.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/dialogs/openDialog.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

void UsePerkTile::updateView() {
    const auto text = [](const char* id) { return services::T::domainText("usePerkDialog", id); };
    // Null for a perk that no collection grants: the name and picture then stay unset, and the
    // info dialog receives the null.
    const farm::CollectionData* const collection =
        farm::FarmGameConfig::instance().listCollectionsData.getByEffect(_perk.data->name);
    setName(_perk.data->name);
    if (collection) {
        setTfText("tfName", perkTitle(*collection));
        addCollectionIcon(*getContainer("ImageContainer"), collection->icon, 120);
    }
    setTfText("PassiveBlock.tfName", text("passive"));
    getButton("ButtonGet")->setLabel(text("use"));
    ui::whenClicked(this, getButton("ButtonGet"),
                    [this] { farm::FarmUser::instance().effectsManager().useEffect(_perk.info); });
    // The outer info button is hidden while the perk recharges or is locked, so those two blocks
    // carry buttons of their own with the same handler.
    for (const char* const path : {"ButtonInfo", "RechargeBlock.ButtonInfo", "LockedBlock.ButtonInfo"}) {
        getButton(path)->setLabel(text("info_btn"));
        ui::whenClicked(this, getButton(path), [this, collection] {
            player::openDialog(PERK_INFO_DIALOG, make<EffectDialogParams>(_perk.info, *_perk.data, collection),
                               {.top = true});
        });
    }
    // Shows the right block at once, without waiting for a tick. A locked perk has no time to
    // count down and doesn't subscribe.
    tickerTick(0);
    if (_perk.info) {
        _ticking = shell::Ticker::getInstance().listenSec1({this, &UsePerkTile::tickerTick});
    }
}

void UsePerkTile::dispose() {
    _ticking.release();
    MetagameMainBaseTile::dispose();
}

void UsePerkTile::tickerTick(float /*milliseconds*/) {
    if (disposed()) {
        return;
    }
    const bool isOwned = _perk.info != nullptr;
    const int secondsLeft = isOwned ? _perk.info->timeRemain() : 0;
    // An owned perk with m3Used and 90 seconds left shows RechargeBlock alone; at 0 seconds it
    // shows ButtonGet and ButtonInfo instead. A perk without m3Used never offers ButtonGet.
    const bool isPassive = isOwned && !_perk.data->params.m3Used();
    const bool isReady = isOwned && !isPassive && secondsLeft == 0;
    getElement("RechargeBlock")->setVisible(secondsLeft > 0);
    setTfText("RechargeBlock.tfName",
              services::T::domainText("usePerkDialog", "recharge", {{player::TimeUtil::formatHMS(secondsLeft)}}));
    getElement("ButtonGet")->setVisible(isReady);
    getElement("PassiveBlock")->setVisible(isPassive);
    getElement("LockedBlock")->setVisible(!isOwned);
    getElement("ButtonInfo")->setVisible(isReady || isPassive);
}

}  // namespace game::dialogs
