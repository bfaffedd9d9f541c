/*
 * Asks the board views to refresh the number of moves. The action carries no number, so the
 * counter must have been changed before this runs; the command itself doesn't touch it.
 */
#pragma once

#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

/// Handles a change in the number of moves left.
class UpdateMovesCountCommand : public Object {
public:
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<UpdateMovesCountCommand, Object>("match3.commands.UpdateMovesCountCommand")
                .inject(&UpdateMovesCountCommand::_views);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void execute() { _views->show(UpdateMovesCountAction{}); }

private:
    BoardViews* _views = nullptr;
};

}  // namespace game::match3
