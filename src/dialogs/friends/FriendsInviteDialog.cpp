/*
 * Invites friends batch by batch from a pool that outlives the dialog. initialize() fills the pool
 * if needed, the tiles show the head of the next batch, and a tap sends the request for the whole
 * batch. friendRequestCallback() takes the invited friends out of the pool and either shows the
 * next ones or closes the dialog. While a request is under way, _listSelected holds its batch and
 * thereby blocks further taps.
 */
#include "dialogs/friends/FriendsInviteDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/context/AppContext.h"
#include "platform/util/ArrayUtils.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialEvent.h"
#include "player/social/gifts/GiftHelper.h"
#include "services/text/SocialTexts.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::SocialApi;

namespace {

/// The friends who are still to be invited. It lasts for the run, or until the login changes.
struct InvitePool : Object {
    static shell::SocialUsers& friends() { return context::AppContext::getOrAdd<InvitePool>().users; }

    void construct() override {
        // The pool holds the friends of one account, so a change of login empties it and the next
        // dialog fills it afresh.
        SocialApi::getInstance().addEventListener(player::SocialEvent::LOGIN_CHANGED, {this, &InvitePool::clear});
    }
    void clear(events::Event& /*event*/) { users.clear(); }

    shell::SocialUsers users;
};

// The tiles and the request both take their batch from here, so the photos belong to friends whom
// the tap invites.
shell::SocialUsers nextToInvite() {
    shell::SocialUsers batch;
    ArrayUtils::fillList(InvitePool::friends(), batch, SocialApi::getInstance().requestFriendsLimit());
    return batch;
}

}  // namespace

void FriendsInviteDialog::initialize() {
    translate("tfTitle.tfTitle", "txtTitle");
    translate("tfDescr.tfDescr", "txtLabel");
    wireButton("ButtonInvite", "btnInvite", {this, &FriendsInviteDialog::onInviteClick});
    wireButton("ButtonClose", {}, {this, &FriendsInviteDialog::onCloseClick});
    // A pool with friends left is kept as it is, so a dialog opened again goes on in the same
    // shuffled order.
    if (shell::SocialUsers& pool = InvitePool::friends(); pool.empty()) {
        pool = SocialApi::getInstance().getNotAppFriendsInfo();
        ArrayUtils::shuffleArray(pool);
    }
    updateTiles();
}

void FriendsInviteDialog::updateTiles() {
    const shell::SocialUsers batch = nextToInvite();
    const size_t shown = std::min<size_t>(batch.size(), 3);
    for (size_t index = 0; index < shown; ++index) {
        // A single friend goes to Avatar_2; two friends go to Avatar_1 and Avatar_2.
        const std::string frame = fmt::format("Avatar_{}", shown == 1 ? 2 : index + 1);
        auto& photo = part<DisplayObjectContainer>(frame + ".ContainerAvatar");
        // The frame may still hold the photo from an earlier batch.
        photo.removeChildren(0, -1, true);
        photo.addChild(make<widgets::AvatarLoader>(batch[index]->photo, 100.0F, 100.0F));
        part<display::TextField>(frame + ".tfName").setText(batch[index]->getName());
    }
    part("Avatar_1").setVisible(shown > 1);
    part("IconPlus_1").setVisible(shown > 1);
    part("Avatar_3").setVisible(shown > 2);
    part("IconPlus_2").setVisible(shown > 2);
}

void FriendsInviteDialog::onInviteClick() {
    if (!_listSelected.empty() ||  // the last request has no answer yet
        player::ConnectDialog::showIfOffline({this, &FriendsInviteDialog::onInviteClick})) {
        return;
    }
    player::CategoryInterface::buttonClickDialog("btnInvite");
    // Set before the request, because the callback reads the batch from here.
    _listSelected = nextToInvite();
    player::Analytics::trackDesign("Viral:InviteRequests:Click", 1, "");
    const std::string network = SocialApi::getInstance().network();
    player::GiftHelper::getInstance().requestToFriend(
        {.friends = fmt::to_string(fmt::join(player::UserRepository::idsOf(_listSelected), ",")),
         .message = network == player::NetworkCodes::FB_INSTANT
                        ? services::T::text("instant_invite")
                        : services::SocialTexts::getText(network, "friendInviteDialog", {}),
         .requestKey = "friendInviteDialog",
         .reference = "inv",
         .callback = {this, &FriendsInviteDialog::friendRequestCallback}});
}

void FriendsInviteDialog::friendRequestCallback(const Ref<player::SocialRequest>& request) {
    // Emptied on failure too, so the player can tap again.
    const shell::SocialUsers sent = std::exchange(_listSelected, {});
    player::Analytics::trackDesign(request->succeeded() ? "Viral:InviteRequests:Success" : "Viral:InviteRequests:Fail",
                                   1, "");
    if (!request->succeeded()) {
        return;
    }
    // This comes before the test for a closed dialog, because the pool lives on and must lose
    // these friends either way.
    std::erase_if(InvitePool::friends(), [&](const auto& user) { return std::ranges::count(sent, user) > 0; });
    if (!closed()) {
        InvitePool::friends().empty() ? close() : updateTiles();
    }
}

void FriendsInviteDialog::onCloseClick() {
    player::CategoryInterface::buttonClickDialog("btnClose");
    close();
}

void FriendsInviteDialog::close() {
    if (const auto opener = std::dynamic_pointer_cast<shell::DialogWindowParams>(_params)) {
        // The exchange takes the callback out of the parameters before it runs, so it can't run a
        // second time.
        std::exchange(opener->callback, {})();
    }
    NoticeDialog::close();
}

}  // namespace game::dialogs
