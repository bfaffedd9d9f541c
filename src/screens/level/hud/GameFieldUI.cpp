/*
 * Builds a level's HUD from the template of its mode and passes the level's changes on to the
 * panels in it. updateGameMode() chooses the template, injects the level's objects into the panels
 * and, where there is a boss, starts listening for the end of moves. Counter updates then fan out
 * from here to the panels present. The boss and hero pointers stay null in templates without these
 * elements, so code that uses them depends on the mode. The layer for flights belongs to the HUD
 * itself and outlives a change of template.
 */
#include "screens/level/hud/GameFieldUI.h"

#include <algorithm>

#include "board_view/field/FieldWrapper.h"
#include "display/drawing/Image.h"
#include "display/tree/tweenProperties.h"
#include "flow/DowntimeController.h"
#include "flow/tutorial/TutorialEvent.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/levels/FieldBuilderDO.h"
#include "platform/context/Injector.h"
#include "platform/tween/Delayed.h"
#include "player/events/M3EventsHelper.h"
#include "screens/level/hud/BossAIPanelScenery.h"
#include "screens/level/hud/BossProgressBar.h"
#include "screens/level/hud/HeroContainer.h"
#include "screens/level/hud/RizudoComplementText.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/images/AtlasManager.h"
#include "widgets/menu/SettingsButton.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::screens {

using assets::CoreLoaderBase;
using match3::HeroEvent;

namespace {

/// The HUD's templates, indexed by GameFieldUI::Mode.
constexpr const char* HUD_TEMPLATES[] = {"gameFieldUI", "gameFieldHardUI", "gameFieldBossUI", "gameFieldBossAIUI"};

}  // namespace

const ClassInfo& GameFieldUI::info() {
    // Optional elements are missing from some templates. The other bound elements must be in every
    // one, and are used without a null check.
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<GameFieldUI, StateUI>("screens.GameFieldUI")
                                      .inject(&GameFieldUI::_gameInjector)
                                      .inject(&GameFieldUI::_gameField)
                                      .inject(&GameFieldUI::_builderDO)
                                      .inject(&GameFieldUI::_ed)
                                      .bind(&GameFieldUI::_fieldAnhor, "ContainerGamefield")
                                      .bind(&GameFieldUI::_levelProgressPanel, "LevelProgress")
                                      .bind(&GameFieldUI::_boostersPanel, "BoostersBlock")
                                      .bind(&GameFieldUI::_settingsPanel, "Settings")
                                      .bind(&GameFieldUI::_heroContainer, "CharacterContainer", OPTIONAL)
                                      .bind(&GameFieldUI::_bossProgressbar, "BossProgressBar", OPTIONAL)
                                      .bind(&GameFieldUI::_bossAIPanel, "FightProgress", OPTIONAL)
                                      .preDestroy(&GameFieldUI::dispose);
    return info;
}

void GameFieldUI::construct() {
    StateUI::construct();
    setName("GameFieldUI");
    setAutoScale(true);
    setAtlases(CoreLoaderBase::UI_ATLAS);
    addChild(_flights);
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(refTo(this));
}

void GameFieldUI::dispose() {
    // Ends the listening first, so that no move can reach the HUD while it is being taken apart.
    _hearingMoves.release();
    StateUI::dispose();
    removeFromParent();
}

// Building and layout

GameFieldUI::Mode GameFieldUI::getCurrentMode() const {
    if (_builderDO->gameModeBossFight()) {
        return Mode::BossFight;
    }
    if (_builderDO->gameModeBossAI()) {
        return Mode::BossFightAI;
    }
    // Reached only when neither boss mode applies, so a boss level keeps its boss template
    // whatever its difficulty.
    return _builderDO->gameModeDifficulty == 1 || _builderDO->gameModeDifficulty == 2 ? Mode::Hard : Mode::Normal;
}

