/*
 * Checks the login, share, mail and promotion buttons on one panel, in a game that talks to a
 * server process of the test. The fixture puts a recording dialog manager into the repository, so
 * a test can tap a button and compare the id of the dialog it asked for. Tests mostly set
 * parameters, build a panel and then describe as a string which children can be found. Logins,
 * letters and texts arrive with a delay, so the tests wait for them before they look.
 */
#include <gmock/gmock.h>

#include "display/tree/Sprite.h"
#include "player/M3Repository.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/mail/MailManager.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/social/SocialPlayer.h"
#include "ui/images/ImageLoader.h"
#include "ui/templates/BitmapFontsManager.h"
#include "ui/templates/UIOrientation.h"
#include "widgets/menu/ButtonGamePromo.h"
#include "widgets/menu/MailButton.h"
#include "widgets/social/UIButtonSocialNetShare.h"
#include "widgets/social/UIFBConnectButton.h"
#include "widgets/social/UIShareCheckBox.h"

namespace game::widgets {
namespace {

using testing::ElementsAre;

// The panel under test. Its bindings fill the fields below with the children at the given paths of
// the template. The tests use the fields right after build(), so they must be bound by the time
// the panel is on its layer.
struct SocialPanel : ui::UIOrientation {
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<SocialPanel, UIOrientation>("SocialPanel")
                                          .bind(&SocialPanel::connect, "PopupCanvas.ButtonFbConnect")
                                          .bind(&SocialPanel::share, "PopupCanvas.ButtonShare")
                                          .bind(&SocialPanel::fallback, "PopupCanvas.ButtonOffline")
                                          .bind(&SocialPanel::mail, "PopupCanvas.ButtonMail")
                                          .bind(&SocialPanel::promo, "PopupCanvas.ButtonPromo")
                                          .bind(&SocialPanel::box, "PopupCanvas.CheckboxShare");
        return info;
    }
    // Without this override the panel would present the info of its base class, which knows none
    // of the bindings.
    const ClassInfo& classInfo() const override { return info(); }

    // These point into the panel they belong to. As build() replaces that panel, tests reach them
    // through panel each time and keep no copies.
    UIFBConnectButton* connect = nullptr;
    UIButtonSocialNetShare* share = nullptr;
    ui::UIButton* fallback = nullptr;
    MailButton* mail = nullptr;
    ButtonGamePromo* promo = nullptr;
    UIShareCheckBox* box = nullptr;
};

struct SocialButtons : testing::Test {
    SocialButtons() { connectDialogs(); }

    /// To be repeated after a restart.
    void connectDialogs() {
        game.waitUntil("the fonts are there", [] { return ui::BitmapFontsManager::getInstance().isReady(); });
        player::M3Repository::getInstance().dialogManager = &dialogs;
    }

    /// Shows a new panel in the old one's place.
    void build() {
        // There is no panel on the first call. Later the old one has to go, since paths such as
        // "ButtonFbConnect" would otherwise fit children of both.
        if (panel) {
            panel->removeFromParent(true);
        }
        panel = make<SocialPanel>();
        panel->setAutoScale(true);
        panel->setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
        panel->setTemplates({.socialLandscape = "KitSocial"});
        shell::ApplicationLayers::getInstance()->uiLayer->addChild(panel);
    }
    // The tests call this before build(), so that the new panel starts out with the value.
    static void setParameter(const char* name, const Value& value) {
        shell::ApplicationConfig::getInstance().updateParameterValue(name, value);
    }
    void waitForLogin() {
        // SyncComplete is the end of the login. A tap only starts it, and the buttons are compared
        // in their final state.
        game.waitUntil("the login is complete",
                       [] { return test::SocialPlayer::status() == shell::SocNetStatus::SyncComplete; });
    }
    /// The given names whose elements are visible below the path.
    std::string visible(const std::string& path, std::initializer_list<const char*> names) const {
        std::string found;
        for (const char* const name : names) {
            // Each name found is followed by a space, in the order of the list and not of the
            // screen. With two icons found the result is "FbIcon FbBonusCoins ", to which
            // connectLook() adds the label "Log in". The space at the end also belongs to the
            // texts that shownOfThree() is compared with.
            found += game.find(path + "." + name) ? std::string(name) + " " : "";
        }
        return found;
    }
    std::string connectLook() const {
        return visible("ButtonFbConnect", {"FbIcon", "OkIcon", "UniversalIcon", "FbBonusCoins"}) +
               panel->connect->getTextField("tfLabel")->text();
    }
    std::string shownOfThree() const {
        return visible("PopupCanvas", {"ButtonShare", "ButtonFbConnect", "ButtonOffline"});
    }

