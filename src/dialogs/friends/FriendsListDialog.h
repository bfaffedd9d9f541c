#pragma once

#include <set>

#include "dialogs/bases/NoticeDialog.h"
#include "dialogs/friends/FriendsListItem.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/social/gifts/IFriendsListDialog.h"
#include "ui/input/TextInputWrapper.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The base of the dialogs in which the player picks friends from a grid with a search. GiftHelper sends them what the
/// parameters name, and reports back through IFriendsListDialog. The parameters' callback runs when the dialog has
/// gone.
class FriendsListDialog : public NoticeDialog, public player::IFriendsListDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void dispose() override;

    void close() override { NoticeDialog::close(); }
    void onListSelectedEmpty() override { search(); }
    void addSentUsersIds(const std::vector<std::string>& ids) override { _sentUsersIds.insert(ids.begin(), ids.end()); }
    int getCacheListLength() const override { return static_cast<int>(_cacheList.size()); }
    void spliceUser(const Ref<shell::SocialUser>& user) override {
        std::erase(_cacheList, user);
        _sentUsersIds.insert(user->userId);
    }

protected:
    /// The path of the search field is below "PopupCanvas".
    FriendsListDialog(std::string_view templateName, std::string searchPath);

    void initialize() override;
    /// Whether the friend is listed when nothing is searched for.
    virtual bool isListed(const shell::SocialUser& user) const = 0;
    /// The room between the columns.
    virtual float columnGap() const = 0;
    /// Lists the friends anew.
    void search();
    bool isUserInSelected(const shell::SocialUser& user) const;

    Ref<player::FriendsListParams> _dialogParams;

private:
    void onTemplateChanged() override;
    bool isSearchedFor(const shell::SocialUser& user) const;
    void updateTiles(const shell::SocialUsers& users);
    void selectAll(bool selected);
    void setSelected(const Ref<shell::SocialUser>& user, bool selected);
    void showSelection();
    void onSearchChanged();
    void onTileClicked(FriendsListItemAbstract& tile);
    void onSendClick();

    std::string _searchPath;
    std::string _searchText;  // in lower case
    shell::SocialUsers _cacheList;
    std::set<Ref<shell::SocialUser>> _selected;  // also those that aren't listed now
    std::set<std::string> _sentUsersIds;
    bool _isAllowedMultiselect = false;
    std::vector<Ref<FriendsListItemAbstract>> _tiles;
    Ref<ui::ScrollElementsPool> _friendsListItemsPool = make<ui::ScrollElementsPool>();
    Point _viewSize;
    Ref<ui::TextInputWrapper> _textInputWrapper;

    ui::UIGridScrollController* _scrollController = nullptr;
    ui::UICheckBox* _chkSelectAll = nullptr;
};

}  // namespace game::dialogs
