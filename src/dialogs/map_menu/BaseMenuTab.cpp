#include "dialogs/map_menu/BaseMenuTab.h"

#include "player/dialogs/FriendsListParams.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"

namespace game::dialogs {

void BaseMenuTab::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
}

ui::TemplateVariants BaseMenuTab::blockTemplates(const std::string& name) {
    return {.socialLandscape = name + "_social",
            .socialPortrait = name + "_mob_portrait",
            .mobileLandscape4x3 = name + "_mob_portrait",
            .mobileLandscape16x10 = name + "_mob_landscape"};
}

void BaseMenuTab::setUpList(ui::UIScrollController& list, bool springsAtTop) {
    constexpr float SPRING = 0.15F;
    list.ignoreWheelToggleEnableEvents = true;
    list.setHasClipRect(true);
    list.setSpringDirections(0, 0, springsAtTop ? SPRING : 0, SPRING);
}

void BaseMenuTab::inviteFriends() {
    player::SocialApi& social = player::SocialApi::getInstance();
    const std::string network = social.networkCode();
    if (network == player::NetworkCodes::FB || network == player::NetworkCodes::FB_INSTANT) {
        social.showInviteBox();
    } else {
        player::GiftHelper::getInstance().openFriendListDialog(make<player::FriendsListParams>(/*isEmpty=*/false));
    }
}

}  // namespace game::dialogs
