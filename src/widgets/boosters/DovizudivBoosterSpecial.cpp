/*
 * Keeps a button in step with the user's farm effects. Once the layout is ready it listens for two
 * effect events, and each of them leads to update(), which recounts everything from the effects
 * manager instead of tracking changes. A tap goes through triggered(), which is gated by two
 * flags.
 */
#include "widgets/boosters/DovizudivBoosterSpecial.h"

#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "match3/boosters/BoosterEvent.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::widgets {

using farm::FarmEffectsManager;
using farm::FarmUser;

const ClassInfo& DovizudivBoosterSpecial::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivBoosterSpecial, UIButton>("widgets.DovizudivBoosterSpecial")
            .bind(&DovizudivBoosterSpecial::_tfCount, "BoosterContent.BoosterCount.tfCount")
            .bind(&DovizudivBoosterSpecial::_recharge, "BoosterContent.BoosterCount.IconRechargeBg");
    return info;
}

void DovizudivBoosterSpecial::onUIInitialized() {
    UIButton::onUIInitialized();
    for (const char* type : {farm::FarmGameEvent::EFFECTS_UPDATED, farm::FarmGameEvent::EFFECT_COOLDOWN}) {
        _listeners.push_back(FarmUser::instance().listen(type, {this, &DovizudivBoosterSpecial::effectsUpdateHandler}));
    }
    // The events report later changes only, so the first state is fetched here.
    update();
}

void DovizudivBoosterSpecial::update() {
    const FarmEffectsManager& effects = FarmUser::instance().effectsManager();
    const auto active = std::ssize(FarmEffectsManager::filterByM3Used(effects.activeEffects()));
    // With 3 active effects, 1 of them cooling down, 2 are ready and the number shows. With 3 of 3
    // cooling down, the recharge icon replaces the number, but the button stays visible, as that
    // depends on the active count alone.
    const auto ready = active - std::ssize(FarmEffectsManager::filterByM3Used(effects.activeColldown()));
    setTfObjectText(_tfCount, std::to_string(ready), ready > 0);
    _recharge->setVisible(ready == 0);
    setVisible(active > 0);
}

void DovizudivBoosterSpecial::triggered() {
    // _enable starts out false, so taps do nothing until enableButton() is called. The tutorial
    // lock blocks them independently.
    if (_enable && !_tutorialLock) {
        eventDispatcher().dispatchEvent(match3::BoosterEvent(match3::BoosterEvent::EFFECT_CANCEL));
        player::openDialog(player::USE_PERK_DIALOG);
    }
}

}  // namespace game::widgets
