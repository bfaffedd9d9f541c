#include "dialogs/map/MailBoxNoStarsDialog.h"

#include "dialogs/map/earnStars.h"
#include "match3/levels/LocationManager.h"
#include "services/text/T.h"

namespace game::dialogs {

const ClassInfo& MailBoxNoStarsDialog::info() {
    static const ClassInfo info = ClassInfo::of<MailBoxNoStarsDialog, NoticeDialog>("dialogs.MailBoxNoStarsDialog")
                                      .bind(&MailBoxNoStarsDialog::_stars, "PopupCanvas.StarsBlock");
    return info;
}

void MailBoxNoStarsDialog::initialize() {
    using services::T;
    const player::NoStarsWindowParams& stars = params(player::MAILBOX_NO_STARS_DIALOG);
    const auto location = match3::LocationManager::getInstance().getLocationById(stars.bonusLocation);
    _stars->setStars(stars);
    translate("tfTitle.tfTitle", "txtTitle");
    part<display::TextField>("tfDescr.tfDescr")
        .setText(T::domainText("noStarsDialog", "description",
                               T::Params{std::to_string(stars.starsRemain()), levelRangeOf(*location)}));
    wireButton("ButtonClose");
    wireButton("ButtonEpisode", "toepisode", Delegate<void()>::closure(this, [location] { goToEarnStars(location); }));
}

void MailBoxNoStarsDialog::completeTweenOpen() {
    NoticeDialog::completeTweenOpen();
    _stars->animate();
}

}  // namespace game::dialogs
