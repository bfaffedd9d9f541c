/*
 * Tells a level's injector which classes to use for matching, stone generation and path finding,
 * and maps this configuration object next to them. The classes are mapped as singletons, so users
 * of the same injector share one instance of each.
 */
#include "match3/levels/M3GameConfigurationBase.h"

#include "match3/commands/LevelHost.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/matching/CombinationHintFinder.h"
#include "match3/states/BonusStateView.h"
#include "match3/timeline/StepStonePathFinder.h"

namespace game::match3 {

// The object must already be owned by a shared pointer, because shared_from_this fails without
// one.
void M3GameConfigurationBase::configureMatch3LogicClasses(context::Injector& gameInjector) {
    // CloneGameBuilder asks for it, so that a clone of the level has the same classes.
    gameInjector.map<M3GameConfigurationBase>().toValue(
        std::static_pointer_cast<M3GameConfigurationBase>(shared_from_this()));
    gameInjector.map<CombinationFinder>().toSingleton();
    gameInjector.map<CombinationHintFinder>().toSingleton();
    gameInjector.map<BonusCollector>().toSingleton();
    gameInjector.map<StoneGenerator>().toSingleton();
    // Code asks for the abstract type here, so another path finder can be chosen in this one
    // place.
    gameInjector.map<AbstractStonePathfinder>().toSingleton<StepStonePathFinder>();
    gameInjector.map<BonusStateView>().toSingleton();
    gameInjector.map<LevelHost>().toSingleton();
}

}  // namespace game::match3
