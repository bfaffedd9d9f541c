/*
 * Builds the table of console commands that inspect and change the farm: debug overlays,
 * resources, levels, scrolling and zoom, styles and cheats. Handlers that act on the visible field
 * are wrapped in onlyIn<MetagameState>, which hands them the state; the others reach the user or
 * the configuration through singletons. Resources and cheats go out as method objects through
 * ConsoleManager::send, while level changes, overlays, styles and scene timings are applied in
 * place. The words of a command are numbered from 1.
 */
#include <fmt/format.h>

#include <algorithm>

#include "assets/libraries/AssetManager.h"
#include "devtools/ConsoleManager.h"
#include "devtools/commandTables.h"
#include "farm/field/BuilderField.h"
#include "farm/field/buildings/DiderDecor.h"
#include "farm/field/debug/IsoDebugLayer.h"
#include "farm/field/scenes/AnimationScenarioManager.h"
#include "farm/field/scenes/upgradeScenes.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/rewards/RewardManager.h"
#include "screens/farm/MetagameState.h"
#include "ui/scroll/UIScrollZoomController.h"

namespace game::devtools {

using farm::DebugOverlays;
using farm::FarmGameConfig;
using farm::FarmUser;
using screens::MetagameState;

namespace {

void warnLines(std::initializer_list<std::string> lines) {
    for (const std::string& line : lines) {
        Cc::warn(line);
    }
}

// Makes a handler for the one flag that the member pointer selects, so several commands share this
// code. The flags are copied, one is flipped and the whole set is handed back; without that last
// step the field would keep its old flags.
Command::Handler togglesOverlay(bool DebugOverlays::* overlay) {
    return onlyIn<MetagameState>([overlay](MetagameState& state, const Arguments&) {
        DebugOverlays overlays = state.getField()->debugOverlays();
        overlays.*overlay = !(overlays.*overlay);
        state.getField()->setDebugOverlays(overlays);
    });
}

// No words list the names, one word is a syntax error, and two or more send the command: `b_meta
// farmMoney 500` sends farmMoney with 500. The name isn't checked against the list here.
void addResources(const Arguments& arguments) {
    if (arguments.empty()) {
        Cc::warn("List of available farm(!) %resource_name% :");
        for (const std::string name : {"farmMoney", "farmStars", "xp", "inventorySize"}) {
            Cc::log("  " + name);
        }
        for (const auto& resource :
             FarmGameConfig::instance().buildingInfo.getAllWithType(farm::EntityType::TYPE_RESOURCE)) {
            Cc::log("  " + resource->name);
        }
    } else if (arguments.count() < 2) {
        Cc::error("Syntax error. Format is:\nb_meta %resource_name% %amount%");
    } else {
        ConsoleManager::send(make<farm::MethodUserAddResources>(arguments.word(1), arguments.integer(2)));
    }
}

// Feeds addResources with texts in the form typed after b_meta, so `coins 1000` becomes word 1 and
// number 2, and each gift goes out as its own command.
void addPlenty(const Arguments&) {
    for (const char* gift : {"coins 1000", "farmMoney 10000", "farmStars 1000"}) {
        addResources(Arguments(gift));
    }
}

// Guards a level handler, so that it runs just for 1 up to the highest configured level. A higher
// level gets a warning; 0 or a negative one is dropped without a message.
Command::Handler withFarmLevel(void (*handler)(int level)) {
    return [handler](const Arguments& arguments) {
        if (arguments.empty()) {
            Cc::log("You must write the level!");
        } else if (arguments.integer(1) > FarmGameConfig::instance().farmLevels.maxLevel().level) {
            Cc::warn("There is no farm level", arguments.integer(1));
        } else if (arguments.integer(1) >= 1) {
            handler(arguments.integer(1));
        }
    };
}

// Replays a level's rewards as LEVEL_REWARD events, one for each reward. The level's XP is cut
// into equal steps by whole division: 100 XP and 3 rewards give a step of 33 and the ranges 0-33,
// 33-66 and 66-99, with 1 XP left over.
void playLevelRewards(int number) {
    const farm::FarmLevelDO& level = FarmGameConfig::instance().farmLevels.getLevelData(number);
    // Below level 2 the count is 0 and nothing is played. The division by count sits inside the
    // loop, so it never meets that 0.
    const int count = number < 2 ? 0 : static_cast<int>(level.rewards.size());
    for (int index = 0; index < count; ++index) {
        const int step = level.xp / count;
        const auto present = make<farm::FarmLevelRewardData>(level, level.rewards[index], index + 1 < count,
                                                             index * step, (index + 1) * step);
        present->drop = player::RewardManager::getPromise(present->rewardData, player::RewardAction::FINISH);
        FarmUser::instance().dispatchEvent(farm::FarmGameEvent(farm::FarmGameEvent::LEVEL_REWARD, present));
    }
}

// Puts the user one level lower first, with that level's XP, then applies data for the wanted
// level. For 5 the user goes to 4 and the data brings 5, so the update is a rise of one level
// whatever the level was before. In the other order the user would end at 4.
void playLevelUp(int level) {
    const farm::FarmLevelDOManager& levels = FarmGameConfig::instance().farmLevels;
    FarmUser::instance().consoleChange(level - 1, levels.getLevelXP(level - 1));
    FarmUser::instance().updateData(
        Value::map({{"builder", Value::map({{"farmLevel", level}, {"xp", levels.getLevelXP(level)}})}}));
}

// Reads up to six numbers, in the order of SETTINGS, into the shared timing object, so the values
// outlast this command. `zoomcfg 1 0.5` changes the first two; to reach the third, the two before
// it must be given as well.
void configureUpgradeScene(const Arguments& arguments) {
    using Timing = farm::UpgradeSceneTiming;
    constexpr std::pair<std::string_view, float Timing::*> SETTINGS[] = {
        {"SCROLL_TO_DURATION", &Timing::scrollToDuration},
        {"PAUSE_BEFORE_ZOOM", &Timing::pauseBeforeZoom},
        {"ZOOM_IN_FACTOR", &Timing::zoomInFactor},
        {"ZOOM_IN_DURATION", &Timing::zoomInDuration},
        {"ZOOM_PAUSE", &Timing::zoomPause},
        {"ZOOM_OUT_DURATION", &Timing::zoomOutDuration}};
    warnLines({"SYNTAX: ",
               "> zoomcfg  SCROLL_TO_DURATION  PAUSE_BEFORE_ZOOM  ZOOM_IN_FACTOR  ZOOM_IN_DURATION  ZOOM_PAUSE  "
               "ZOOM_OUT_DURATION"});
    size_t position = 0;
    for (const auto& [name, setting] : SETTINGS) {
        float& value = Timing::instance().*setting;
        // The current value is the fallback, so a setting without a word keeps it, and a bare
        // `zoomcfg` just prints them all.
        value = static_cast<float>(arguments.number(++position, value));
        Cc::log(fmt::format("   current {:18} = {}", name, value));
    }
}

float secondsAt(const Arguments& arguments, size_t position) {
    return static_cast<float>(arguments.number(position, MetagameState::SCROLL_SECONDS));
}

void zoomFarm(MetagameState& state, const Arguments& arguments) {
    const auto scale = static_cast<float>(arguments.number(1));
    if (scale <= 0) {
        warnLines({"SYNTAX: > zoom  SCALE  [IS_ANIMATED=false]  [ANIM_DURATION=0.8]",
                   "e.g.    > zoom  1.5  1  3   // zoom 150% animated during 3 seconds"});
    } else if (arguments.text().size() == 1) {
        state.scroll().setDefaultZoom(scale);
    } else {
        // The zoom is animated only if the second word is `1`; left out, it isn't, whereas
        // scrollFarm takes a missing flag as animated.
        state.scrollZoom(scale, arguments.word(2) == "1", secondsAt(arguments, 3));
    }
}

void printScrollHelp(const ui::UIScrollController& scroll) {
    const auto text = [](const Rectangle& r) {
        return fmt::format("(x={}, y={}, w={}, h={})", r.x, r.y, r.width, r.height);
    };
    const display::DisplayObject& content = scroll.container();
    warnLines(
        {"SYNTAX: > scrollto  X  Y  IS_ANIMATED  ANIM_DURATION",
         "SYNTAX: > scrollto  BUILD_NAME IS_ANIMATED  ANIM_DURATION [isUpgradeFinishScanario=1|0]",
         "e.g.    > scrollto  well 1 2.5   // scroll to well animated during 2.5 seconds",
         "  currentPosition   : " + text(scroll.currentPosition()),
         fmt::format("  percentPosition   : (x={}, y={})", scroll.percentPosition().x, scroll.percentPosition().y),
         "  _bounds           : " + text(scroll.getContentBounds()),
         "  scrollBounds      : " + text(scroll.scrollBounds()),
         fmt::format("  container (X;Y)   : {} ; {}", content.x(), content.y()),
         fmt::format("  scaleX ; scaleY   : {} ; {}", content.scaleX(), content.scaleY())});
}

// Tries the first word as a building's tag, then as an X coordinate, and prints the help if
// neither fits, so a tag made of digits wins over a coordinate. The later words shift by one
// between the forms: `scrollto well 1 2.5` has the flag in word 2 and the seconds in word 3,
// `scrollto 100 200 1 2.5` in words 3 and 4.
void scrollFarm(MetagameState& state, const Arguments& arguments) {
    const auto isAnimated = [&arguments](size_t at) { return !arguments.has(at) || arguments.word(at) == "1"; };
    const std::string tag = arguments.word(1);
    const auto building =
        tag.empty() ? nullptr : state.getField()->getObjectAs<farm::BuildingBase>(farm::TagSelector{tag});
    if (building) {
        const float seconds = secondsAt(arguments, 3);
        Cc::warn(fmt::format("metaState.scrollToBuildng({}, {}, {})", building->name(), isAnimated(2), seconds));
        // A `1` in word 4 queues the scene in place of the direct scroll. The scene is given the
        // duration but not the animation flag.
        if (arguments.word(4) == "1") {
            state.animations().add(make<farm::UpgradeFinishScanario>(building, seconds));
        } else {
            state.scrollToBuildng(*building, isAnimated(2), seconds);
        }
    } else if (arguments.isNumber(1)) {
        const Point place{static_cast<float>(arguments.number(1)), static_cast<float>(arguments.number(2))};
        const float seconds = secondsAt(arguments, 4);
        Cc::warn(fmt::format("metaState.scroll.setScrollTo({}, {}, {}, {})", place.x, place.y, isAnimated(3), seconds));
        state.scroll().setScrollTo(place, isAnimated(3), seconds);
    } else {
        printScrollHelp(state.scroll());
    }
}

void switchStyle(MetagameState& state, const Arguments& arguments) {
    if (arguments.empty()) {
        warnLines({"SYNTAX: ", "> style  TAG  INDEX_OF_STYLE", "e.g. > style bench1,bench2,bench3 2"});
        return;
    }
    const std::string tag = arguments.word(1);
    const auto object = state.getField()->getObject(farm::TagSelector{tag});
    if (!object) {
        Cc::warn("can't find " + tag);
        return;
    }
    const std::vector<farm::BuildingStyle>& styles = object->info().availableStyles;
    // A reference into the object's own data, so the assignment below changes the object and not a
    // copy.
    std::optional<farm::BuildingStyle>& style = object->data().params.style;
    if (arguments.has(2)) {
        const int index = arguments.integer(2);
        // Indexes start at 0. With three styles, 2 picks the last, while 3 or -1 clears the style
        // instead of reading past the list.
        style = index >= 0 && index < std::ssize(styles) ? std::optional(styles[index]) : std::nullopt;
    } else {
        std::vector<std::string> names(styles.size());
        std::ranges::transform(styles, names.begin(), &farm::BuildingStyle::value);
        Cc::warn(fmt::format("AVAILABLE STYLES FOR {}: {}", tag, fmt::join(names, ",")));
        Cc::warn("CURRENT STYLE: " + (style ? style->value : "null"));
    }
    if (auto* const decor = dynamic_cast<farm::DiderDecor*>(object.get())) {
        decor->setStyleChoosing(arguments.has(2));
    }
}

// Sends word 1 as the cheat's name and the rest as its parameters. They are checked while they are
// collected, so one bad pair ends the command before anything is sent.
void sendCheat(const Arguments& arguments) {
    if (arguments.empty()) {
        warnLines({"SYNTAX: ", "> command name", "e.g. > params(key:value)"});
        return;
    }
    Value data = arguments.text().size() < 2 ? Value() : Value::map();
    for (size_t position = 2; position <= arguments.count(); ++position) {
        const std::string pair = arguments.word(position);
        // Exactly one colon is required, so that the split has one meaning: `count:5` gives the
        // key count and the text 5, while `a:b:c` and `abc` are refused.
        if (std::ranges::count(pair, ':') != 1) {
            Cc::warn("Invalid cheat params > " + pair);
            return;
        }
        data.set(pair.substr(0, pair.find(':')), pair.substr(pair.find(':') + 1));
    }
    ConsoleManager::send(make<farm::MethodUserCheat>(arguments.word(1), data));
}

void explainTask(const Arguments& arguments) {
    if (arguments.empty()) {
        warnLines({"SYNTAX: ", "> taskexplain task_name", "e.g. > taskexplain q_day2"});
    }
}

}  // namespace

Commands farmCommands() {
    using farm::MethodUserCheat;
    using A = const Arguments&;
    return {
        {"grid", "",
         onlyIn<MetagameState>([](MetagameState& state, A) { state.getField()->debugLayer().toggleGrid(); })},
        {"path", "",
         onlyIn<MetagameState>([](MetagameState& state, A) { state.getField()->debugLayer().togglePath(); })},
        {"bounds", "", togglesOverlay(&DebugOverlays::bounds)},
        {"isobounds", "", togglesOverlay(&DebugOverlays::cells)},
        {"clickZones", "", togglesOverlay(&DebugOverlays::clickZone)},
        {"b_meta", "[resource] [#amount]", addResources},
        {"metacheat", "", addPlenty},
        {"fLvlReward", "[#level]", withFarmLevel(playLevelRewards)},
        {"fLvlUp", "[#level]", withFarmLevel(playLevelUp)},
        {"metaAssetsStatus metass", "", [](A) { assets::AssetManager::onFly().debugTraceStatus("fromConsole"); }},
        {"zoomcfg", "[#scroll] [#pause] [#factor] [#zoomIn] [#hold] [#zoomOut]", configureUpgradeScene},
        {"zoom", "[#scale] [animated] [#seconds]", onlyIn<MetagameState>(zoomFarm)},
        {"scrollto", "[tag|x] [#animated|y] [#seconds|animated] [#scene|seconds]", onlyIn<MetagameState>(scrollFarm)},
        {"style", "[tag] [#index]", onlyIn<MetagameState>(switchStyle)},
        {"perksReset", "",
         [](A) { ConsoleManager::send(make<MethodUserCheat>(MethodUserCheat::REFRESH_MY_PERKS, Value())); }},
        {"cheat", "[name] [key:value]...", sendCheat},
        {"taskexplain", "[task]", explainTask},
    };
}

}  // namespace game::devtools
