#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "ui/templates/UIOrientation.h"
#include "widgets/rewards/IFarmRewardPanels.h"
#include "widgets/rewards/RewardAnimationData.h"
#include "widgets/rewards/RewardEffectsSettings.h"

namespace game::player {
class RewardData;
}

namespace game::widgets {

class CoinsPanel;
class LifesPanel;
class RewardBoosterSlots;
class RewardFlights;
class UIMetagameButton;

struct RewardShowOptions {
    /// With false, a show that fades in no panel doesn't end by itself: the caller calls complete().
    bool completeIfEmpty = true;
    /// The user's counts don't include the rewards yet, so the panels don't subtract them while they fly.
    bool panelsUpdated = false;
    /// The user gets the rewards when the show has ended. Until then a booster's panel adds them once they have landed.
    bool paidAtTheEnd = false;
    /// The id of the dialog that asks; some dialogs have the panels in other places.
    std::string place = {};
    /// Whether an invisible wait screen takes all touches until the show ends.
    bool blockUI = true;
    RewardEffectsSettings settings = {};
    /// Called once, just before COMPLETE_REWARD, however the show ends.
    Delegate<void()> onComplete = {};
};

struct RewardPanelsOptions {
    bool lifes = true;
    bool coins = true;
    bool hideAddButtons = false;
    std::string place = {};
};

/// The overlay, above the dialogs, on which the icons of rewards fly to the panels that count them. It has its own
/// copies of these panels, which fade in for a show. All panels of the game are frozen until the last icon has landed.
///
///     RewardEffectsLayer::getInstance().showRewards({{"coins", 50, refTo(_coinsIcon)}},
///                                                   {.onComplete = {this, &MyDialog::close}});
class RewardEffectsLayer : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Dispatched on the layer when a show has ended.
    static constexpr const char* COMPLETE_REWARD = "complete_reward";

    using Rewards = std::vector<RewardAnimationData>;
    using PlacesByItem = std::map<std::string, Ref<DisplayObject>>;

    /// Made on first use, which requires the library CoreLoaderBase::UI.
    static RewardEffectsLayer& getInstance();

    void construct() override;
    void dispose() override;
    /// Cuts the flights short.
    void onResize() override;

    /// A show that starts during another takes over its end.
    void showRewards(const Rewards& rewards, const RewardShowOptions& options = {});
    /// Flies what a farm action costs from the farm's panels to `flyTo`, and returns these flights.
    Rewards useResourse(const player::RewardData& reward, std::string_view actionName, const Ref<DisplayObject>& flyTo);
    /// Flies what a reward's action gives. Items that have no start in `flyFrom` are left out; those that have no end
    /// in `flyTo` fly to their panels.
    void earnResource(const player::RewardData& reward, std::string_view actionName, const PlacesByItem& flyFrom,
                      const PlacesByItem& flyTo = {}, float multiplier = 1);
    void complete();
    /// Removes the icons in the air, without their sounds and callbacks, and completes the show.
    void forceComplete();

    /// Shows the panels over a dialog until the Hold ends. Of several Holds, the latest decides what is shown.
    Hold showCoinsAndLifes(RewardPanelsOptions options = {});
    /// Null where the current place has none.
    LifesPanel* lifesPanel() const { return _lifesPanel; }
    CoinsPanel* coinsPanel() const { return _coinsPanel; }

    /// The farm's items fly to these panels until the Hold ends.
    Hold setFarmPanels(IFarmRewardPanels& panels);

private:
    /// What the rewards of one showRewards() share while they are launched.
    struct Show {
        const RewardEffectsSettings& settings;
        int storagePlaces;
        bool hasMessages;
        int launched = 0;
        double totalTime = 0;
        std::set<DisplayObject*> fadedIn = {};
    };

    Ref<const ui::TemplateData> selectTemplate(double width, double height) const override;
    void onTemplateChanged() override;
    void layOut(std::string_view place);
    std::string_view placeOfShow(const RewardShowOptions& options) const;

    const RewardPanelsOptions* panelRequest() const;
    bool isRequested(const DisplayObject* panel) const;
    void resetPanels();
    void rest();

    void freezePanels(const Rewards& rewards, const RewardShowOptions& options);
    DisplayObject* getTarget(std::string_view name) const;
    void launch(const RewardAnimationData& reward, Show& show);
    void showPanel(DisplayObject& panel, Show& show);
    void showMessage(std::string text, Point stagePoint, bool isSpent);
    void onDialogOpened(events::Event& event);
    void land(const std::string& rewardName, DisplayObject* end, const Delegate<void()>& callback);

    LifesPanel* _lifesPanel = nullptr;
    CoinsPanel* _coinsPanel = nullptr;
    UIMetagameButton* _buttonMetagame = nullptr;
    RewardBoosterSlots* _boosters = nullptr;
    Ref<RewardFlights> _flights;
    IFarmRewardPanels* _farmPanels = nullptr;
    std::string _templateName;

    std::map<int, RewardPanelsOptions> _panelRequests;  // in the order of their arrival
    int _lastPanelRequest = 0;

    Hold _hearingDialogs;
    bool _isShowing = false;
    Hold _frozen;
    Hold _waitScreen;
    std::vector<tween::Tween> _fades;
    std::vector<Delegate<void()>> _onComplete;
};

}  // namespace game::widgets
