/*
 * Picks the picture for a part of a live event and hands it to the inherited icon container. Each
 * path sets the target size before it requests the picture by URL, by name or from an atlas, and
 * drawPainting() and drawTexture() hold the shared steps. The locked painting stands in for a
 * missing one, while the goal and league methods return without drawing if they have nothing to
 * show.
 */
#include "widgets/events/UIEventIconConinater.h"

#include "farm/model/config/FarmLeagueDO.h"
#include "player/events/GameEventData.h"
#include "player/events/M3EventsHelper.h"
#include "player/locations/LocationFactory.h"
#include "player/rewards/FarmRewardItemCheckersFactory.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::widgets {

using assets::CoreLoaderBase;

namespace {

// A bare file name, since drawPainting() adds the folder.
constexpr const char* LOCKED_PAINTING = "locked.jpg";
constexpr Point PAINTING_SIZE{600, 314};
constexpr Point ICON_SIZE{100, 100};

}  // namespace

void UIEventIconConinater::drawEventTileBackground(const player::GameEventData& event, bool isComingSoon) {
    drawPainting(isComingSoon ? LOCKED_PAINTING : event.getParam("imgTile", LOCKED_PAINTING));
}

void UIEventIconConinater::drawEventMainBackground(const player::GameEventData& event) {
    drawPainting(event.getParam("imgMain", LOCKED_PAINTING));
}

void UIEventIconConinater::drawEventLocationBigPicture(const match3::LocationData* location) {
    if (!location) {
        drawPainting(LOCKED_PAINTING);
        return;
    }
    targetSize(PAINTING_SIZE.x, PAINTING_SIZE.y);
    updateByUrl(player::LocationFactory::getLocationPostImagePath(*location));
}

void UIEventIconConinater::drawEventGoalIcons(const player::GameEventData& event) {
    if (event.goal.empty()) {
        return;
    }
    const player::TaskDataGoal& goal = event.goal.front();
    // The order decides: a board goal gets its requirement icon even if the event sets "goalIcon",
    // and that parameter beats the resource icon. A goal that fits none of the cases draws
    // nothing.
    if (goal.type == "m3field") {
        drawGoalIcon(goal);
    } else if (event.params.has("goalIcon")) {
        drawTexture(CoreLoaderBase::UI_ATLAS, event.getParam("goalIcon", ""), ICON_SIZE);
    } else if (player::FarmRewardItemCheckersFactory::isResourceField(goal.name)) {
        drawEventRewardIconByName(goal.name);
    }
}

void UIEventIconConinater::drawGoalIcon(const player::TaskDataGoal& goal) {
    // The goal's name and value are translated into a level requirement, so events share the icons
    // that levels use for their requirements.
    const auto requirement = player::M3EventsHelper::getLevelRequirementByGoalName(goal.name, goal.value);
    drawTexture(CoreLoaderBase::UI_ATLAS, RequirementsIconsHelper::getIcon(*requirement), ICON_SIZE);
}

void UIEventIconConinater::drawEventTipIcon(const player::GameEventData& event) {
    drawTexture(CoreLoaderBase::DIALOGS_ATLAS, event.getParam("tipIcon", ""), {130, 130});
}

void UIEventIconConinater::drawEventRewardIconByName(const std::string& itemName) {
    targetSize(ICON_SIZE.x, ICON_SIZE.y);
    updateByName(itemName);
}

void UIEventIconConinater::drawEventLeague(const farm::FarmLeagueDO* league) {
    if (league && !league->title.empty()) {
        // A league titled "gold" would use the texture "LeagueIcon_gold".
        drawTexture(CoreLoaderBase::DIALOGS_ATLAS, "LeagueIcon_" + league->title, {200, 237});
    }
}

void UIEventIconConinater::drawPainting(const std::string& file) {
    targetSize(PAINTING_SIZE.x, PAINTING_SIZE.y);
    updateByUrl("misc/quests/" + file);
}

void UIEventIconConinater::drawTexture(const char* atlas, const std::string& texture, Point size) {
    // The atlas name and the flag are inherited state, set ahead of updateInternal(), and they
    // keep these values after the call.
    _atlasName = atlas;
    _isIconAsClassName = true;
    targetSize(size.x, size.y);
    updateInternal(texture, false);
}

}  // namespace game::widgets
