/*
 * Shows ranked players in rows that are reused while the list scrolls. A LeaderboardItemContainer
 * holds the player's data and borrows a LeaderboardItem for the time it is in view. A new row is
 * made with its player and filled by updateUser(), while a pooled one first goes through reInit(),
 * which may change its template. The photo's loader is the one child that the row adds by hand, so
 * the row also removes it by hand.
 */
#include "widgets/leaderboard/LeaderboardItem.h"

#include "player/M3Repository.h"
#include "widgets/social/AvatarLoader.h"

namespace game::widgets {

const ClassInfo& LeaderboardItem::info() {
    // Parts that a template may lack. Their fields can stay null, so they are shown and hidden
    // through setVisibleIfPresent().
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<LeaderboardItem, UIOrientation>("widgets.LeaderboardItem")
                                      .bind(&LeaderboardItem::_containerAvatar, "Avatar.ContainerAvatar")
                                      .bind(&LeaderboardItem::_avatar, "Avatar")
                                      .bind(&LeaderboardItem::_avatarPlayer, "Avatar_player")
                                      .bind(&LeaderboardItem::_containerAvatarPlayer, "Avatar_player.ContainerAvatar")
                                      .bind(&LeaderboardItem::_tfNamePlayer, "tfName_player")
                                      .bind(&LeaderboardItem::_tfPlace, "tfPlace")
                                      .bind(&LeaderboardItem::_place1, "Place_1")
                                      .bind(&LeaderboardItem::_place2, "Place_2")
                                      .bind(&LeaderboardItem::_place3, "Place_3")
                                      .bind(&LeaderboardItem::_defaultPlaceBg, "DefaultPlaceBg", OPTIONAL)
                                      .bind(&LeaderboardItem::_star, "StarSmallIcon")
                                      .bind(&LeaderboardItem::_tfName, "tfName")
                                      .bind(&LeaderboardItem::_tfStarsCount, "tfStarsCount")
                                      .bind(&LeaderboardItem::_tfPointsCount, "tfPointsCount")
                                      .bind(&LeaderboardItem::_playerSelection, "PlayerSelection", OPTIONAL)
                                      .bind(&LeaderboardItem::_top10Selection, "Top10Selection", OPTIONAL);
    return info;
}

void LeaderboardItem::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = getTempleteName()});
}

std::string LeaderboardItem::getTempleteName() const {
    return _user.position == 1 ? "leaderBoardItemFirst" : "leaderBoardItem";
}

void LeaderboardItem::reInit(player::LeaderboardUser user) {
    _user = std::move(user);
    // The loader sits in a container of the present layout, so it goes before the template is set
    // anew.
    removeAvatar();
    // Needs the new _user, because the position decides the template: a row that showed place 1
    // and now gets place 7 changes from "leaderBoardItemFirst" to "leaderBoardItem".
    setTemplates({.socialLandscape = getTempleteName()});
}

void LeaderboardItem::updateUser() {
    constexpr float AVATAR_SIZE = 100;
    _tfStarsCount->setText(std::to_string(_user.totalStars));
    _tfPointsCount->setText(std::to_string(_user.avgScore));

    // Places 1 to 3 each have a picture of their own. From 4 on, the number and the plain
    // background stand in for it.
    const int place = _user.position;
    _place1->setVisible(place == 1);
    _place2->setVisible(place == 2);
    _place3->setVisible(place == 3);
    setTfObjectText(_tfPlace, std::to_string(place), place > 3);
    setVisibleIfPresent(_defaultPlaceBg, place > 3);

    const bool isOwnRow = _user.socialId == player::M3Repository::getInstance().socialIdOnServer();
    setVisibleIfPresent(_playerSelection, isOwnRow);
    // The player's own frame wins over the top ten's: at place 5 the player gets only
    // PlayerSelection, and anyone else at that place gets Top10Selection.
    setVisibleIfPresent(_top10Selection, !isOwnRow && place <= 10);
    setTfObjectText(_tfName, _user.name, !isOwnRow);
    setTfObjectText(_tfNamePlayer, _user.name, isOwnRow);
    _avatar->setVisible(!isOwnRow);
    _avatarPlayer->setVisible(isOwnRow);

    // A second call for the same row would otherwise lay a new photo over the old one.
    removeAvatar();
    _avatarLoader = make<AvatarLoader>(_user.photo, AVATAR_SIZE, AVATAR_SIZE);
    (isOwnRow ? _containerAvatarPlayer : _containerAvatar)->addChild(_avatarLoader);
}

void LeaderboardItem::removeAvatar() {
    if (_avatarLoader) {
        std::exchange(_avatarLoader, nullptr)->removeFromParent(true);
    }
}

void LeaderboardItemContainer::reinitView() {
    // The order matters: updateUser() reads the user that reInit() stores, and fills the layout
    // that it chooses.
    row().reInit(_user);
    row().updateUser();
}

void LeaderboardItemContainer::dispose() {
    // The row is handed back before the base class takes this item down.
    hide();
    InteractiveScrollableItem::dispose();
}

}  // namespace game::widgets
