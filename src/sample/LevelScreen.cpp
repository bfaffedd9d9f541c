/*
 * Runs one level on the screen: it builds the level's own context and field, places the info
 * panel, the board and the characters, and reacts to the field's events until a result card covers
 * the play. The constructor makes the parts, construct() attaches them, subscribes and starts the
 * level, and the end of the preview unlocks the input and starts the timeline. The dispatcher
 * comes from the context's injector, so dispose() has to unsubscribe while the context still
 * exists.
 */
#include "sample/LevelScreen.h"

#include "assets/libraries/AssetManager.h"
#include "board_view/createGraphics.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/GameTimeline.h"
#include "sample/panelParts.h"
#include "shell/FPSCounter.h"

namespace game::sample {

using match3::LevelCounter;

namespace {

constexpr float MARGIN = 22;
/// The stage's shorter side for which the panel is drawn.
constexpr float PANEL_STAGE = 640;
constexpr int MOVES_WITHOUT_A_LIMIT = 30;

Ref<match3::FieldBuilderDO> builderFor(const match3::DataSources& level) {
    const auto builderDO = std::make_shared<match3::FieldBuilderDO>(level);
    builderDO->hand = false;
    return builderDO;
}

board_view::BoardLook lookOf(const match3::DataSources& level) {
    return {assets::AssetManager::getTexture(fmt::format("misc/level_backgrounds/back_{}", level.backgroundId)),
            std::string(PANEL_FONT)};
}

}  // namespace

// The members are built in the order of their declaration in the class, and the later ones need
// the earlier: the field takes the context's injector, the panels take the field, and the board
// takes this screen, through which it can reach both panels. Another order of the fields would
// pass on null references.
LevelScreen::LevelScreen(const match3::DataSources& level, int levelNumber, context::Context& application,
                         services::SoundManager& sounds, Delegate<void()> next)
    : _sounds(sounds),
      _next(std::move(next)),
      _context(make<match3::GameContextConfig>(application)),
      _field(match3::FieldBuilder().create(builderFor(level), _context->injector())),
      _panel(make<LevelInfoPanel>(*_field, levelNumber)),
      _characters(make<CharactersPanel>(*_field, dispatcher(), *_panel)),
      _board(board_view::createGraphics(_context->injector(), lookOf(level), sounds, *this)) {}

void LevelScreen::construct() {
    const auto panels = make<display::BaseLayer>("panels");  // over the layers of the board
    panels->addChild(_characters);
    panels->addChild(_panel);
    addChild(_board);
    addChild(panels);
    // Listening begins before start(), which may dispatch LEVEL_PREVIEW_FINISH at once; subscribed
    // later, onPreviewFinish() would miss it.
    for (const auto& [type, listener] : listeners()) {
        dispatcher().addEventListener(type, listener);
    }
    start();
}

context::Injector& LevelScreen::level() const {
    return _context->injector();
}

events::EventDispatcher& LevelScreen::dispatcher() const {
    return *level().get<events::EventDispatcher>();
}

// construct() and dispose() both walk this list, so whatever is subscribed is also removed.
std::vector<std::pair<const char*, Delegate<void(events::Event&)>>> LevelScreen::listeners() {
    return {{match3::M3GameEvent::LEVEL_PREVIEW_FINISH, {this, &LevelScreen::onPreviewFinish}},
            {match3::M3GameEvent::SCORES_CHANGE, {this, &LevelScreen::onScores}},
            {match3::M3GameEvent::BONUS_STATE_START, {this, &LevelScreen::onBonusStateStart}},
            {match3::M3GameEvent::BOSS_FIGHT_UPDATE, {this, &LevelScreen::onBossFightUpdate}},
            {match3::M3GameEvent::LEVEL_COMPLETE, {this, &LevelScreen::onEnd}},
            {match3::M3GameEvent::LEVEL_FAIL, {this, &LevelScreen::onEnd}}};
}

void LevelScreen::start() {
    LevelCounter& counter = *_field->getCounter();
    const auto* const moves = level().get<match3::FieldBuilderDO>()->getRequirementByType("moves");
    counter.mode = moves ? "modeMoves" : "";
    // A level that asks for 25 moves starts with 25, and one without such a requirement with 30.
    // The counter is filled before the panel is refreshed from it.
    counter.setCounterValue("has_moves", moves ? moves->getCount() : MOVES_WITHOUT_A_LIMIT);
    _panel->updateMovesCount();
    _panel->updateCounters();
    _sounds.playMusic("music_gameplay");
    level().get<match3::FieldStates>()->setState("playState");
    if (_board->needLevelPreview()) {
        _board->centerFieldOnLastCamera();
        _board->startLevelPreview();
    } else {
        // Without a preview the event is sent from here, so that both cases go on through
        // onPreviewFinish().
        dispatcher().dispatchEvent(events::Event(match3::M3GameEvent::LEVEL_PREVIEW_FINISH));
    }
}

void LevelScreen::onPreviewFinish(events::Event& /*event*/) {
    level().get<match3::InteractionController>()->unlock();
    level().get<match3::GameTimeline>()->startGame();
}

void LevelScreen::dispose() {
    // A null context marks a screen that is already disposed, so a second call does nothing.
    if (!_context) {
        return;
    }
    for (const auto& [type, listener] : listeners()) {
        dispatcher().removeEventListener(type, listener);
    }
    level().get<match3::GameTimeline>()->destroy();
    _field = nullptr;
    // The field is emptied before the context's dispose() runs, so a call that comes back here
    // meanwhile returns at the check above. level() and dispatcher() must not be used from here
    // on.
    std::exchange(_context, nullptr)->dispose();
    Sprite::dispose();
}

void LevelScreen::resize(Point stageSize) {
    _stageSize = stageSize;
    const bool isPortrait = stageSize.x < stageSize.y;
    // The factor follows the shorter side: a stage of 1280 by 960 gives 960 / 640 = 1.5. Both
    // layOut() calls work in unscaled units, so their results are multiplied by it and the height
    // passed in is divided by it.
    const float scale = std::min(stageSize.x, stageSize.y) / PANEL_STAGE;
    const float margin = MARGIN * scale;
    const Point panel = _panel->layOut(isPortrait) * scale;
    const Point room = stageSize - Point{2 * margin, 2 * margin};
    const Point characters = _characters->layOut(isPortrait, room.y / scale) * scale;

    // The board has a square at most, so that the three stand together in the middle.
    if (isPortrait) {
        // On a stage of 640 by 1280, with a panel 200 high and characters 180 high, others is 402,
        // the board gets min(834, 596) = 596 and top is 141. The same 141 is left under the
        // characters.
        const float others = panel.y + characters.y + margin;
        const float height = std::min(room.y - others, room.x);
        const float top = (stageSize.y - others - height) / 2;
        setPlace(*_panel, {(stageSize.x - panel.x) / 2, top});
        _board->resize({margin, top + panel.y + margin, room.x, height}, stageSize);
        setPlace(*_characters, {(stageSize.x - characters.x) / 2, top + panel.y + margin + height});
    } else {
        // One margin parts the panel from the board, and the remaining half parts the board from
        // the characters.
        const float others = panel.x + characters.x + 1.5F * margin;
        const float width = std::min(room.x - others, room.y);
        const float left = (stageSize.x - others - width) / 2;
        setPlace(*_panel, {left, (stageSize.y - panel.y) / 2});
        _board->resize({left + panel.x + margin, margin, width, room.y}, stageSize);
        setPlace(*_characters, {left + others + width - characters.x, margin});
    }
    _characters->setScale(scale);
    _panel->setScale(scale);
    if (_end) {
        _end->resize(stageSize, scale);
    }
}

void LevelScreen::onScores(events::Event& /*event*/) {
    _panel->updateScore();
}

void LevelScreen::onBonusStateStart(events::Event& /*event*/) {
    shell::FPSCounter::getInstance().setAutoPlay(true);
}

void LevelScreen::onBossFightUpdate(events::Event& /*event*/) {
    // Other goals can change the panel's size, and the board and the characters have to move with
    // it.
    if (_panel->updateGoals()) {
        resize(_stageSize);
    }
}

void LevelScreen::onEnd(events::Event& event) {
    // The first result stands: a later complete or fail event changes neither _isWon nor the card.
    if (_end) {
        return;
    }
    _isWon = event.type() == match3::M3GameEvent::LEVEL_COMPLETE;
    if (_isWon) {
        _panel->updateCounters();  // the end of the bonus has cut short what still flew
    }
    _sounds.playMusic("");
    _sounds.playJingle(_isWon ? "win" : "lose");
    _end = make<LevelEndCard>(_isWon, _field->getCounter()->getValue("scores"), _next);
    addChild(_end);
    _end->resize(_stageSize, _panel->scale());
}

}  // namespace game::sample
