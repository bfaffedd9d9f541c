/*
 * Passes the steps of a load on to the start screen's progress bar, the curtain of clouds or the
 * wait screen. The curtain's view makes dialogs wait from startView on, and endView lifts the
 * locks only when the curtain has opened, just before it calls back.
 */
#include "flow/views/plainLoadViews.h"

#include <algorithm>

#include "shell/IPreloader.h"
#include "ui/dialogs/DialogManager.h"

namespace game::flow {

void FirstLoadView::updateProgress(int percent) {
    constexpr int SHOWN_BY_THE_HANDSHAKE = 50;
    if (percent > SHOWN_BY_THE_HANDSHAKE) {
        shell::IPreloader& preloader = *shell::IPreloader::getInstance();
        // The bar never moves back: if it stands at 70, a load at 60 percent leaves it there and
        // one at 80 moves it.
        preloader.updateProgress(std::max<double>(percent, preloader.currentProgress()));
    }
}

void DovizudivGrassLoadView::startView(const Done& onComplete) {
    _dialogsWait = ui::DialogManager::getInstance().addLockShow(false);
    DovizudivCloudsAnimation::getInstance().playAppear(onComplete);
}

void DovizudivGrassLoadView::updateProgress(int percent) {
    if (DovizudivCloudsAnimation::isShown()) {
        DovizudivCloudsAnimation::getInstance().setProgress(percent / 100.0);
    }
}

void DovizudivGrassLoadView::endView(const Done& onComplete) {
    DovizudivCloudsAnimation::getInstance().playDisappear(Done::closure(this, [onComplete] {
        ui::DialogManager::getInstance().removeAllLocks();
        onComplete();
    }));
}

void DovizudivDefaultLoadView::construct() {
    _waitScreen = ui::DialogManager::getInstance().showWaitScreen(shell::WaitScreen::WithLoader);
}

void DovizudivDefaultLoadView::endView(const Done& onComplete) {
    _waitScreen.release();
    onComplete();
}

}  // namespace game::flow
