#include <gmock/gmock.h>

#include "assets/ResourceLoaders.h"
#include "platform/engine/Device.h"
#include "player/dialogs/ConnectDialog.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "tests/game/EmptyGame.h"
#include "ui/elements/UIButton.h"

namespace game::test {
namespace {

using testing::ElementsAre;

struct SystemDialogs : testing::Test {
    /// An action that notes its name in `calls`.
    Delegate<void()> action(const std::string& name) {
        return Delegate<void()>::closure(owner.get(), [this, name] { calls.push_back(name); });
    }

    EmptyGame game;
    Ref<Object> owner = make<Object>();
    std::vector<std::string> calls;
};

TEST_F(SystemDialogs, theAlertRunsOnlyTheFirstAnswer) {
    const auto params = make<shell::AlertDialogParams>();
    params->textCancel = "No";
    params->onOk = action("ok");
    params->onCancel = action("cancel");
    for (const char* button : {"ButtonContinue", "ButtonExit", "ButtonClose"}) {
        game.dialogs().createWindow(shell::ALERT_DIALOG, params);
        game.player().seconds(0.5);
        game.tap(button);
        game.player().press(engine::Key::Escape);
        game.waitUntilGone("AlertDialog");
    }
    EXPECT_THAT(calls, ElementsAre("ok", "cancel", "cancel"));
}

TEST_F(SystemDialogs, theErrorStaysAndCallsItsOpener) {
    const auto params = make<shell::ErrorDialogWindowParams>();
    params->callback = action("restart");
    shell::Repository::getInstance()->alert(params);
    game.dialogs().closeAll();
    game.tap("ErrorTemplate.ButtonUpdate");
    game.player().press(engine::Key::Escape);
    EXPECT_THAT(calls, ElementsAre("restart", "restart"));
    EXPECT_TRUE(game.dialogs().isWindowOpened("ErrorTemplate"));
    EXPECT_EQ(game.find("ButtonClose"), nullptr);
}

TEST_F(SystemDialogs, anUpdateOpensTheStorePageAndStaysOnlyWhenForced) {
    shell::ApplicationConfig::getInstance().updateParameterValue("gameUrl", "https://store.example/farm");
    game.player().game().device().browser = [&](const std::string& url) { return calls.push_back(url), true; };
    for (const bool isForced : {false, true}) {
        const auto params = make<shell::GameUpdateParams>();
        params->forceUpdate = isForced;
        game.dialogs().createWindow(shell::GAME_UPDATE_DIALOG, params);
        game.player().seconds(0.5);
        EXPECT_EQ(game.find("ButtonClose") == nullptr, isForced);
        EXPECT_EQ(game.find("RibbonRed"), nullptr) << "Nothing has failed";
        game.tap("ButtonUpdate");
        game.player().seconds(0.5);
        EXPECT_EQ(game.dialogs().isWindowOpened("PopupGameUpdate"), isForced);
    }
    EXPECT_THAT(calls, ElementsAre("https://store.example/farm", "https://store.example/farm"));
}

TEST_F(SystemDialogs, oneConnectDialogCollectsTheRetriesOfAllFailures) {
    const Delegate<void()> first = action("first");
    EXPECT_TRUE(player::ConnectDialog::show(first));
    EXPECT_TRUE(player::ConnectDialog::show(first));
    assets::ResourceLoaders::getInstance().askToRetry(action("download"), action("cancel"));
    game.player().seconds(0.5);
    EXPECT_EQ(game.find("ButtonClose"), nullptr);  // the first failure could not be cancelled
    game.tap("ButtonUpdate");
    game.dialogs().getWindow("ConnectDialog")->getButton("PopupCanvas.ButtonUpdate")->triggered();
    game.waitUntil("the connection was checked", [&] { return !calls.empty(); });
    EXPECT_THAT(calls, ElementsAre("first", "download"));

    // A failure while the dialog closes gets a new one.
    player::ConnectDialog::show(first, action("give up"));
    game.player().seconds(1);
    game.tap("ButtonClose");
    game.waitUntilGone("ConnectDialog");
    EXPECT_THAT(calls, ElementsAre("first", "download", "give up"));
}

}  // namespace
}  // namespace game::test
