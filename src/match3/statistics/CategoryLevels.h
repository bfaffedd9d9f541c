#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class BonusCollector;
class Combination;
class GameStone;

/// The statistics of one attempt at a level, for the reports that are sent when it ends.
///
/// Every board has its own record, which its members get from the injector. Writers therefore never ask whether their
/// board is the live one: what a trial on the clone writes goes into the clone's record, which nobody reads.
class CategoryLevels : public Object {
public:
    /// Numbers of matches that earned a bonus, by the name of the bonus.
    using BonusCounts = std::map<std::string, int, std::less<>>;
    /// The moves that the hints manager knows of; null when it has no list.
    using Moves = const std::vector<Combination*>*;

    // Before a swap of the player's.

    void setAvailableBonusCombinations(Moves combinations, const BonusCollector& bonusCollector);
    /// Remembers the stones of the hinted move for checkGoalMissed().
    void setHintManagerCombination(const Combination& combination);
    /// Appends the number of available moves, or -1 for no list.
    void addAvailableMovesList(Moves combinations);

    // When the matches of a swap are counted.

    void addMoves() { ++moves; }
    void addCombo(BonusCounts& counts, std::string_view bonusName);
    void addSuperCombo() { combineBonusCount += superComboUserMove; }
    /// The swap worked towards a goal.
    void checkGoal();
    /// The swap made neither a bonus nor progress.
    void checkBonusMissed() { countCombMissed += hasBonusCombination; }
    /// Counts a missed goal unless one of the swap's matches is the hinted one, and forgets the hint.
    void checkGoalMissed(const std::vector<Combination*>& combinations);

    void addShuffle() { ++shuffles; }

    // Purchases and advertisements during the level.

    /// isFuuu: the level was a near miss at that moment.
    void addBuyedBooster(const std::string& booster, bool isFuuu);
    void addRealSpent(float value);
    void setVideoAdsGenerated(std::string_view name);
    void setVideoAdsClick() { ++videoAdsClick; }
    void setVideoAdsViewed() { ++videoAdsViewed; }

    // For the reports. Both cut their result off after two decimals.

    float getProgressRound() const;
    /// Mean of the entries of availableMovesList other than -1; 0 when there is none.
    float getAvailableMovesListAvg() const;

    // The level.

    int currentLevel = 0;
    int levelVersion = 0;
    /// Seconds on the system clock at the level's start.
    double startLevelTime = 0;
    /// Progress towards the goals, from 0 to 1; in a boss fight, the damage done to the boss.
    double progress = 0;
    bool isBossAI = false;
    /// How far a boss who plays has come with his own goals.
    double bossAIProgress = 0;
    /// Index of the camera's position among the level's camerasCount positions; -1 on a level without cameras.
    int currentCamera = 0;
    int camerasCount = 0;

    // The player's moves.

    /// Swaps that made a match, and swaps that went back.
    int moveOk = 0;
    int moveFail = 0;
    /// Swaps whose matches were counted.
    int moves = 0;
    /// Swaps made before the first that worked towards a goal; -1 while there was none.
    int movesBeforeGoal = -1;
    /// Swaps that made neither a bonus nor progress although a move would have made a bonus.
    int countCombMissed = 0;
    /// Swaps that made neither a bonus nor progress and were not the hinted move.
    int failGoalMissed = 0;
    /// For each swap and swipe, the number of moves that the player could choose from.
    std::vector<int> availableMovesList;
    /// Shuffles for lack of moves.
    int shuffles = 0;

    // The swap that is being counted.

    /// The matches come from the player's own swap, not from a cascade.
    bool superComboUserMove = false;
    /// One of the available moves would have made a bonus.
    bool hasBonusCombination = false;
    /// The stones of the hinted move, its centre included; nothing when no move was worth a hint.
    std::optional<std::vector<const GameStone*>> hintManagerCombination;

    // Bonuses.

    /// Made by cascades, and by the player's swaps.
    BonusCounts superComboAuto;
    BonusCounts superComboManual;
    /// Bonuses made by the player's swaps.
    int simpleCombBonus = 0;
    /// Pairs of bonuses that the player swapped together.
    int combineBonusCount = 0;
    /// Goal stones hit by square bonuses.
    int squaresCount = 0;
    int createdSwipesCount = 0;
    int activatedSwipesCount = 0;
    /// Stones taken by swipes.
    int swipedSwipesCount = 0;

    // Boosters, money and advertisements.

    bool boosterUsed = false;
    /// A booster was bought during the level.
    bool paymentUsed = false;
    /// Real money, in the stored prices of the items.
    float realSpent = 0;
    /// For each purchase of a booster: whether the level was a near miss then, and the progress at that moment.
    std::map<std::string, std::vector<bool>> fuuuBooster;
    std::map<std::string, std::vector<float>> goalsBooster;
    /// Video offers of the loss dialog: shown, clicked, and watched to the end.
    int videoAdsGenerated = 0;
    int videoAdsClick = 0;
    int videoAdsViewed = 0;
    /// The names of the offers, each followed by ", ".
    std::string videoAdsName;
};

}  // namespace game::match3
