#pragma once

#include "lessons/farm/TutorialMetaSteps.h"

namespace game::lessons {

/// "metaDecorStyle": the player picks the first style of a decoration, and confirms it. Ever after, the record's arrows
/// help a player who hesitates in the style chooser.
class MetaTutorialDecorStyleSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;

    void subscribe() override;
    void onStateRequest() override;
    void resize() override;
    void clean() override;
    void dispose() override;

private:
    void metagameStateHandler() override;
    void waitUntilPanelIsShown();
    void stylesPanelShownHandler();
    /// The chooser holds dialogs back and plays a scene until it closes, so the gate can't wait for either.
    void startWhenAllDialogsClosed() override { startWhenScreenIsFree(); }
    void prepareAndStart() override;

    void enableAfterTutorialListener();
    void showIdleArrows(bool isConfirm);
    void hideIdleArrows();

    flow::Subscriptions _chooser{*this};
    flow::Subscriptions _afterTutorial{*this};
    Ref<flow::TutorialActionUtil> _idleArrowsUtil;
};

}  // namespace game::lessons
