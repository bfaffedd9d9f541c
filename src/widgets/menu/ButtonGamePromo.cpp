/*
 * Rotates through the icons of other games and opens the game change dialog for the one on show.
 * Setup collects the enabled keys from the configuration once, draws a starting point and lets
 * nextGame() show the first icon. From then on _currentIndex ties the picture to the tap: onClick
 * passes the key at that index. With several games, closing dialogs moves the index on.
 */
#include "widgets/menu/ButtonGamePromo.h"

#include "platform/base/random.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/images/ImageLoader.h"

namespace game::widgets {

namespace {

/// A key comes from the server and becomes a folder's name, also in the cache on disk.
bool isSafeGameKey(std::string_view key) {
    // For example "puzzle.2" passes, while an empty key, "a/b", "a\b" and "a..b" are dropped.
    return !key.empty() && key.find_first_of("/\\") == std::string_view::npos &&
           key.find("..") == std::string_view::npos;
}

}  // namespace

const ClassInfo& ButtonGamePromo::info() {
    static const ClassInfo info = ClassInfo::of<ButtonGamePromo, UIButton>("widgets.ButtonGamePromo")
                                      .bind(&ButtonGamePromo::_icon, "up.ContainerPromoIcon");
    return info;
}

void ButtonGamePromo::onUIInitialized() {
    const Value games = shell::ApplicationConfig::getInstance().relativeGames();
    for (const auto& [key, game] : games.entries()) {
        if (game["enabled"].asBool() && isSafeGameKey(key)) {
            _games.push_back(key);
        }
    }
    // This return has to come before nextGame(), which takes a remainder by the number of games
    // and would divide by zero.
    if (_games.empty()) {
        setVisible(false);
        return;
    }
    // nextGame() moves on before it shows anything, so the first icon is the one after the draw.
    // With 3 games, a draw of 0.5 gives index 1 and shows game 2.
    _currentIndex = static_cast<size_t>(randomDouble() * static_cast<double>(_games.size()));
    nextGame();
    addEventListener(display::Event::TRIGGERED, {this, &ButtonGamePromo::onClick});
    if (_games.size() > 1) {
        _listening =
            eventDispatcher().listen(shell::DialogEvent::CLOSE_DIALOG, {this, &ButtonGamePromo::onDialogEvent});
    }
}

void ButtonGamePromo::onDialogEvent(events::Event& /*event*/) {
    // A dialog that closes over another leaves a current window, and the icon stays as it is.
    if (!ui::DialogManager::getInstance().currentWindow()) {
        nextGame();
    }
}

void ButtonGamePromo::onClick(display::Event& /*event*/) {
    player::FirebaseEventSender::gamechangeClick();
    player::openDialog(player::GAME_CHANGE_DIALOG, make<player::GameChangeWindowParams>(_games[_currentIndex]));
}

void ButtonGamePromo::nextGame() {
    _currentIndex = (_currentIndex + 1) % _games.size();
    // The old picture goes first, so the container holds one icon at a time. The new one is
    // aligned from onImageLoad, once it has loaded.
    _icon->removeChildren(0, -1, true);
    _icon->addChild(make<ui::ImageLoader>("misc/crossPromo/" + _games[_currentIndex] + "/icon.png",
                                          ui::ImageLoaderOptions{.onLoaded = {this, &ButtonGamePromo::onImageLoad}}));
}

}  // namespace game::widgets
