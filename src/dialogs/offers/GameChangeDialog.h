#pragma once

#include <vector>

#include "dialogs/bases/NoticeDialog.h"
#include "player/dialogs/mapDialogs.h"

namespace game::dialogs {

/// Promotes the studio's other games, which the start parameter "relativeGames" lists: one large, and up to three
/// small.
class GameChangeDialog : public NoticeDialog {
public:
    GameChangeDialog() : NoticeDialog("PopupTryNewGame", "gameChangeDialog", "GameChangeDialog") {}

private:
    struct Game {
        std::string name;
        std::string storeUrl;
        std::string urlScheme;
        bool priority;
        bool installed;
    };

    void initialize() override;
    void listGames();
    void initGamePromo(size_t index);
    void clickGame(const Game& game);
    void onCloseClick();
    std::string gameFromParams() const { return _opener ? _opener->game : ""; }

    Ref<player::GameChangeWindowParams> _opener;
    std::vector<Game> _games;  // the most promising first
};

}  // namespace game::dialogs
