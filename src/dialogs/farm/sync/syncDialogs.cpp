#include "dialogs/farm/sync/syncDialogs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "farm/field/farmStateDialogs.h"
#include "farm/model/config/FarmGameConfig.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/time/TimeUtil.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

using services::T;

namespace {

constexpr const char* BLOCK_OF_THIS_DEVICE = "BlockSync_1.";
constexpr const char* BLOCK_OF_THE_CLOUD = "BlockSync_2.";

/// The experience that it takes to reach the next farm level; 0 at the highest level.
int xpForNextLevel(const Value& progress) {
    const int xp = farm::FarmGameConfig::instance().farmLevels.getLevelXP(toInt(progress["farmLevel"].asInt() + 1.0));
    return xp == farm::FarmLevelDOManager::UNREACHABLE_XP ? 0 : xp;
}

}  // namespace

void DovizudivMetaOfflineDialog::updateStatus() {
    ConnectDialog::updateStatus();
    _buttonClose->setVisible(false);
    _buttonOk->setLabel(T::domainText("common", "continue"));
    _tfTitle->setText(T::domainText("metaOffline", "txtTitle_disconnect"));
    _tfText->setText(T::domainText("metaOffline", "need_connect_to_continue"));
}

void DovizudivMetaSyncDialog::initialize() {
    const farm::DovizudivMetaSyncDialogParams& choice = params(farm::META_SYNC_DIALOG);
    translate("tfTitle.tfTitle", "title");
    setProgress(BLOCK_OF_THIS_DEVICE, "this", choice.progressThis, choice.onProgressThis);
    setProgress(BLOCK_OF_THE_CLOUD, "cloud", choice.progressCloud, choice.onProgressCloud);
    updateBars();

    const std::string address = shell::ApplicationConfig::getInstance().parameter("metaSyncFaqUrl");
    part("ButtonBlockHelp").setVisible(address.starts_with("https://") || address.starts_with("http://"));
    wireButton("ButtonBlockHelp", "help",
               Delegate<void()>::closure(this, [address] { engine::Engine::current().device().openAddress(address); }));
    part("ButtonBlockHelp").takesDoubleClicks = false;
}

void DovizudivMetaSyncDialog::onTemplateChanged() {
    if (_params) {
        updateBars();
    }
}

void DovizudivMetaSyncDialog::setProgress(const std::string& block, std::string_view titleId, const Value& progress,
                                          Delegate<void()> onChosen) {
    const auto show = [&](const char* field, const std::string& words) {
        part<display::TextField>(block + field).setText(words);
    };
    const int nextXp = xpForNextLevel(progress);
    const double secondsAgo =
        std::round(params(farm::META_SYNC_DIALOG).serverTime / 1000) - progress["lastLogin"].asDouble();
    show("tfTilte", text(titleId));
    show("tfFarmLevel", std::to_string(progress["farmLevel"].asInt()));
    show("tfProgressCount", nextXp > 0 ? fmt::format("{} / {}", progress["xp"].asInt(), nextXp) : "");
    show("tfCoins", progress["farmMoney"].toText());
    show("tfStars", progress["farmStars"].toText());
    show("tfTimeTitle", text("lastLogin"));
    show("tfTime",
         player::TimeUtil::formatDynamicDate(toInt(std::max(0.0, secondsAgo)), T::currentLang().value_or("en")));
    wireButton(block + "ButtonSync", "select", Delegate<void()>::closure(this, [this, onChosen] {
                   onChosen();
                   close();
               }));
}

/// Each build gives the bars their full width.
void DovizudivMetaSyncDialog::updateBars() const {
    const auto shorten = [this](const std::string& block, const Value& progress) {
        DisplayObject& bar = part(block + "LevelProgress.StorageProgressBarGreen");
        const auto nextXp = static_cast<float>(xpForNextLevel(progress));
        bar.setWidth(bar.width() * (nextXp > 0 ? std::max(0, progress["xp"].asInt()) / nextXp : 1));
    };
    shorten(BLOCK_OF_THIS_DEVICE, params(farm::META_SYNC_DIALOG).progressThis);
    shorten(BLOCK_OF_THE_CLOUD, params(farm::META_SYNC_DIALOG).progressCloud);
}

}  // namespace game::dialogs