void GameFieldUI::updateGameMode() {
    // Reads the injected level data, so injection must come first. The mode is also the index into
    // HUD_TEMPLATES, whose order must match the enum.
    _currentMode = getCurrentMode();
    setTemplates(ui::TemplateVariants::both(HUD_TEMPLATES[static_cast<size_t>(_currentMode)], CoreLoaderBase::UI));
    // The anchor only marks out the room for the board; resizeGameField() reads its bounds.
    _fieldAnhor->setVisible(false);

    const std::initializer_list<UIElement*> panels{_levelProgressPanel, _heroContainer, _bossProgressbar, _bossAIPanel};
    for (UIElement* const panel : panels) {
        if (panel) {
            // The panels come from the template and not from the injector, so they get the level's
            // objects here. HeroContainer, for one, creates its character only after this.
            _gameInjector->injectInto(*panel);
        }
    }
    if (_bossProgressbar || _bossAIPanel) {
        _hearingMoves = _ed->listen(match3::M3GameEvent::MOVE_END, {this, &GameFieldUI::onMoveEnd});
    }
}

void GameFieldUI::onTemplateChanged() {
    // Adding the layer again moves it to the end of the children, above the panels that the new
    // template has just brought.
    addChild(_flights);  // over the panels
}

void GameFieldUI::onPositionUpdated() {
    resizeGameField();
    // Sent after the board has been resized, so that listeners find it in its final place.
    _ed->dispatchEvent(events::Event(flow::TutorialEvent::FIELD_RESIZE_COMPLETE));
}

/// A small board isn't blown up to fill its room.
void GameFieldUI::resizeGameField() {
    constexpr float LARGEST_BOARD_SCALE = 1.55F;
    constexpr float BORDER_AND_ARROWS = 24;
    // The room is measured in the coordinates of the board's parent, since resize() places the
    // board there. Until the board has a parent, the HUD's own parent stands in.
    const Rectangle room = _fieldAnhor->getBounds(_gameField->parent() ? _gameField->parent() : parent());
    const Rectangle played = _gameField->playedRect();
    const float largest = LARGEST_BOARD_SCALE * scale();
    // Each side is the smaller of the room and the enlarged board. At HUD scale 1, a 400 by 400
    // board may take 620 by 657.2; in a room of 1000 by 640 it gets 620 by 640, centred.
    const Point size{std::min(room.width, played.width * largest),
                     std::min(room.height, (played.height + BORDER_AND_ARROWS) * largest)};
    const Point corner = room.center() - size * 0.5F;
    _gameField->resize({corner.x, corner.y, size.x, size.y},
                       {static_cast<float>(resizer().stageWidth()), static_cast<float>(resizer().stageHeight())});
}

void GameFieldUI::showUI() {
    setUIShown(true, SHOW_COMPLETE);
}

void GameFieldUI::hideUI() {
    setUIShown(false, HIDE_COMPLETE);
}

void GameFieldUI::setUIShown(bool isShown, const char* eventType) {
    // The state starts empty, which differs from both true and false, so even the first call to
    // hide or show dispatches its event. Repeated calls do nothing.
    if (std::exchange(_stateUI, isShown) != isShown) {
        setVisible(isShown);
        dispatchEventWith(eventType);
    }
}

/// The boss leaves towards the nearest edge. The panels also fade, because in a large window they don't get that far.
/// A window that turns after that must not bring them back.
bool GameFieldUI::slideOutBoss() {
    constexpr float DISTANCE = 400;
    // Portrait moves the boss 400 up, any other layout 400 to the left.
    const Point way = isPortraitTemplate() ? Point{0, -DISTANCE} : Point{-DISTANCE, 0};
    const auto slide = [&](DisplayObject* panel) {
        tween::to(panel, 0.8, {{display::X, panel->x() + way.x}, {display::Y, panel->y() + way.y}, {display::ALPHA, 0}})
            .onComplete(panel, [panel] { panel->setVisible(false); });
    };
    // The duel panel slides as a whole, whereas in a boss fight the character and his bar are
    // separate elements and each needs its own tween.
    if (_bossAIPanel) {
        slide(_bossAIPanel);
    } else if (_bossProgressbar) {
        slide(_heroContainer);
        slide(_bossProgressbar);
    }
    return _bossAIPanel || _bossProgressbar;
}

// Following the level

void GameFieldUI::updateAllCounters(const match3::LevelRequirements& requirements) {
    _levelProgressPanel->updateCounter();
    _levelProgressPanel->updateMovesCount();
    _levelProgressPanel->setRequirements(requirements);
    if (_bossAIPanel) {
        _bossAIPanel->updateCounters();
    }
    if (_bossProgressbar) {
        _bossProgressbar->setRequirements(requirements);
    }
}

