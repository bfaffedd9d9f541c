/*
 * Serves two purposes with one list of friends, sending lives and asking for them, told apart by
 * the dialog's parameters. The flag _showsAllFriends holds the chosen tab: isListed() filters by
 * it, showTabs() draws it, and a click on a tab changes it and then calls both showTabs() and
 * search().
 */
#include "dialogs/friends/SendLivesDialog.h"

#include "ui/elements/whenClicked.h"

namespace game::dialogs {

namespace {

// A tab consists of two buttons in the same role, of which showTabs() leaves one visible.
struct FriendsTab {
    const char* button;
    const char* selectedTwin;
    const char* labelId;
    bool showsAllFriends;
};

constexpr FriendsTab FRIENDS_TABS[] = {{"ButtonGameFriends", "ButtonGameFriends_selected", "btnSlot1", false},
                                       {"ButtonAllFriends", "ButtonAllFriends_selected", "btnSlot2", true}};

}  // namespace

void SendLivesDialog::initialize() {
    const player::FriendsListParams& purpose = params(player::FRIENDS_SEND_LIVES_DIALOG);
    // Set before the base class initializes, so that a list built there is already filtered by the
    // right tab. Any request, gift or reference, such as "send", makes the dialog open on the
    // friends who play the game.
    _showsAllFriends = purpose.requestId.empty() && purpose.giftId.empty() && purpose.reference.empty();
    FriendsListDialog::initialize();
    if (purpose.reference == "send") {
        translate("tfTitle.tfTitle", "sendLivesTitle");
    } else {
        part<display::TextField>("tfTitle.tfTitle").setText(services::T::domainText("shopLife", "freeLives"));
        part<ui::UIButton>("ButtonSend").setLabel(services::T::domainText("common", "ask"));
    }
    for (const FriendsTab& tab : FRIENDS_TABS) {
        part<ui::UIButton>(tab.button).setLabel(text(tab.labelId));
        part<ui::UIButton>(tab.selectedTwin).setLabel(text(tab.labelId));
        part<ui::UIButton>(tab.selectedTwin).setEnabled(false);
        // The lambda may keep a reference to the tab, because it refers to an element of the
        // constant array and not to a copy in the loop.
        ui::whenClicked(this, &part<ui::UIButton>(tab.button), [this, &tab] {
            _showsAllFriends = tab.showsAllFriends;
            showTabs();
            search();
        });
    }
    showTabs();
}

void SendLivesDialog::showTabs() const {
    for (const FriendsTab& tab : FRIENDS_TABS) {
        part(tab.button).setVisible(tab.showsAllFriends != _showsAllFriends);
        part(tab.selectedTwin).setVisible(tab.showsAllFriends == _showsAllFriends);
    }
}

}  // namespace game::dialogs
