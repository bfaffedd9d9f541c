// The reward engine. It answers what an action of a RewardData costs and grants, checks the costs against the player,
// computes the drop and applies it to the offline store.
//
// A drop computed here anticipates the server's. Both draw their dice from generators with the same seed, so the order
// of the draws is part of the protocol: one per roll with dice, in order, and then those of nested definitions.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "player/rewards/RewardData.h"
#include "player/rewards/RewardItemCheckersFactory.h"
#include "player/rewards/RewardRequirementCheckParams.h"

namespace game::player {

/// Values for the compare keys of rolls. A key that is missing here is read as the player's amount of that item.
using CompareDictionary = std::map<std::string, int, std::less<>>;

/// Item names with their (negative) costs, in the order of the definition.
using RewardRequirements = OrderedMap<std::string, int>;

/// A missing action costs nothing and grants nothing. A cost or compare key whose amount no checker can read throws
/// std::invalid_argument.
class RewardManager : public Object {
public:
    static RewardManager& getInstance();

    RewardItemCheckersFactory& rewardItemCheckersFactory() { return *_rewardItemCheckersFactory; }
    const RewardItemChecker& getRewardItemChecker(std::string_view rewardItemName);
    RewardItemType getRewardItemType(std::string_view rewardItemName) const;
    const RewardData* getItemRewardData(std::string_view rewardItemName) const;

    // Questions about a definition alone.

    /// All costs, summed per item name.
    static RewardRequirements getRequirements(const RewardData& reward, std::string_view action, float multiplier = 1);
    /// The first cost with this name, as a positive amount.
    static int getRequirementQuantity(const RewardData& reward, std::string_view action, std::string_view itemName,
                                      float multiplier = 1);
    /// The first gain with this name.
    static int getQuantity(const RewardData& reward, std::string_view action, std::string_view itemName,
                           float multiplier = 1);
    /// The raw quantity of the first item with this name that is no cost.
    static int getRewardQuantity(const RewardData& reward, std::string_view action, std::string_view itemName);
    static bool existReward(const RewardData& reward, std::string_view action, std::string_view itemName);
    static bool existRequirement(const RewardData& reward, std::string_view action, std::string_view itemName);
    /// What to show of the action before it is drawn: its amounts without dice, with bundles left closed. All that
    /// depends on dice, or on a compare key that the dictionary lacks, is one RewardNames::SURPRISE for each roll.
    static RewardResults getPromise(const RewardData& reward, std::string_view action, float multiplier = 1,
                                    const CompareDictionary& compareDictionary = {});
    static std::vector<std::string> getRewardItemsNamesDistinct(const RewardData& reward, std::string_view action,
                                                                RewardAction::Filter filter = RewardAction::Filter::Any,
                                                                float multiplier = 1);

    // Whether the player can pay.

    /// Adds the whole amount of each unmet cost to missingRequirements, where that is given.
    bool checkRequirements(const RewardRequirements& requirements, RewardRequirements* missingRequirements = nullptr);
    bool checkRewardItem(const RewardItem& item, float multiplier = 1);
    /// The whole amount of the first cost with this name that the player can't pay; 0 when all are met.
    int checkRewardRequirementCount(const RewardData& reward, std::string_view action, std::string_view itemName,
                                    float multiplier = 1);
    bool checkRewardRequirement(const RewardData& reward, std::string_view action, std::string_view itemName);
    /// The raw cost minus what the player has; 0 when the multiplied cost is met.
    int getRequirementMissingAmount(const RewardItem& item, float multiplier = 1);

    /// Checks every cost and records it in checkParams. When one fails and showMissingItems is set, the dialog for
    /// what is missing opens.
    bool checkRewardRequirements(const RewardData& reward, std::string_view action,
                                 Ref<RewardRequirementCheckParams> checkParams = nullptr, bool showMissingItems = true,
                                 int multiplier = 1);

    // Drops.

    /// Everything that the action can grant, which with dice is more than it will: getPromise() is what to show the
    /// player. Draws no dice. Only with a dictionary do rolls with a compare key leave out the items of other values.
    RewardResults getAllDrop(const RewardData& reward, std::string_view action, float multiplier = 1,
                             const CompareDictionary* compareDictionary = nullptr,
                             RewardResultCombiner combiner = RewardResultCombiner::Sum) const;
    /// Throws the dice and expands nested definitions. Checks no costs and applies nothing.
    RewardResults getDrop(const RewardData& reward, std::string_view action, float multiplier = 1,
                          CompareDictionary compareDictionary = {});
    /// Changes the player in the offline store, and reports what was spent.
    void applyDrop(const RewardResults& drop);

    /// Checks the costs, drops and applies. Answers nothing, and changes nothing, when the player can't pay.
    std::optional<RewardResults> processDropDict(const RewardData& reward, std::string_view action, int multiplier = 1,
                                                 CompareDictionary compareDictionary = {});
    bool processDrop(const RewardData& reward, std::string_view action, int multiplier = 1,
                     CompareDictionary compareDictionary = {});

    void debugTraceCurrentUserState();

private:
    struct Dropping;

    void listAction(const RewardAction& action, Dropping& dropping, int depth) const;
    void dropAction(const RewardAction& action, Dropping& dropping, int depth);
    int getCompareValue(const std::string& compareName, CompareDictionary& compareDictionary);

    Ref<RewardItemCheckersFactory> _rewardItemCheckersFactory = make<RewardItemCheckersFactory>();
};

}  // namespace game::player
