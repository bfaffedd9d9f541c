#pragma once

#include <string>
#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "dialogs/bases/DialogWindowWithTopList.h"
#include "player/commands/LevelCommands.h"
#include "player/dialogs/levelDialogs.h"
#include "widgets/social/UIButtonSocialNetShare.h"

namespace game::dialogs {

/// Reports a won level with "level.end" and stays hidden until the reply, which it leaves in the repository's level
/// result for the map. Then it shows the stars one by one, the score and the friends' top. Every button leaves the
/// level, by way of the BestResultDialog when the player has just overtaken a friend.
class LevelWinDialog : public DialogWindowWithTopList {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit LevelWinDialog(LevelKind kind) : _kind(kind) {}
    void construct() override;
    void close() override;
    bool onEscapeButtonClicked() override;

protected:
    virtual ui::TemplateVariants getTemplates() const;
    void initialize() override;
    virtual void animateStar(int place);

private:
    const player::LevelWinWindowParams& win() const { return params(player::GAME_WIN_DIALOGS.normal); }
    void sendLevelComplete(const player::ILevelState& state);
    void onLevelEndedWin(const Value& reply);
    void storeLevelResult(const Value& response) const;
    void showResult();
    void animateStarsIdle();
    Ref<player::BestResultWindowParams> findOvertakenFriend() const;

    void onPlayClick(display::Event& /*event*/) { leave("btnOk"); }
    void onCloseClick(display::Event& /*event*/) { leave("btnClose"); }
    void onShareClick(display::Event& /*event*/) { leave("btnShare"); }
    void leave(std::string_view button);

    LevelKind _kind;
    int _level = 0;
    // The player's record of the level before this win.
    int _previousStarLevel = 0;
    int _lastBestScore = 0;
    std::string _comixEndData;
    Ref<player::MethodLevelEnd> _levelEnd;
    bool _isDialogReady = false;
    std::vector<Ref<animation::SkeletalAnimationClip>> _stars;

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonPlay = nullptr;
    widgets::UIButtonSocialNetShare* _buttonShare = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfScoreTitle = nullptr;
    display::TextField* _tfScore = nullptr;
};

}  // namespace game::dialogs
