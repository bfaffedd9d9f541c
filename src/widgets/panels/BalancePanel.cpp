/*
 * Holds the subscriptions and the tap check that the balance panels share. Initialization and
 * unfreezing both call the subclass's follow(), which subscribes through listenToUser(); freezing
 * and destruction drop these subscriptions together.
 */
#include "widgets/panels/BalancePanel.h"

#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/support/SupportUtil.h"
#include "ui/dialogs/DialogManager.h"

namespace game::widgets {

void BalancePanel::onUIInitialized() {
    UIElementFreezable::onUIInitialized();
    follow();
}

void BalancePanel::listenToUser(std::string_view type, events::Listener listener) {
    _listening.push_back(player::M3Repository::getInstance().listen(type, std::move(listener)));
}

// Refuses when the add button is absent or hidden, or while the panel is frozen.
bool BalancePanel::checkCanAdd() const {
    if (!_addButton || !_addButton->visible() || isFreezed()) {
        return false;
    }
    // The reward layer lies above the wait screen, which therefore doesn't keep touches from it.
    if (isOnRewardLayer && ui::DialogManager::getInstance().isWaitViewVisible()) {
        Cc::warn("Click thu wait view");
        player::SupportUtil::sendLog("err", true);
        return false;
    }
    return true;
}

}  // namespace game::widgets