void GameFieldUI::updateCounters() {
    _levelProgressPanel->updateCounters();
    if (_bossAIPanel) {
        _bossAIPanel->updateCounters();
    }
    updateBossProgress();
}

void GameFieldUI::updateByRequirement(const match3::LevelRequirement& goal) {
    // The boss's progress bar is left out here; it is refreshed through updateBossProgress() or
    // updateCounters().
    _levelProgressPanel->updateByRequirement(goal);
    if (_bossAIPanel) {
        _bossAIPanel->updateCounters();
    }
}

void GameFieldUI::updateBossProgress() {
    if (_bossProgressbar) {
        _bossProgressbar->updateCounters();
    }
}

/// Not everything that counts against a boss flies to him, so his panels catch up when the flights are over.
void GameFieldUI::onMoveEnd(events::Event& /*event*/) {
    constexpr double LONGEST_FLIGHT = 1.9;
    // A new move replaces the pending update, so after a quick series the panels refresh once, 1.9
    // seconds after the last move.
    tween::Delayed::killCallsTo(this, &GameFieldUI::updateCounters);
    tween::Delayed::call(LONGEST_FLIGHT, this, &GameFieldUI::updateCounters);
}

void GameFieldUI::onEndMove(const match3::LevelCounter& counter, bool moveSuccessed) {
    // Without a number of moves left there is nothing to warn about.
    const std::optional<int> left = DovizudivLevelInfoPanel::movesLeft(counter);
    if (!left) {
        return;
    }
    // The boosters can be animated after each unsuccessful move from the threshold down.
    if (*left <= DovizudivLevelInfoPanel::FEW_MOVES && !moveSuccessed) {
        _boostersPanel->animateBooster();
    }
    // Equality makes the character react as the count arrives at the threshold, not on every move
    // below it. Moves gained later can bring it there again.
    if (*left == DovizudivLevelInfoPanel::FEW_MOVES) {
        _ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, match3::HeroState::LAST_5_MOVES));
    }
}

// What the board asks for

bool GameFieldUI::isGameActive() const {
    return flow::DowntimeController::getInstance().isGameActive();
}

board_view::IHeroContainer& GameFieldUI::heroContainer() {
    return _heroContainer ? *_heroContainer : IGameFieldUI::heroContainer();
}

board_view::IRequirementsPanelBossFight& GameFieldUI::bossPanel() {
    return _bossProgressbar ? *_bossProgressbar : IGameFieldUI::bossPanel();
}

board_view::IRequirementsPanelBossAI& GameFieldUI::bossAIPanel() {
    return _bossAIPanel ? *_bossAIPanel : IGameFieldUI::bossAIPanel();
}

// The duel panel plays two roles: the same object answers here and in bossAIPanel().
board_view::IComboPointPanel& GameFieldUI::comboPoint() {
    return _bossAIPanel ? *_bossAIPanel : IGameFieldUI::comboPoint();
}

std::optional<Point> GameFieldUI::getTargetPointForPoster() {
    if (_bossAIPanel) {
        return _bossAIPanel->getTargetPointOfSideToMove();
    }
    if (_currentMode == Mode::BossFight) {
        const DisplayObjectContainer* const hand = _heroContainer->stonesContainer();
        // stonesContainer() is null when the hero has no view; the poster then has no target.
        return hand ? std::optional(hand->localToGlobal({})) : std::nullopt;
    }
    return _levelProgressPanel->getItemPoint("poster");
}

Ref<display::DisplayObject> GameFieldUI::createEventGoalIcon(std::string_view goalName) {
    using widgets::RequirementsIconsHelper;
    // The goal serves only to look up an icon name, so its amount of 1 is never shown.
    const Ref<match3::LevelRequirement> goal = player::M3EventsHelper::getLevelRequirementByGoalName(goalName, 1);
    const std::string name = RequirementsIconsHelper::getIcon(*goal);
    const auto icon = make<display::Image>(ui::AtlasManager::getTexture(CoreLoaderBase::UI_ATLAS, name));
    icon->alignPivot();
    // Brings an icon drawn at ICON_SIZE to 80 units.
    icon->setScale(80 / RequirementsIconsHelper::ICON_SIZE);
    return icon;
}

Ref<display::DisplayObject> GameFieldUI::createComplementText(const match3::ComplementData& data) {
    return make<RizudoComplementText>(data);
}

}  // namespace game::screens
