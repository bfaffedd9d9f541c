/*
 * Lays out a row of booster buttons for one show of rewards and keeps their stock texts in step
 * with the flights. placeButtons() clears the last show's buttons, sorts the new ones into slots
 * with takeSlot() and hangs them into the template's containers. The map _buttons is what
 * getButton() and updateBooster() search afterwards, by the booster's name. A button shows the
 * stock as it was before the reward until updateBooster() is called for it, if the caller passes
 * the matching flag.
 */
#include "widgets/rewards/RewardBoosterSlots.h"

#include <algorithm>
#include <vector>

#include "assets/CoreLoaderBase.h"
#include "platform/util/Cc.h"
#include "player/user/M3User.h"
#include "ui/images/IRewardsIconHelper.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::widgets {

using assets::CoreLoaderBase;

// Carries the booster's id as its display name, which construct() uses for the icon and
// showStock() for the count. It starts with alpha 0; whoever shows the row has to fade it in.
class RewardBoosterButton : public ui::UIConstructor, public IRewardPanel {
public:
    explicit RewardBoosterButton(const std::string& booster) { setName(booster); }

    void construct() override {
        UIConstructor::construct();
        setAtlases(CoreLoaderBase::UI_ATLAS);
        buildOrUpdateUI(getTemplateData(CoreLoaderBase::UI, "ResourcesBoosterButton"));
        updateIcon(ui::IRewardsIconHelper::getInstance().getIcon(name()), getContainer("ContainerImage"),
                   {.atlasName = CoreLoaderBase::DIALOGS_ATLAS});
        setAlpha(0);
    }

    DisplayObject* getTargetIcon() const override { return getElement("ContainerImage"); }
    // Reads the stock anew at each call. With 5 in stock and a difference of -2 it shows 3; a
    // result below 0 is shown as 0.
    void showStock(int difference) const {
        setTfText("BoosterCount.tfCount",
                  std::to_string(std::max(0, player::M3User::instance().boosters().getCount(name()) + difference)));
    }

    int unpaid = 0;  ///< what lands here before the user gets it
};

namespace {

constexpr int ANY_SLOT = -1;

struct PreferredSlot {
    std::string_view booster;
    int index;
};

constexpr PreferredSlot PREFERRED_SLOTS[] = {{"wand", 0},
                                             {"paw", 1},
                                             {"move", 2},
                                             {"lollipop", 3},
                                             {"makeSuper", ANY_SLOT},
                                             {"makeIceCream", ANY_SLOT},
                                             {"explodeSquare", ANY_SLOT}};

/// A button with a preferred slot is inserted there and moves later ones back; another takes the first free one.
void takeSlot(std::vector<Ref<RewardBoosterButton>>& slots, const Ref<RewardBoosterButton>& button, int index) {
    if (index != ANY_SLOT) {
        // insert() needs at least `index` elements before it, so the row is filled up with null
        // gaps. "move" in an empty row gives two gaps and the button at 2; "wand" after it goes to
        // 0 and pushes "move" to 3.
        slots.resize(std::max<size_t>(slots.size(), index));
        slots.insert(slots.begin() + index, button);
    } else if (const auto gap = std::find(slots.begin(), slots.end(), nullptr); gap != slots.end()) {
        *gap = button;
    } else {
        slots.push_back(button);
    }
}

}  // namespace

void RewardBoosterSlots::placeButtons(std::span<const RewardAnimationData> rewards, bool subtractsFlying,
                                      bool addsLanded) {
    // Comes first because the loop skips boosters that are in _buttons already; one left from the
    // last show would get no new button.
    removeButtons();
    std::vector<Ref<RewardBoosterButton>> slots;
    for (const RewardAnimationData& reward : rewards) {
        // A second reward of the same booster shares the first one's button.
        if (!reward.isBooster() || _buttons.contains(reward.name)) {
            continue;
        }
        const auto preferred = std::ranges::find(PREFERRED_SLOTS, reward.name, &PreferredSlot::booster);
        // Such a booster gets no button, so getButton() gives null for it and the caller has to
        // find another target.
        if (preferred == std::end(PREFERRED_SLOTS)) {
            Cc::errorch("RewardLayer", "No button for booster " + reward.name);
            continue;
        }
        const auto button = _buttons[reward.name] = make<RewardBoosterButton>(reward.name);
        button->unpaid = addsLanded ? reward.count : 0;
        button->showStock(subtractsFlying ? -reward.count : 0);
        takeSlot(slots, button, preferred->index);
    }
    for (size_t i = 0; i < slots.size(); ++i) {
        // A gap before a preferred slot that no other booster has filled.
        if (!slots[i]) {
            continue;
        }
        // A button that was pushed past the last slot stays hidden; its icons fly to the middle of the row.
        DisplayObjectContainer* const container = getContainer("ContainerBooster_" + std::to_string(i + 1));
        (container ? container : this)->addChild(slots[i]);
        slots[i]->setVisible(container != nullptr);
    }
}

void RewardBoosterSlots::removeButtons() {
    // The map is emptied before the first button goes, and the list taken out of it keeps the
    // buttons alive until the loop ends.
    for (const auto& [booster, button] : std::exchange(_buttons, {})) {
        button->removeFromParent(true);
    }
}

display::DisplayObject* RewardBoosterSlots::getButton(std::string_view booster) const {
    const auto found = _buttons.find(booster);
    return found == _buttons.end() ? nullptr : found->second.get();
}

void RewardBoosterSlots::updateBooster(std::string_view booster) const {
    // Rewards without a button are ignored, so this may be called for whatever lands.
    if (const auto found = _buttons.find(booster); found != _buttons.end()) {
        found->second->showStock(found->second->unpaid);
    }
}

}  // namespace game::widgets
