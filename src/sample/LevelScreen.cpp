#include "sample/LevelScreen.h"

#include "assets/libraries/AssetManager.h"
#include "board_view/createGraphics.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/tween/Delayed.h"
#include "services/TextStyleHelper.h"

namespace game::sample {

using display::TouchEvent;
using display::TouchPhase;
using match3::LevelCounter;

namespace {

constexpr float HEADER = 50;
constexpr float MARGIN = 10;
constexpr const char* CHANGES[] = {"GAME_START", "scores_change", "CASCADE_COMPLETE"};
constexpr const char* ENDS[] = {"levelComplete", "levelFail"};
constexpr int MOVES_WITHOUT_A_LIMIT = 30;

Ref<match3::FieldBuilderDO> builderFor(const match3::DataSources& level) {
    const auto builderDO = std::make_shared<match3::FieldBuilderDO>(level);
    builderDO->hand = false;
    return builderDO;
}

board_view::BoardLook lookOf(const match3::DataSources& level) {
    return {assets::AssetManager::getTexture(fmt::format("misc/level_backgrounds/back_{}", level.backgroundId)),
            std::string(LevelScreen::FONT)};
}

Ref<display::TextField> createText(float size) {
    const auto text = make<display::TextField>(700.0F, HEADER, "", LevelScreen::FONT, size, 0xFFFFFF);
    text->touchable = false;
    text->setStyle(services::TextStyleHelper::createGlow(3, 0x4A2C12));
    text->alignPivot();
    return text;
}

}  // namespace

LevelScreen::LevelScreen(const match3::DataSources& level, context::Context& application,
                         services::SoundManager& sounds, Delegate<void()> next)
    : _sounds(sounds),
      _next(std::move(next)),
      _context(make<match3::GameContextConfig>(application)),
      _field(match3::FieldBuilder().create(builderFor(level), _context->injector())),
      _board(board_view::createGraphics(_context->injector(), lookOf(level), sounds, *this)),
      _goals(createText(26)),
      _veil(make<display::Quad>(1.0F, 1.0F, 0x000000)),
      _end(createText(44)) {}

void LevelScreen::construct() {
    addChild(_board);
    addChild(_words);
    _words->addChild(_goals);
    events::EventDispatcher& ed = *_context->injector().get<events::EventDispatcher>();
    for (const char* change : CHANGES) {
        ed.addEventListener(change, {this, &LevelScreen::onProgress});
    }
    for (const char* end : ENDS) {
        ed.addEventListener(end, {this, &LevelScreen::onEnd});
    }
    start();
}

void LevelScreen::start() {
    LevelCounter& counter = *_field->getCounter();
    const auto* const moves = _context->injector().get<match3::FieldBuilderDO>()->getRequirementByType("moves");
    counter.mode = moves ? "modeMoves" : "";
    counter.setCounterValue("has_moves", moves ? moves->getCount() : MOVES_WITHOUT_A_LIMIT);
    _context->injector().get<match3::InteractionController>()->unlock();
    _context->injector().get<match3::GameTimeline>()->startGame();
}

void LevelScreen::dispose() {
    if (!_context) {
        return;
    }
    events::EventDispatcher& ed = *_context->injector().get<events::EventDispatcher>();
    for (const char* change : CHANGES) {
        ed.removeEventListener(change, {this, &LevelScreen::onProgress});
    }
    for (const char* end : ENDS) {
        ed.removeEventListener(end, {this, &LevelScreen::onEnd});
    }
    _context->injector().get<match3::GameTimeline>()->destroy();
    _field = nullptr;
    std::exchange(_context, nullptr)->dispose();
    Sprite::dispose();
}

void LevelScreen::resize(Point stageSize) {
    _board->resize({MARGIN, HEADER, stageSize.x - 2 * MARGIN, stageSize.y - HEADER - 2 * MARGIN}, stageSize);
    _goals->setX(stageSize.x / 2);
    _goals->setY(HEADER / 2);
    _veil->setScaleX(stageSize.x);
    _veil->setScaleY(stageSize.y);
    _end->setX(stageSize.x / 2);
    _end->setY(stageSize.y / 2);
}

std::string LevelScreen::goals() const {
    const LevelCounter& counter = *_field->getCounter();
    const auto& judge = *_field->levelCompleteController();
    std::string text = fmt::format("Moves {}", counter.getValue("has_moves") - counter.getValue("move_count"));
    for (const Ref<match3::LevelRequirement>& goal : judge.requirements()) {
        if (goal->getType() != "moves") {
            const int reached = std::min(judge.getCount(*goal, counter), goal->getCount());
            text += fmt::format("    {} {}/{}", goal->getKey(), reached, goal->getCount());
        }
    }
    return text;
}

void LevelScreen::onProgress(events::Event& /*event*/) {
    _goals->setText(goals());
}

void LevelScreen::onEnd(events::Event& event) {
    _goals->setText(goals());
    _end->setText(event.type() == "levelComplete" ? "Well played!" : "No more moves");
    _sounds.playSound(event.type() == "levelComplete" ? "win" : "lose");
    _words->addChild(_veil);
    _words->addChild(_end);
    _veil->setAlpha(0);
    tween::to(_veil, 0.5, {{display::ALPHA, 0.5}});
    _veil->addEventListener(TouchEvent::TOUCH, {this, &LevelScreen::onTouch});
}

void LevelScreen::onTouch(display::Event& event) {
    if (static_cast<TouchEvent&>(event).getTouch(_veil.get(), TouchPhase::ENDED)) {
        tween::Delayed::call(0, _next);
    }
}

}  // namespace game::sample
