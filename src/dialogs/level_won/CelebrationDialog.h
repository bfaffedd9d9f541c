#pragma once

#include "ui/dialogs/DialogWindowClickAreaClose.h"

namespace game::dialogs {

/// The animation between a great win and the win dialog. It ends by itself or at a touch, and then calls the level
/// back.
class CelebrationDialog : public ui::DialogWindowClickAreaClose {
public:
    struct Look {
        const char* templateName;
        const char* textId;
        const char* jingle;
        double seconds;
    };
    static constexpr Look BOSS_BEATEN{
        .templateName = "PopupAnimationLevelWinBoss", .textId = "txtBossBeaten", .jingle = "win_boss", .seconds = 2.5};
    static constexpr Look TRIPLE_STAR{
        .templateName = "PopupAnimationTripleStar", .textId = "txtTripleStar", .jingle = "win", .seconds = 5};

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit CelebrationDialog(const Look& look) : _look(look) {}
    void construct() override;
    void close() override;

private:
    void initialize() override;

    Look _look;
    Delegate<void(const Ref<Object>& param)> _callback;
    Ref<Object> _callbackParam;
    display::TextField* _tfTitle = nullptr;
};

}  // namespace game::dialogs
