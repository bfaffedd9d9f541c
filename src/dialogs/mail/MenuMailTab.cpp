/*
 * Adapts the mail panel to the map's menu, with its own templates, list offsets and tiles of a
 * fixed height that are as wide as the list's viewport.
 */
#include "dialogs/mail/MenuMailTab.h"

namespace game::dialogs {

void MenuMailTab::construct() {
    constexpr float TOP_OFFSET = 12;
    constexpr float BOTTOM_OFFSET = 37;
    MailPanel::construct();
    setTemplates(blockTemplates("MailBlock"));
    // The scroll controller is a bound field that starts as null, so it is set up only after the
    // templates.
    _scrollController->setReverseChild(true);
    _scrollController->setOffset({0, TOP_OFFSET}, {0, BOTTOM_OFFSET});
}

Ref<MailDialogTile> MenuMailTab::createTile(const Ref<player::MailData>& mail, MailDialogTile::RewardsShow show) const {
    constexpr float TILE_HEIGHT = 162;
    const auto tile = make<MailTabTile>(mail, std::move(show));
    tile->setTileSize(_scrollController->viewPort().width, TILE_HEIGHT);
    return tile;
}

}  // namespace game::dialogs
