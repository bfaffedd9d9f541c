#pragma once

#include <string>
#include <vector>

#include "match3/levels/FieldBuilderDO.h"
#include "platform/context/Component.h"
#include "platform/context/Injector.h"

namespace game::match3 {

class GameField;

/// Creates all members of a level and deals its board. The same seed always deals the same board.
class FieldBuilder : public Object {
public:
    /// Builds the board in the level's context, which owns everything created. A board may be built during the build of
    /// another. Throws std::invalid_argument for a level whose goals can't be judged.
    Ref<GameField> create(const Ref<FieldBuilderDO>& builderDO, context::Injector& injector);

private:
    static void tryUseWillChurnBonus(FieldBuilderDO& builderDO);
    static void generateField(const FieldBuilderDO& builderDO, int32_t seed, GameField& board,
                              context::Injector& injector);
};

/// The classes that every level is made of, in the order in which they are wired. Which of them a level uses shows in
/// its file.
std::vector<context::Component> logicComponents();

}  // namespace game::match3
