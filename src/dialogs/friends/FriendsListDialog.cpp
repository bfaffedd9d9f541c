/*
 * Lets the player search a cached list of friends, tick some and hand the ticked ones to
 * GiftHelper. initialize() builds the cache and the first selection; after that, a change of
 * search text or template goes through search(), which filters the cache, rebuilds the tiles and
 * then marks them. The selection lives in _selected and not in the tiles, so it survives a
 * rebuild. Friends reported back as sent are left out by the next search().
 */
#include "dialogs/friends/FriendsListDialog.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Utf8.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using shell::SocialUser;

const ClassInfo& FriendsListDialog::info() {
    static const ClassInfo info = ClassInfo::of<FriendsListDialog, DialogWindowScenery>("dialogs.FriendsListDialog")
                                      .bind(&FriendsListDialog::_scrollController, "PopupCanvas.ContainerInvite")
                                      .bind(&FriendsListDialog::_chkSelectAll, "PopupCanvas.CheckboxSelectAll");
    return info;
}

FriendsListDialog::FriendsListDialog(std::string_view templateName, std::string searchPath)
    : NoticeDialog(ui::TemplateVariants::both(templateName), "friendsListDialog", "FriendsListDialog"),
      _searchPath(std::move(searchPath)) {}

void FriendsListDialog::initialize() {
    constexpr int MOST_FRIENDS = 500;
    constexpr float SPRING = 0.15F;
    _dialogParams = refTo(&params(player::FRIENDS_LIST_DIALOG));
    _isAllowedMultiselect = player::SocialApi::getInstance().isAllowedMultiUserRequests();
    _cacheList = player::SocialApi::getInstance().getAllFriendsInfo(MOST_FRIENDS);
    // Puts the opener's friends at the front, the last one first: with A, B, C cached and C, D
    // preselected, the list becomes D, C, A, B.
    for (const Ref<SocialUser>& user : _dialogParams->select) {
        // Ids are compared, since the opener may hold another object for the same friend. That
        // object replaces the cached one, so that _selected, a set of references, matches the
        // friend's tile.
        std::erase_if(_cacheList, [&](const Ref<SocialUser>& other) { return other->userId == user->userId; });
        _cacheList.insert(_cacheList.begin(), user);
    }

    _scrollController->horisontalScrollEnabled(false);
    _scrollController->setOffset({0, 15}, {});
    _scrollController->setSpringDirections(0, 0, SPRING, SPRING);
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->setHasClipRect(true);
    _scrollController->setMaxPerRow(2);
    // This view is built to measure the tile size, cut down to whole units, and then goes to the
    // pool.
    const auto view = make<FriendsListItem>();
    _viewSize = {std::trunc(view->width()), std::trunc(view->height())};
    _friendsListItemsPool->releaseScrollItem(view);

    translate("tfTitle.tfTitle", "txtTitle");
    translate("tfSelectAll.tfSelectAll", "txtSelectAll");
    translate(_searchPath, "txtSearch");
    part("tfSelectAll").setVisible(_isAllowedMultiselect);
    _chkSelectAll->setVisible(_isAllowedMultiselect);
    wireButton("ButtonClose");
    wireButton("ButtonSend", "btnSelect", {this, &FriendsListDialog::onSendClick});
    ui::whenClicked(this, _chkSelectAll, [this] { selectAll(_chkSelectAll->checked()); });
    _textInputWrapper =
        make<ui::TextInputWrapper>(&part<display::TextField>(_searchPath), text("txtSearch"),
                                   Delegate<void()>(this, &FriendsListDialog::onSearchChanged), 999, true);
    _textInputWrapper->activate();

    // The opener's choice wins; without one, everyone in the cache is ticked if several may be
    // picked.
    if (!_dialogParams->select.empty()) {
        _selected.insert(_dialogParams->select.begin(), _dialogParams->select.end());
    } else if (_isAllowedMultiselect) {
        _selected.insert(_cacheList.begin(), _cacheList.end());
    }
    search();
    // Has to follow search(), which creates the tiles. With single choice, the first listed friend
    // is picked.
    if (_selected.empty() && !_tiles.empty()) {
        _selected.insert(_tiles.front()->user());
        showSelection();
    }
    player::CategoryInterface::buttonClickDialog("open");
}

