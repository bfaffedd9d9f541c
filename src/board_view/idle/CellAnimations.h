#pragma once

#include "board_view/idle/IdlePass.h"
#include "match3/board/Position.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}  // namespace game::match3

namespace game::board_view {

class CellsLayer;

/// The glints of cells: the coloured ones take turns for as long as there are any, and one glint runs over all mirrors
/// when the level begins.
class CellAnimations : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialize();
    void preDestroy();
    void showColor();
    void showMirrors();
    void playMirror(match3::Position cell);

    match3::FieldTable* _table = nullptr;
    CellsLayer* _cells = nullptr;
    IdlePass _colorPass;
};

}  // namespace game::board_view
