/*
 * Shows how far one side of a duel has come. setUp() stores the side's goals and puts up the
 * character and icon; after that, setProgress() redraws bar, label and badge from a count and a
 * total supplied by the caller.
 */
#include "screens/level/hud/DuelSide.h"

#include <fmt/format.h>

#include <algorithm>

#include "screens/level/hud/goalIcons.h"

namespace game::screens {

namespace {

constexpr const char* DUEL_FILL = "ProgressBarImgBg";

}  // namespace

const ClassInfo& DuelSide::info() {
    static const ClassInfo info = ClassInfo::of<DuelSide, UIElement>("screens.DuelSide")
                                      .bind(&DuelSide::_character, "CharacterContainer")
                                      .bind(&DuelSide::_requirementContainer, "goalElement.ContainerItem")
                                      .bind(&DuelSide::_completeBadge, "goalElement.ItemDoneBg")
                                      .bind(&DuelSide::_progress, "ProgressFight")
                                      .bind(&DuelSide::_tfCount, "ProgressFight.tfCount");
    return info;
}

void DuelSide::onUIInitialized() {
    _progress->setBarName(DUEL_FILL);
}

void DuelSide::setUp(std::string_view side, match3::LevelRequirements goals) {
    _goals = std::move(goals);
    _character->setHero(side);
    if (!_goals.empty()) {
        // Only the first goal gets an icon, though hasGoal() looks through the whole list.
        showGoalIcon(*this, *_requirementContainer, *_goals.front());
    }
}

bool DuelSide::hasGoal(const match3::LevelRequirement& goal) const {
    return std::ranges::any_of(_goals, [&](const auto& own) { return own.get() == &goal; });
}

void DuelSide::setProgress(int count, int total) {
    if (std::exchange(_count, count) != count) {
        pulseGoalIcon(*_requirementContainer);
    }
    // With 3 of 12 the bar stands at 0.25. A total of 0 skips the division and gives a full bar.
    const double progress = total > 0 ? static_cast<double>(count) / total : 1;
    _progress->setProgress(progress, progress != 0);
    setVisibleIfPresent(_progress->getElement(DUEL_FILL), progress > 0);
    // The label caps the count, so 14 of 12 reads "12/12".
    _tfCount->setText(fmt::format("{}/{}", std::min(count, total), total));
    _completeBadge->setVisible(count >= total);
}

}  // namespace game::screens