void FriendsListDialog::dispose() {
    if (_textInputWrapper) {
        _textInputWrapper->dispose();
    }
    // Taking the parameters out makes a second dispose() skip the callback and keeps
    // onTemplateChanged() from listing again. They are also null if initialize() never ran.
    if (const Ref<player::FriendsListParams> opener = std::exchange(_dialogParams, nullptr)) {
        if (auto* const gifts = context::AppContext::find<player::GiftHelper>()) {
            gifts->currentDialogDisposed(this);
        }
        std::exchange(opener->callback, {})();
    }
    _tiles.clear();
    NoticeDialog::dispose();
    _friendsListItemsPool->dispose();
}

void FriendsListDialog::onTemplateChanged() {
    if (_dialogParams) {
        // The tiles are rebuilt because their height depends on the template.
        search();
    }
}

bool FriendsListDialog::isUserInSelected(const SocialUser& user) const {
    return std::ranges::count(_dialogParams->select, user.userId, &SocialUser::userId) > 0;
}

void FriendsListDialog::onSearchChanged() {
    auto& field = part<display::TextField>(_searchPath);
    if (field.text().empty()) {
        field.setText(text("txtSearch"));
    }
    // The prompt text in the field counts as no search.
    _searchText = field.text() == text("txtSearch") ? "" : utf8::lowerCase(field.text());
    search();
}

// An empty search text is found in each name. Otherwise any part of the full name will do: "na le"
// finds Anna Lee.
bool FriendsListDialog::isSearchedFor(const SocialUser& user) const {
    return utf8::lowerCase(user.firstName + " " + user.lastName).find(_searchText) != std::string::npos;
}

void FriendsListDialog::search() {
    shell::SocialUsers found;
    std::ranges::copy_if(_cacheList, std::back_inserter(found), [this](const Ref<SocialUser>& user) {
        return isListed(*user) && !_sentUsersIds.contains(user->userId) && isSearchedFor(*user);
    });
    updateTiles(found);
    // The new tiles don't have the earlier ticks, so the selection is applied once they exist.
    showSelection();
    // With a search text, an empty list may just mean no match, so the all-sent text is kept for
    // an empty search.
    const bool hasSentToAll = !_sentUsersIds.empty() && _searchText.empty();
    setTfObjectText(&part<display::TextField>("tfEmpty"), text(hasSentToAll ? "txtAllSent" : "txtEmpty"),
                    found.empty());
}

void FriendsListDialog::updateTiles(const shell::SocialUsers& users) {
    _tiles.clear();
    _scrollController->clearContent();
    for (const Ref<SocialUser>& user : users) {
        const auto tile = make<FriendsListItemAbstract>(
            user, FriendsListItemAbstract::ClickCallback(this, &FriendsListDialog::onTileClicked),
            _friendsListItemsPool);
        tile->setTileSize(_viewSize.x + columnGap(), _viewSize.y + (isPortraitTemplate() ? 13 : 12));
        _scrollController->addItem(_tiles.emplace_back(tile));
    }
    _scrollController->repositionItems();
}

/// Also those of the other tab.
void FriendsListDialog::selectAll(bool selected) {
    // Goes through the cache and not the tiles; a current search still limits it.
    for (const Ref<SocialUser>& user : _cacheList) {
        if (isSearchedFor(*user)) {
            setSelected(user, selected);
        }
    }
    showSelection();
}

void FriendsListDialog::onTileClicked(FriendsListItemAbstract& tile) {
    if (!_isAllowedMultiselect) {
        // With single choice, the earlier friend is dropped first, so at most one stays in the
        // set.
        _selected.clear();
    }
    setSelected(tile.user(), tile.getSelected());
    showSelection();
}

void FriendsListDialog::setSelected(const Ref<SocialUser>& user, bool selected) {
    if (selected) {
        _selected.insert(user);
    } else {
        _selected.erase(user);
    }
}

void FriendsListDialog::showSelection() {
    for (const Ref<FriendsListItemAbstract>& tile : _tiles) {
        tile->setSelected(_selected.contains(tile->user()));
    }
    _chkSelectAll->setChecked(_isAllowedMultiselect &&
                              std::ranges::all_of(_tiles, &FriendsListItemAbstract::getSelected));
}

void FriendsListDialog::onSendClick() {
    player::CategoryInterface::buttonClickDialog("btnSelect");
    shell::SocialUsers selected;
    // Only the listed tiles count. A friend who is ticked but hidden by the search isn't passed
    // on, though they stay in _selected.
    for (const Ref<FriendsListItemAbstract>& tile : _tiles) {
        if (tile->getSelected()) {
            selected.push_back(tile->user());
        }
    }
    player::GiftHelper::getInstance().clickedToSendRequestsFromDialog(std::move(selected), _dialogParams, refTo(this));
}

}  // namespace game::dialogs
