#pragma once

namespace game::match3 {

class FieldTable;
struct FieldBuilderDO;

/// Says which of the mechanics that a level uses are still to be built: their pieces stand on the board, but their
/// controllers do nothing. Once, when the board is dealt, so that no move pays for it.
void noteMissingMechanics(const FieldBuilderDO& level, const FieldTable& table);

}  // namespace game::match3
