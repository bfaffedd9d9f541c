#pragma once

#include "dialogs/level/BoosterChoiceDialog.h"

namespace game::dialogs {

/// Stands between the map and a level: its stars, its goals, the start boosters, the friends' top and the play button.
class LevelStartDialog : public BoosterChoiceDialog {
public:
    /// Dispatched on the shared dispatcher, with the name of the booster that the player has just switched on.
    static constexpr const char* START_BOOSTER_SELECTED = "startBoosterSelected";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit LevelStartDialog(LevelKind kind) : _kind(kind) {}
    void construct() override;
    void close() override;

    /// From now on no video is offered.
    void setTutorialMode();

protected:
    virtual ui::TemplateVariants getTemplates() const;
    void initialize() override;
    /// The stars, the goals and the friends' top.
    virtual void showLevel();
    void onBoosterSwitched(const widgets::StartBoosterTile& tile) override;
    void updateButtonsVisibility() override;
    void onPlay() override;
    void onCloseClick() override { animateCloseFriendsPanel(); }

private:
    void setTranslations();
    void updateTxtGoal(bool isBoosterSelected);
    void showStars();
    void addTutorialArrow();

    LevelKind _kind;
    int _level = 0;
    bool _tutorialMode = false;
    Hold _showingArrow;

    display::TextField* _tfGoals = nullptr;
    ui::UIButton* _buttonPlay = nullptr;  // beside the video button
    ui::UIButton* _buttonPlayCenter = nullptr;
};

}  // namespace game::dialogs
