/*
 * Builds the closing row from its template and, once the text field is bound, gives it the text
 * for the world's list or for the friends' list.
 */
#include "widgets/leaderboard/LeaderboardInfoItem.h"

#include "services/text/T.h"

namespace game::widgets {

const ClassInfo& LeaderboardInfoItem::info() {
    static const ClassInfo info = ClassInfo::of<LeaderboardInfoItem, UIScrollableItem>("widgets.LeaderboardInfoItem")
                                      .bind(&LeaderboardInfoItem::_tfText, "tfText");
    return info;
}

void LeaderboardInfoItem::construct() {
    UIScrollableItem::construct();
    build("leaderBoardInfo");
}

void LeaderboardInfoItem::onUIInitialized() {
    _tfText->setText(services::T::domainText("leaderboardDialog", _isWorld ? "txtInfoWorld" : "txtInfoFriends"));
}

}  // namespace game::widgets
