#pragma once

#include "dialogs/bases/DialogWindowWithTopList.h"
#include "match3/levels/DataSources.h"
#include "widgets/boosters/StartBooosterUI.h"
#include "widgets/boosters/StartBoosterTile.h"
#include "widgets/boosters/VideoBoosterButton.h"

namespace game::dialogs {

/// The base of the start and the retry dialog, from which a level is entered: three start boosters to choose from, the
/// description of a chosen one, and a button that plays after a video, with a booster as its reward.
class BoosterChoiceDialog : public DialogWindowWithTopList {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void close() override;
    bool onEscapeButtonClicked() override;

    /// For the tutorial to point at; null where no tile has this booster.
    widgets::StartBoosterTile* getBoosterTile(std::string_view booster) const;

protected:
    /// Fills the tiles and the video button, and from then on follows the changes of the user.
    void setStartBoosters(const match3::StartBoosterDataSource& startBoosters, int level);

    /// The description already has the tile's icon and text. The subclass decides whether it is seen.
    virtual void onBoosterSwitched(const widgets::StartBoosterTile& tile) = 0;
    virtual void updateButtonsVisibility() = 0;
    /// Also called after the video.
    virtual void onPlay() = 0;
    virtual void onCloseClick() = 0;
    void playHandler(display::Event& event);
    void userUpdateHandler(events::Event& /*event*/) { updateButtonsVisibility(); }

    Ref<widgets::StartBooosterUI> _boosters;
    /// Released when the dialog closes.
    std::vector<Hold> _listening;

    display::TextField* _tfTitle = nullptr;
    DisplayObjectContainer* _containerGoalsItems = nullptr;
    DisplayObject* _boosterDescription = nullptr;
    widgets::VideoBoosterButton* _buttonVideoBooster = nullptr;

private:
    void updateVisible(widgets::StartBoosterTile& tile);
    void closeHandler(display::Event& /*event*/) { onEscapeButtonClicked(); }

    ui::UIButton* _buttonClose = nullptr;
    display::TextField* _tfSelectBooster = nullptr;
    display::TextField* _tfBoosterDescr = nullptr;
    DisplayObjectContainer* _containerBoosterIcon = nullptr;
    widgets::StartBoosterTile* _btnBooster1 = nullptr;
    widgets::StartBoosterTile* _btnBooster2 = nullptr;
    widgets::StartBoosterTile* _btnBooster3 = nullptr;
};

}  // namespace game::dialogs
