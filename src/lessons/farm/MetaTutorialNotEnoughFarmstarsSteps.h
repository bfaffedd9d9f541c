#pragma once

#include "lessons/farm/TutorialMetaSteps.h"

namespace game::lessons {

/// "metaNotEnoughFarmstars": explains the dialog about missing stars, the first time that it opens on the farm. The
/// record's first action only reports the start; the second is shown.
class MetaTutorialNotEnoughFarmstarsSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;

private:
    void metagameStateHandler() override;
    /// Waits until that dialog is on top, and none is queued.
    void startWhenAllDialogsClosed() override;
    std::string_view hostDialog() const override;
    void prepareAndStart() override;

    flow::Subscriptions _lastDialog{*this};
};

}  // namespace game::lessons
