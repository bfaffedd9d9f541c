/*
 * Ranks the enabled games of the configuration and puts the first four into the promo places.
 * listGames() has to run first, since the ribbon, the places and the closing all read _games. The
 * close button, a click on a game and an empty list all end in onCloseClick(), which saves the
 * history, closes the window and calls the opener back. When the opener names a game, that game
 * moves up in the ranking, and the history is neither offered for change nor saved.
 */
#include "dialogs/offers/GameChangeDialog.h"

#include <algorithm>
#include <charconv>
#include <tuple>

#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/util/ArrayUtils.h"
#include "player/analytics/vocabulary/AmplitudeEventsSender.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/user/M3User.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/UICheckBox.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

using player::M3User;

namespace {

struct PromoPlace {
    const char* container;
    const char* button;
    const char* picture;
    int width;
    int height;
};

// The order is that of the ranking, whatever the numbers in the names: _games[0] gets the large
// place, _games[1] ContainerSmallPromo_2 and _games[3] ContainerSmallPromo.
constexpr PromoPlace PROMO_PLACES[] = {
    {"MainBgPopup.ContainerBigPromo", "ButtonInstallMain", "big_promo.jpg", 620, 220},
    {"MainBgPopup.ContainerSmallPromo_2", "ButtonInstallSecond", "small_promo.jpg", 196, 110},
    {"MainBgPopup.ContainerSmallPromo_3", "ButtonInstallThird", "small_promo.jpg", 196, 110},
    {"MainBgPopup.ContainerSmallPromo", "ButtonInstallFirst", "small_promo.jpg", 196, 110},
};

/// Replaces each "%" that has two hexadecimal digits behind it by that byte.
std::string unescapeUrl(std::string_view url) {
    std::string plain;
    for (size_t at = 0; at < url.size(); ++at) {
        const char* const digits = url.data() + at + 1;
        unsigned char byte = 0;
        // Both digits must be there and be read: "%3A" becomes ":", while "%4" at the end and
        // "%zz" stay as they are. The text is decoded once, so "%253A" gives "%3A".
        const bool isEscape =
            url[at] == '%' && at + 2 < url.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
        plain += isEscape ? static_cast<char>(byte) : url[at];
        at += isEscape ? 2 : 0;
    }
    return plain;
}

}  // namespace

void GameChangeDialog::initialize() {
    _opener = std::dynamic_pointer_cast<player::GameChangeWindowParams>(_params);
    listGames();
    // The opener is still called back, so whatever waits for this window goes on.
    if (_games.empty()) {
        updateVisibility(false);
        onCloseClick();
        return;
    }
    wireButton("ButtonClose", {}, {this, &GameChangeDialog::onCloseClick});
    translate("tfTitle.tfTitle", "txtTitle");
    translate("tfHide.tfHide", "dont_show_again");
    part("tfHide").setVisible(gameFromParams().empty());
    auto& hideBox = part<ui::UICheckBox>("CheckboxHide");
    hideBox.setVisible(gameFromParams().empty());
    hideBox.setChecked(M3User::instance().gameChange.dontShowAgain);
    // Priority games sort first, so the front one tells whether there is any.
    part("PromoRibbon").setVisible(_games.front().priority);
    translate("PromoRibbon.tfOffer", "new");
    for (size_t index = 0; index < std::size(PROMO_PLACES); ++index) {
        initGamePromo(index);
    }
}

void GameChangeDialog::listGames() {
    std::map<std::string, int>& showTimes = M3User::instance().gameChange.showTimesDict;
    const Value games = shell::ApplicationConfig::getInstance().relativeGames();
    for (const auto& [key, record] : games.entries()) {
        if (record["enabled"].asBool()) {
            const std::string scheme = record["urlScheme"].asString();
            _games.push_back({key, unescapeUrl(record["storeUrl"].asString()), scheme, record["priority"].asBool(),
                              engine::Engine::current().device().isAppInstalled(scheme)});
            // Gives a new game its 0 and leaves the value of a known one alone.
            showTimes.try_emplace(key, 0);
        }
    }
    ArrayUtils::shuffleArray(_games);  // decides between games of equal rank
    // False sorts before true, so the order is: priority games, the game the opener named, games
    // not yet installed, then the lowest show value. Of two games otherwise equal, one with 0
    // comes before one with 1.
    std::ranges::stable_sort(_games, {}, [&](const Game& game) {
        return std::tuple(!game.priority, game.name != gameFromParams(), game.installed, showTimes[game.name]);
    });
}

void GameChangeDialog::initGamePromo(size_t index) {
    const PromoPlace& place = PROMO_PLACES[index];
    auto& container = part<DisplayObjectContainer>(place.container);
    auto& button = part<ui::UIButton>(place.button);
    // With two games the places 0 and 1 are shown, and 2 and 3 are hidden with their buttons.
    container.setVisible(index < _games.size());
    button.setVisible(index < _games.size());
    if (index >= _games.size()) {
        return;
    }
    const Game& game = _games[index];
    container.addChild(
        make<ui::ImageLoader>("misc/crossPromo/" + game.name + "/" + place.picture,
                              ui::ImageLoaderOptions{.maxWidth = place.width, .maxHeight = place.height}));
    const bool needsDownload = !game.installed && shell::ApplicationConfig::getInstance().isMobile();
    button.setLabel(text(needsDownload ? "btnDownload" : "btnPlayNow"));
    // The handler keeps its own copy of the game, so it doesn't depend on _games.
    ui::whenClicked(this, &button, [this, game] { clickGame(game); });
}

void GameChangeDialog::clickGame(const Game& game) {
    player::CategoryInterface::buttonClickDialog("btnPlayNow");
    engine::Engine::current().device().openAddress(game.installed ? game.urlScheme + "://" : game.storeUrl);
    player::AmplitudeEventsSender::gameChangeEvent(game.name);
    onCloseClick();
}

void GameChangeDialog::onCloseClick() {
    if (gameFromParams().empty() && !_games.empty()) {
        M3User::GameChangeHistory& history = M3User::instance().gameChange;
        // Marks only the game in the large place. The value is set to 1, not counted up, so next
        // time its equals that still have 0 come first.
        history.showTimesDict[_games.front().name] = 1;
        history.dontShowAgain = part<ui::UICheckBox>("CheckboxHide").checked();
    }
    close();
    if (_opener) {
        std::exchange(_opener->callback, {})();
    }
}

}  // namespace game::dialogs
