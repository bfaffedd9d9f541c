#pragma once

#include "board_view/gfx/BaseStoneGfx.h"

namespace game::match3 {
class StoneType;
}

/// Which view a kind of stone has, and where it is drawn.
namespace game::board_view::StoneViewFactory {

/// Creates the view for the type that the stone counts as. It shows nothing yet.
Ref<BaseStoneGfx> getView(const match3::StoneType* stoneType);
/// Whether the view can show stones of this kind, too.
bool isCompatible(const BaseStoneGfx& view, const match3::StoneType* stoneType);
/// Copies the stone's current state to the view; the view's beginCreate() then shows it.
void update(BaseStoneGfx& view, const match3::GameStone& stone);
/// The layer for views that have no layer of their own.
StoneSubLayer getDeafaultLayer(const match3::GameStone& stone);

}  // namespace game::board_view::StoneViewFactory
