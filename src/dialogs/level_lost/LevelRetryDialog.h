#pragma once

#include <string>

#include "dialogs/level/BoosterChoiceDialog.h"
#include "player/dialogs/levelDialogs.h"
#include "widgets/lives/LifeEffect.h"
#include "widgets/lives/LivesVideoOffer.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::dialogs {

/// Follows a lost level: replay it, with start boosters, or leave it. Beside the replay button stands at most one
/// other: a video for a booster, a video for lives, asking friends for lives, or logging in to be able to.
class LevelRetryDialog : public BoosterChoiceDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit LevelRetryDialog(LevelKind kind) : _kind(kind) {}
    void construct() override;
    void dispose() override;
    void updateVisibility(bool visible) override;

protected:
    virtual ui::TemplateVariants getTemplates() const;
    /// Where the reward layer shows the lives panel.
    virtual std::string getRewardsLayerPlace() const { return "RetryDialog"; }
    virtual void checkReplay();
    void initialize() override;
    void onBoosterSwitched(const widgets::StartBoosterTile& tile) override { showDescription(tile.selected()); }
    void updateButtonsVisibility() override;
    void onPlay() override;
    void onCloseClick() override;

private:
    const player::LevelLoseWindowParams& loss() const { return params(player::RETRY_DIALOGS.normal); }
    void setTexts();
    void showDescription(bool ofBooster);
    void showLivesPanel(bool isShown);
    void trackClick(const std::string& button) const;

    void makeLevelEnd(Delegate<void()> then);
    void replay();
    void leaveLevel();

    void onAskClick(display::Event& event);
    void onVideoClick(display::Event& event);
    void onSuccessVideo();

    LevelKind _kind;
    int _level = 0;
    bool _isFuuu = false;
    bool _sendEndLevel = false;
    Hold _waitingForLevelEnd;
    Hold _livesPanel;
    Ref<widgets::LivesVideoOffer> _livesVideo = make<widgets::LivesVideoOffer>();
    Ref<widgets::LifeEffect> _lifeEffect = make<widgets::LifeEffect>();

    display::TextField* _tfDescr = nullptr;
    display::TextField* _tfDescrGoals = nullptr;
    ui::UIButton* _buttonRetry = nullptr;  // beside another button
    ui::UIButton* _buttonRetryCenter = nullptr;
    ui::UISecurityButton* _buttonAsk = nullptr;
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
    ui::UIButton* _buttonVideo = nullptr;
    ui::UIButton* _buttonVideoUnlim = nullptr;
    DisplayObject* _heartVideoLives = nullptr;
    DisplayObject* _heartVideoUnlimitedLives = nullptr;
};

}  // namespace game::dialogs
