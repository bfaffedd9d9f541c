#pragma once

#include <string>
#include <vector>

#include "match3/levels/FieldBuilderDO.h"
#include "platform/context/Component.h"
#include "platform/context/Injector.h"

namespace game::match3 {

class GameField;

/// Makes all that a level consists of and deals its board. The same seed always deals the same board.
class FieldBuilder : public Object {
public:
    /// Goes before what the levels say while it isn't empty: "dynamic" or "old".
    static inline std::string FORCE_MECHANICS_MODE;

    /// In the context of the level, which owns what is made. A board may be built while another one is. Throws
    /// std::invalid_argument for a level whose goals can't be judged.
    Ref<GameField> create(const Ref<FieldBuilderDO>& builderDO, context::Injector& injector);

private:
    static void tryUseWillChurnBonus(FieldBuilderDO& builderDO);
    static void generateField(const FieldBuilderDO& builderDO, GameField& board, context::Injector& injector);
};

/// The classes that every level is made of, in the order in which they are wired. Which of them a level uses shows in
/// its file.
std::vector<context::Component> logicComponents();

}  // namespace game::match3
