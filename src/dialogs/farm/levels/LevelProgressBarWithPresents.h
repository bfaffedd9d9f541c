#pragma once

#include "farm/model/config/FarmLevelDO.h"
#include "ui/elements/UIElement.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::dialogs {

/// The bar of the experience towards the next farm level, with a marker for each present on the way. Its template is
/// the component `levelProgress`. After each build it shows the player's own progress.
class LevelProgressBarWithPresents : public ui::UIElement, public widgets::IRewardPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DisplayObject* getTargetIcon() const override { return _iconExp; }

    void setCurrentLevel();
    /// The level is the one that the experience leads to.
    void setLevel(int xp, const farm::FarmLevelDO& level);
    /// Moves the bar from the reward's `xpFrom` to its `xpTo`, and then dispatches Event::COMPLETE.
    void setReward(const Ref<farm::FarmLevelRewardData>& reward);

private:
    void onTemplateChanged() override;
    void setProgress(double xp, const farm::FarmLevelDO& nextLevel);
    void updateGifts(int curExp, const farm::FarmLevelDO& nextLvl) const;
    void toggleReward(int marker, bool isShown, bool isReached) const;
    /// Always 0, so that each reward's tween starts there.
    double tweenProgress() const { return 0; }
    void setTweenProgress(double share);

    display::TextField* _tfLevel = nullptr;
    display::TextField* _tfProgress = nullptr;
    DisplayObject* _progressBar = nullptr;
    DisplayObject* _iconExp = nullptr;
    float _progressWidth = 0;
    Ref<farm::FarmLevelRewardData> _reward;
};

}  // namespace game::dialogs
