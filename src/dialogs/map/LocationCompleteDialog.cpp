/*
 * Fills the dialog for a finished location with its name and picture, and runs the offer to post
 * it. The close and OK buttons and Escape go straight to onCloseClick, while the share button
 * starts a post whose end leads there too, published or not. The location and the callback that
 * runs after closing both come from the dialog's params.
 */
#include "dialogs/map/LocationCompleteDialog.h"

#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/locations/LocationFactory.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

using player::LocationFactory;
using player::M3Analytics;
using services::T;

const ClassInfo& LocationCompleteDialog::info() {
    static const ClassInfo info = ClassInfo::of<LocationCompleteDialog, NoticeDialog>("dialogs.LocationCompleteDialog")
                                      .bind(&LocationCompleteDialog::_buttonShare, "PopupCanvas.ButtonShare");
    return info;
}

// A bonus location is titled by its parent's number less one, so a parent location of 4 gives 3.
// Any other location shows the title from LocationFactory. The picture is limited to 560 by 315.
void LocationCompleteDialog::initialize() {
    translate("tfTitle.tfTitle", "txtLabel");
    translate("tfCompleted.tfCompleted", "txtCompleted");
    // The numbers of bonus locations begin with 1 at the second location, because the first has none.
    part<display::TextField>("tfLocationName.tfLocationName")
        .setText(location().isBonus ? T::domainText("common", "candyfactory_title",
                                                    {{std::to_string(location().parentLocation() - 1)}})
                                    : LocationFactory::getLocationTitle(location()));
    wireButton("ButtonClose", {}, {this, &LocationCompleteDialog::onCloseClick});
    wireButton("ButtonOk", "btnOk", {this, &LocationCompleteDialog::onCloseClick});
    wireButton("ButtonShare", {}, {this, &LocationCompleteDialog::onShareClick});
    _buttonShare->setButtonForOffline(&part<ui::UIButton>("ButtonOk"), nullptr);
    part<DisplayObjectContainer>("MainBgPopup.ContainerLocationImage")
        .addChild(make<ui::ImageLoader>(LocationFactory::getLocationCompletePath(location()),
                                        ui::ImageLoaderOptions{.maxWidth = 560, .maxHeight = 315}));
}

void LocationCompleteDialog::onShareClick() {
    // A second tap during a post would report the proposal again and start another post.
    if (_post.isRunning()) {
        return;
    }
    // The proposal is reported at the tap, before the outcome is known; onPostingEnded reports a
    // success separately.
    player::Analytics::trackDesign("Viral:CompleteLocationWallPost:Proposed", 1,
                                   M3Analytics::areaLocation(location().location));
    _post.post(player::Postings::getLocationCompletePosting(location()), "post_location",
               {this, &LocationCompleteDialog::onPostingEnded});
}

void LocationCompleteDialog::onPostingEnded(bool published) {
    // A post that wasn't published goes unreported but closes the dialog all the same.
    if (published) {
        player::Analytics::trackDesign("Viral:CompleteLocationNewCatWallPost:Success", 1,
                                       M3Analytics::areaLocation(location().location));
        player::FirebaseEventSender::postScore(player::M3User::instance().findLastLevel(), "PopupLocationComplete");
    }
    onCloseClick();
}

void LocationCompleteDialog::onCloseClick() {
    // A post can end after Escape has already closed the dialog. onPostingEnded then calls this a
    // second time, and the check keeps the callback from running again.
    if (!closed()) {
        close();
        params(player::LOCATION_COMPLETE_DIALOG).callback();
    }
}

bool LocationCompleteDialog::onEscapeButtonClicked() {
    // Goes the same way as the close button, so that the caller's callback runs here too.
    onCloseClick();
    return true;
}

}  // namespace game::dialogs
