/*
 * Maps four engine interfaces to this game's own classes, each as a singleton, on top of what the
 * base configuration maps.
 */
#include "match3/levels/DovizudivConfiguration.h"

#include "match3/explosions/RizudoScoreController.h"
#include "match3/generation/DovizudivStoneGenerator.h"
#include "match3/matching/DovizudivBonusCollector.h"
#include "match3/matching/DovizudivCombinationFinder.h"

namespace game::match3 {

void DovizudivConfiguration::configureMatch3LogicClasses(context::Injector& gameInjector) {
    // Must come first: the mappings below are meant to take the place of those made here.
    M3GameConfigurationBase::configureMatch3LogicClasses(gameInjector);
    gameInjector.map<CombinationFinder>().toSingleton<DovizudivCombinationFinder>();
    gameInjector.map<BonusCollector>().toSingleton<DovizudivBonusCollector>();
    gameInjector.map<StoneGenerator>().toSingleton<DovizudivStoneGenerator>();
    gameInjector.map<ScoreController>().toSingleton<RizudoScoreController>();
}

}  // namespace game::match3