    // The order of these members matters. The game takes the server's address when it is
    // constructed, and members are destroyed in reverse, so the game goes before the dialogs that
    // the repository points to and before the server.
    test::StandInProcess server;
    test::RecordingDialogs dialogs;
    test::OnlineGame game{server.url(), {}};
    Ref<SocialPanel> panel;
};

TEST_F(SocialButtons, theConnectButtonLogsInAndFollowsTheLogin) {
    build();
    game.picture("social-buttons");
    EXPECT_EQ(connectLook(), "FbIcon FbBonusCoins Log in");
    EXPECT_EQ(panel->connect->getTextField("FbBonusCoins.tfCount")->text(), "300");
    EXPECT_FALSE(game.find("CheckboxShare") || game.find("tfShare"));

    game.tap("ButtonFbConnect");
    waitForLogin();
    EXPECT_EQ(connectLook(), "FbIcon Log out");
    // The old panel had no share box, as nobody was logged in when it was built. A new one shows
    // it.
    build();
    game.tap("CheckboxShare");
    EXPECT_TRUE(panel->box->checked());
}

TEST_F(SocialButtons, theConnectButtonOffersAChoiceWhereThereAreSeveralNetworks) {
    // With two networks allowed, one more reason is needed for the choice: here the country, in
    // the next test the language, and in the one after that an earlier use of the other network.
    setParameter("userCountryCode", "RU");
    setParameter("allowedSocialNetworks", "FB,OK");
    build();
    EXPECT_EQ(connectLook(), "UniversalIcon FbBonusCoins Log in");
    game.tap("ButtonFbConnect");
    EXPECT_THAT(dialogs.opened, ElementsAre(player::CONNECT_DIFFERENT_NETWORK_DIALOG.id));
}

TEST_F(SocialButtons, theConnectButtonOffersAChoiceInALanguageOfSeveralNetworks) {
    setParameter("allowedSocialNetworks", "FB,OK");
    shell::ApplicationConfig::getInstance().setServerLang("ru");
    // The language is only in use once its texts have been loaded, so the panel has to wait for
    // it.
    game.waitUntil("the texts are there", [] { return services::T::currentLang() == "ru"; });
    build();
    game.tap("ButtonFbConnect");
    EXPECT_THAT(dialogs.opened, ElementsAre(player::CONNECT_DIFFERENT_NETWORK_DIALOG.id));
}

TEST_F(SocialButtons, whoeverHasUsedAnotherNetworkCanGoBackAlsoAfterARestart) {
    // Going to OK and back leaves FB as the current network and OK as one that has been used. The
    // restart shows that this is remembered beyond the running game.
    player::SocialApi::getInstance().switchNetwork("OK");
    player::SocialApi::getInstance().switchNetwork("FB");
    game.restart();
    connectDialogs();
    setParameter("allowedSocialNetworks", "FB,OK");
    build();
    game.tap("ButtonFbConnect");
    EXPECT_THAT(dialogs.opened, ElementsAre(player::CONNECT_DIFFERENT_NETWORK_DIALOG.id));
}

TEST_F(SocialButtons, theShareButtonGivesWayWhereSharingCannotWork) {
    build();
    // Without a connect button as second argument the fallback takes the place of the share
    // button, and ButtonFbConnect stays as it is.
    panel->share->setButtonForOffline(panel->fallback, nullptr);
    EXPECT_EQ(shownOfThree(), "ButtonFbConnect ButtonOffline ");
    // With the connect button given, that one is offered in place of the fallback, since a login
    // would make sharing possible. After the login it disappears and the share button comes,
    // without a further call.
    panel->share->setButtonForOffline(panel->fallback, panel->connect);
    EXPECT_EQ(shownOfThree(), "ButtonFbConnect ");

    game.tap("ButtonFbConnect");
    waitForLogin();
    EXPECT_EQ(shownOfThree(), "ButtonShare ");

    game.setConnected(false);
    // Gives the game time to notice the lost connection. The call after it makes the choice again:
    // a login would not help now, so the fallback is shown and the connect button is not.
    game.player().seconds(2);
    panel->share->setButtonForOffline(panel->fallback, panel->connect);
    EXPECT_EQ(shownOfThree(), "ButtonOffline ");
}

TEST_F(SocialButtons, aLoginDoesNotBringAWithdrawnShareButtonBack) {
    build();
    panel->share->setButtonForOffline(panel->fallback, nullptr);
    // In the test above a login brings the share button. Once withdrawn it stays away, and the
    // fallback remains.
    panel->share->withdraw();
    game.tap("ButtonFbConnect");
    waitForLogin();
    EXPECT_EQ(shownOfThree(), "ButtonFbConnect ButtonOffline ");
}

TEST_F(SocialButtons, aKeptFallbackLeavesAWayOnThatSharesNothing) {
    build();
    panel->share->setButtonForOffline(panel->fallback, nullptr);
    // This changes nothing before the login. Afterwards the fallback stays beside the share
    // button, where it would otherwise give way.
    panel->share->keepButtonForOffline();
    EXPECT_EQ(shownOfThree(), "ButtonFbConnect ButtonOffline ");
    game.tap("ButtonFbConnect");
    waitForLogin();
    EXPECT_EQ(shownOfThree(), "ButtonShare ButtonFbConnect ButtonOffline ");
}

TEST_F(SocialButtons, theMailButtonCountsLettersAndWigglesAgainAndAgain) {
    player::MailManager& mail = player::MailManager::getInstance();
    // The letters come from the server after the start. The badge needs at least one new letter to
    // be shown.
    game.waitUntil("the server's letters have come", [&] { return mail.hasNewMail(); });
    build();
    EXPECT_TRUE(game.find("NewMail"));
    EXPECT_EQ(panel->mail->getTextField("NewMail.tfCount")->text(), std::to_string(mail.list().size()));
    // Two seconds after build() the button is still at rest, and at 6.45 seconds it is tilted. The
    // second time has to fall within a swing, so it depends on the rhythm of the wiggling.
    game.player().seconds(2);
    EXPECT_EQ(panel->mail->rotation(), 0);
    game.player().seconds(4.45);
    EXPECT_GT(panel->mail->rotation(), 0.1);
    // The badge disappears from the panel that is already shown, so the button has to follow the
    // manager.
    mail.markAllAsRed();
    EXPECT_FALSE(game.find("NewMail"));
    game.tap("ButtonMail");
    EXPECT_EQ(dialogs.opened.back(), player::MAIL_DIALOG.id);
}

TEST_F(SocialButtons, thePromotionGoesRoundTheEnabledGamesWithSafeKeys) {
    build();
    EXPECT_FALSE(game.find("ButtonPromo"));
    // Only "a" and "b" remain. "off" is not enabled, and the key "../up" would lead out of the
    // folder, because keys become part of the icon's path.
    setParameter("relativeGames",
                 R"({"a": {"enabled": true}, "off": {}, "../up": {"enabled": true}, "b": {"enabled": true}})");
    build();

    std::multiset<std::string> shown;
    // Four rounds with two games have to show each of them twice. The multiset sorts the keys, so
    // it does not matter which game comes first.
    for (int closed = 0; closed < 4; ++closed) {
        game.tap("ButtonPromo");
        const std::string key = dynamic_cast<player::GameChangeWindowParams&>(*dialogs.lastParams).game;
        const auto* const icons = panel->promo->getContainer("up.ContainerPromoIcon");
        // A new icon has to replace the last one and not lie on top of it.
        ASSERT_EQ(icons->numChildren(), 1);
        EXPECT_EQ(dynamic_cast<ui::ImageLoader&>(*icons->getChildAt(0)).key(), "misc/crossPromo/" + key + "/icon.png");
        shown.insert(key);
        // Plays the closing of the dialog, after which the next round may find another game on the
        // button.
        player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
            shell::DialogEvent(shell::DialogEvent::CLOSE_DIALOG));
    }
    EXPECT_THAT(shown, ElementsAre("a", "a", "b", "b"));
    game.log.takeErrors();  // the server has no such icons
}

}  // namespace
}  // namespace game::widgets
