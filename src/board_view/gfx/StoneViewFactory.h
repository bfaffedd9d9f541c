#pragma once

#include "board_view/gfx/BaseStoneGfx.h"

namespace game::match3 {
class StoneType;
}

/// Which view a kind of stone has, and where it is drawn.
namespace game::board_view::StoneViewFactory {

/// For what the stone counts as. It shows nothing yet.
Ref<BaseStoneGfx> getView(const match3::StoneType* stoneType);
/// Whether the view can show stones of this kind, too.
bool isCompatible(const BaseStoneGfx& view, const match3::StoneType* stoneType);
/// Tells the view what the stone is now; its beginCreate() shows that.
void update(BaseStoneGfx& view, const match3::GameStone& stone);
/// For the views that go where they are told.
StoneSubLayer getDeafaultLayer(const match3::GameStone& stone);

}  // namespace game::board_view::StoneViewFactory
