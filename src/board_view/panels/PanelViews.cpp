#include "board_view/panels/PanelViews.h"

#include "board_view/panels/IGameFieldUI.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/BoardViews.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

const ClassInfo& PanelViews::info() {
    static const ClassInfo info = ClassInfo::of<PanelViews, Object>("board_view.panels.PanelViews")
                                      .inject(&PanelViews::_views)
                                      .inject(&PanelViews::_builderDO)
                                      .inject(&PanelViews::_sounds)
                                      .inject(&PanelViews::_ui)
                                      .postConstruct(&PanelViews::initialise);
    return info;
}

void PanelViews::initialise() {
    _views->add(this, &PanelViews::activateBoosters);
    _views->add(this, &PanelViews::deactivateBoosters);
    _views->add(this, &PanelViews::updateMovesCount);
    _views->add(this, &PanelViews::updateCounter);
    _views->add(this, &PanelViews::playSound);
    _views->add(this, &PanelViews::playMusic);
    _views->add(this, &PanelViews::playJingle);
}

void PanelViews::activateBoosters(const match3::ActivateBoostersAction& /*action*/) {
    _ui->boostersPanel().enableButtons();
}

void PanelViews::deactivateBoosters(const match3::DeactivateBoostersAction& /*action*/) {
    _ui->boostersPanel().disableButtons();
}

void PanelViews::updateMovesCount(const match3::UpdateMovesCountAction& /*action*/) {
    _ui->movesPanel().updateMovesCount();
}

void PanelViews::updateCounter(const match3::UpdateCounterAction& action) {
    const match3::LevelRequirement* goal = _builderDO->getRequirementByType(action.type);
    if (!goal) {
        goal = _builderDO->getRequirementBySubtype(action.type);
    }
    if (!goal) {
        return;
    }
    _ui->updateByRequirement(*goal);
    if (action.count != 0) {
        _ui->bossPanel().increaseCounter(*goal, action.count);
        if (action.type == "column" || action.type == "cell_color") {
            _ui->updateBossProgress();
        }
    }
}

void PanelViews::playSound(const match3::PlaySoundViewAction& action) {
    _sounds->playSound(action.sound);
}

void PanelViews::playMusic(const match3::PlayMusicViewAction& action) {
    _sounds->playMusic(action.music);
}

void PanelViews::playJingle(const match3::PlayJingleViewAction& action) {
    _sounds->playJingle(action.jingle);
}

}  // namespace game::board_view
