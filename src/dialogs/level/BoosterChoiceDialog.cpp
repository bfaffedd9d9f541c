#include "dialogs/level/BoosterChoiceDialog.h"

#include <algorithm>
#include <array>

#include "player/M3Repository.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"

namespace game::dialogs {

using services::T;
using widgets::StartBoosterTile;

const ClassInfo& BoosterChoiceDialog::info() {
    using Self = BoosterChoiceDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowWithTopList>("dialogs.BoosterChoiceDialog")
                                      .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&Self::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&Self::_tfSelectBooster, "PopupCanvas.MainBgPopup.tfSelectBooster")
                                      .bind(&Self::_containerGoalsItems, "PopupCanvas.ContainerGoalsItems")
                                      .bind(&Self::_boosterDescription, "PopupCanvas.BoosterInfoBlock")
                                      .bind(&Self::_tfBoosterDescr, "PopupCanvas.BoosterInfoBlock.tfBoosterDescr")
                                      .bind(&Self::_containerBoosterIcon, "PopupCanvas.BoosterInfoBlock.ContainerImage")
                                      .bind(&Self::_btnBooster1, "PopupCanvas.LevelBoosterButton_1")
                                      .bind(&Self::_btnBooster2, "PopupCanvas.LevelBoosterButton_2")
                                      .bind(&Self::_btnBooster3, "PopupCanvas.LevelBoosterButton_3")
                                      .bind(&Self::_buttonVideoBooster, "PopupCanvas.ButtonVideoBooster");
    return info;
}

void BoosterChoiceDialog::setStartBoosters(const match3::StartBoosterDataSource& startBoosters, int level) {
    _buttonClose->addEventListener(display::Event::TRIGGERED, {this, &BoosterChoiceDialog::closeHandler});
    _tfSelectBooster->setText(T::domainText("common", "selectBoosters"));
    _boosterDescription->setVisible(false);
    _boosters =
        make<widgets::StartBooosterUI>(std::vector{_btnBooster1, _btnBooster2, _btnBooster3}, startBoosters,
                                       Delegate<void(StartBoosterTile&)>(this, &BoosterChoiceDialog::updateVisible));

    if (const widgets::VideoBoosterInfo videoInfo(startBoosters); videoInfo.videoAvailable()) {
        _buttonVideoBooster->setBoosters(videoInfo, level);
    }
    _buttonVideoBooster->addEventListener(widgets::VideoBoosterButton::VIDEO_BOOSTER_SUCCESS,
                                          {this, &BoosterChoiceDialog::playHandler});
    _listening.push_back(player::M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED,
                                                                    {this, &BoosterChoiceDialog::userUpdateHandler}));
}

void BoosterChoiceDialog::updateVisible(StartBoosterTile& tile) {
    // A booster that was given up gives way to one that is still selected.
    const std::array tiles{_btnBooster1, _btnBooster2, _btnBooster3};
    const auto selected = std::ranges::find_if(tiles, &StartBoosterTile::selected);
    const std::string& described = (tile.selected() || selected == tiles.end() ? &tile : *selected)->booster();
    _tfBoosterDescr->setText(T::domainText("gameStartDialog", "startBoosterDescription_" + described));
    updateIcon(described, _containerBoosterIcon, {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
    onBoosterSwitched(tile);
}

StartBoosterTile* BoosterChoiceDialog::getBoosterTile(std::string_view booster) const {
    return _boosters ? _boosters->getBoosterTile(booster) : nullptr;
}

void BoosterChoiceDialog::playHandler(display::Event& /*event*/) {
    if (!isLeaving()) {
        onPlay();
    }
}

bool BoosterChoiceDialog::onEscapeButtonClicked() {
    if (!isLeaving()) {
        onCloseClick();
    }
    return true;
}

void BoosterChoiceDialog::close() {
    _listening.clear();
    if (_boosters) {
        _boosters->dispose();
    }
    DialogWindowWithTopList::close();
}

}  // namespace game::dialogs
