#include "tests/game/monkey/Monkey.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>
#include <sstream>
#include <thread>

#include "board_view/field/FieldWrapper.h"
#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "flow/StateManager.h"
#include "flow/tutorial/TutorialView.h"
#include "match3/ai/HintsManager.h"
#include "platform/base/random.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Web.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/MapState.h"
#include "services/logs/FileLogExtension.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/tutorial/Pupil.h"
#include "tests/support/heap.h"
#include "ui/dialogs/DialogWindowClickAreaClose.h"

namespace game::test {

using display::DisplayObject;
using display::Scenery;

namespace {

constexpr double LONGEST_SILENCE = 60;  // the flights and the bonus after a level take up to half of it
constexpr double LONGEST_SAME_SCREEN = 240;

/// Errors that tell of what the monkey does, and not of a fault.
constexpr std::string_view EXPECTED_ERRORS[] = {
    "logInOutAndShowDialog :: don't tap too fast!",
    R"("code":1503)",                 // the game is offline
    "no reward is due",               // the reply to the first claim was lost
    "sendGiftToFriend server error",  // the connection was lost meanwhile
};

bool listens(const DisplayObject& object) {
    const auto* const element = dynamic_cast<const ui::UIElement*>(&object);
    return object.hasEventListener(display::TouchEvent::TOUCH) && (!element || element->enabled());
}

/// The innermost object that hears of a touch there; null where touches are lost.
DisplayObject* listenerAt(Point point) {
    DisplayObject* hit = Scenery::current->stage()->hitTest(point, true);
    while (hit && !listens(*hit)) {
        hit = hit->parent();
    }
    if (!hit || !hit->parent()) {
        return nullptr;  // the stage itself always listens
    }
    const bool isOverlay = dynamic_cast<const flow::TutorialViewBlocker*>(hit);
    return isOverlay && !Pupil::isAsked() ? nullptr : hit;
}

void collectListeners(DisplayObject& object, std::vector<DisplayObject*>& found) {
    if (!object.visible()) {
        return;
    }
    if (object.parent() && listens(object)) {
        found.push_back(&object);
    }
    if (const auto* const container = dynamic_cast<const display::DisplayObjectContainer*>(&object)) {
        for (int i = 0; i < container->numChildren(); ++i) {
            collectListeners(*container->getChildAt(i), found);
        }
    }
}

Point centerOf(DisplayObject& object) {
    return object.getBounds(Scenery::current->stage().get()).center();
}

bool isInSight(Point point) {
    const display::Stage& stage = *Scenery::current->stage();
    return Rectangle(0, 0, static_cast<float>(stage.stageWidth), static_cast<float>(stage.stageHeight)).contains(point);
}

/// All objects that a touch in their middle would reach.
std::vector<DisplayObject*> touchableObjects() {
    std::vector<DisplayObject*> found;
    collectListeners(*Scenery::current->stage(), found);
    std::erase_if(found, [](DisplayObject* object) {
        const Point center = centerOf(*object);
        return !isInSight(center) || listenerAt(center) != object;
    });
    return found;
}

std::string pathOf(const DisplayObject& object) {
    std::string path;
    int names = 0;
    for (const DisplayObject* at = &object; at && names < 3; at = at->parent()) {
        if (!at->name().empty()) {
            path = path.empty() ? at->name() : at->name() + "." + path;
            ++names;
        }
    }
    return path;
}

Point placeOf(const farm::BuilderObjectBase& object) {
    return FarmGame::onStage({object.isoX + object.isoWidth / 2, object.isoY + object.isoLength / 2});
}

std::string textOf(Point point) {
    return fmt::format("{:.0f},{:.0f}", point.x, point.y);
}

bool isGameStarted() {
    const shell::Repository* const repository = shell::Repository::getInstance();
    return repository && repository->gameStarted;
}

bool hasDialog() {
    return ui::DialogManager::getInstance().currentWindow() != nullptr;
}

/// Whether touches are kept away although no dialog is open.
bool isVeiled() {
    return !hasDialog() && shell::ApplicationLayers::getInstance()->clickBlocker->numChildren() > 0;
}

bool answers() {
    constexpr int STEPS = 24;
    if (!Scenery::current || !isGameStarted() || isVeiled()) {
        return false;
    }
    const auto* const dialog = ui::DialogManager::getInstance().currentWindow();
    if (dialog && dialog->opened() && dynamic_cast<const ui::DialogWindowClickAreaClose*>(dialog)) {
        return true;  // it listens to the stage
    }
    const display::Stage& stage = *Scenery::current->stage();
    for (int i = 0; i < STEPS * STEPS; ++i) {
        const float x = (static_cast<float>(i % STEPS) + 0.5F) / STEPS;
        const float y = (static_cast<float>(i / STEPS) + 0.5F) / STEPS;
        if (listenerAt({x * static_cast<float>(stage.stageWidth), y * static_cast<float>(stage.stageHeight)})) {
            return true;
        }
    }
    return false;
}

/// A text that changes whenever the game makes progress.
std::string describeScreen() {
    if (!isGameStarted()) {
        return "starting";
    }
    const flow::GameState* const state = flow::StateManager::getInstance().currentState();
    const auto* const dialog = ui::DialogManager::getInstance().currentWindow();
    const player::TutorialActionsData* const action = Pupil::currentAction();
    return fmt::format("{} {} with {}, {}, {} moves left, {} coins", state ? state->stateName() : "no state",
                       static_cast<const void*>(state), dialog ? dialog->name() : "no dialog",
                       action ? "lesson " + action->actionType : "no lesson",
                       LevelPlayer::state() ? LevelPlayer::movesLeft() : 0, player::User::instance().currency().coins);
}

}  // namespace

Monkey::Monkey(RunningGame& game, unsigned seed, const StandInProcess* server)
    : _game(game), _server(server), _random(seed) {
    seedRandom(seed);
    _heapAtStart = heapInUse();
}

void Monkey::play(double seconds) {
    constexpr int ACTIONS_BETWEEN_RESTS = 20;
    const double end = time() + seconds;
    expectAnAnswer();
    while (time() < end) {
        for (int i = 0; i < ACTIONS_BETWEEN_RESTS; ++i) {
            actAnyhow();
            wait(isOneIn(10) ? below(40) / 10.0 : below(15) / 60.0);
            expectNoErrors();
        }
        expectAnAnswer();
        expectChanges();
    }
}

void Monkey::actAnyhow() {
    static constexpr Action ACTIONS[] = {
        {250, &Monkey::tapSomething}, {40, &Monkey::tapAnywhere},      {40, &Monkey::dragSomething},
        {60, &Monkey::closeDialog},   {200, &Monkey::playBoard},       {30, &Monkey::swapStones},
        {150, &Monkey::followLesson}, {60, &Monkey::chooseLevel},      {150, &Monkey::useFarm},
        {30, &Monkey::pressBack},     {60, &Monkey::useKeyboard},      {5, &Monkey::turnWheel},
        {5, &Monkey::pinch},          {15, &Monkey::useThreeFingers},  {8, &Monkey::resize},
        {4, &Monkey::leaveForAWhile}, {15, &Monkey::changeConnection}, {3, &Monkey::restart},
    };
    static const int sum = std::accumulate(std::begin(ACTIONS), std::end(ACTIONS), 0,
                                           [](int before, const Action& action) { return before + action.weight; });
    if (isBoredByDialog() && ((isOneIn(2) && tapDialogButton("Play")) || closeDialog())) {
        return;
    }
    const Action* action = nullptr;
    do {
        int choice = below(static_cast<size_t>(sum));
        action = ACTIONS;
        while (choice >= action->weight) {
            choice -= action++->weight;
        }
    } while (isGameStarted() && !(this->*action->act)());
}

/// Whether the monkey leaves the dialog. This gets likelier with each action in dialogs of this name, so that it
/// doesn't spend all its time in the settings.
bool Monkey::isBoredByDialog() {
    constexpr int ACTIONS_UNTIL_BORED = 10;
    const auto* const dialog = isGameStarted() ? ui::DialogManager::getInstance().currentWindow() : nullptr;
    return dialog && below(static_cast<size_t>(++_actionsInDialogs[dialog->name()])) > ACTIONS_UNTIL_BORED;
}

Point Monkey::anyPoint() {
    const display::Stage& stage = *Scenery::current->stage();
    return {static_cast<float>(below(static_cast<size_t>(stage.stageWidth))),
            static_cast<float>(below(static_cast<size_t>(stage.stageHeight)))};
}

// Touches.

/// Taps the dialog's button whose name has this part.
bool Monkey::tapDialogButton(std::string_view name) {
    if (!hasDialog()) {
        return false;
    }
    const std::vector<DisplayObject*> objects = touchableObjects();
    const auto hasName = [name](const DisplayObject* object) { return object->name().find(name) != std::string::npos; };
    const auto button = std::ranges::find_if(objects, hasName);
    if (button == objects.end()) {
        return false;
    }
    say("tap " + pathOf(**button));
    _game.tapAt(centerOf(**button));
    return true;
}

bool Monkey::tapSomething() {
    const std::vector<DisplayObject*> objects = touchableObjects();
    if (objects.empty()) {
        return false;
    }
    DisplayObject& object = *anyOfNew(objects, [](const DisplayObject* each) { return pathOf(*each); });
    const Point center = centerOf(object);
    say(fmt::format("tap {} at {}", pathOf(object), textOf(center)));
    for (int taps = isOneIn(10) ? 2 : 1; taps > 0; --taps) {
        _game.tapAt(center);
    }
    return true;
}

bool Monkey::tapAnywhere() {
    const Point point = anyPoint();
    say("tap at " + textOf(point));
    _game.tapAt(point);
    return true;
}

bool Monkey::dragSomething() {
    const std::vector<DisplayObject*> objects = touchableObjects();
    const Point from = objects.empty() || isOneIn(2) ? anyPoint() : centerOf(*anyOf(objects));
    const Point to = objects.empty() || isOneIn(2) ? anyPoint() : centerOf(*anyOf(objects));
    say(fmt::format("drag from {} to {}", textOf(from), textOf(to)));
    _game.drag(from, to);
    return true;
}

/// Makes some moves as the hints suggest, so that levels come to their end.
bool Monkey::playBoard() {
    constexpr double LONGEST_WAIT = 10;
    if (!LevelPlayer::isBoardReady()) {
        return false;
    }
    say("play");
    for (int moves = 1 + below(8); moves > 0 && _game.player().waitFor(&LevelPlayer::isBoardReady, LONGEST_WAIT);
         --moves) {
        if (const match3::Combination* hint = LevelPlayer::get<match3::HintsManager>().getBestCombination()) {
            LevelPlayer(_game).make(*hint);
        }
    }
    return true;
}

/// Swaps two stones, whether or not the board is ready for it.
bool Monkey::swapStones() {
    static constexpr match3::Position DIRECTIONS[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    if (!LevelPlayer::state()) {
        return false;
    }
    const match3::Position cell{below(9), below(9)};
    const match3::Position direction = anyOf(DIRECTIONS);
    const board_view::FieldWrapper& board = *LevelPlayer::state()->getGameField();
    say(fmt::format("swap cell {}, {} by {}, {}", cell.x, cell.y, direction.x, direction.y));
    _game.drag(board.cellToGlobal(cell.x, cell.y), board.cellToGlobal(cell.x + direction.x, cell.y + direction.y));
    return true;
}

bool Monkey::followLesson() {
    if (!Pupil::isAsked()) {
        return false;
    }
    say("do what the lesson shows");
    Pupil(_game).act();
    return true;
}

/// Taps the newest level in most cases, and otherwise an earlier one.
bool Monkey::chooseLevel() {
    const auto* const map = dynamic_cast<const screens::MapState*>(flow::StateManager::getInstance().currentState());
    if (!map || !flow::StateManager::getInstance().isStateStarted() || hasDialog()) {
        return false;
    }
    const int last = player::M3User::instance().findLastLevelOnLocation(map->location()->location);
    const int level = std::max(1, last - (isOneIn(3) ? below(15) : 0));
    DisplayObject* const marker = map->locationView().findLabelOrEvent(level);
    if (!marker) {
        return false;
    }
    say(fmt::format("choose level {}", level));
    _game.tapAt(centerOf(*marker));
    return true;
}

/// Taps an object of the farm, or drags something there, such as seeds or the sickle.
bool Monkey::useFarm() {
    const farm::BuilderField* const field = farm::BuilderField::instance();
    if (!field || (hasDialog() && !isOneIn(10))) {
        return false;
    }
    std::vector<Ref<farm::BuilderObjectBase>> inSight = field->allObjects();
    std::erase_if(inSight, [&](const auto& each) { return !isInSight(placeOf(*each)); });
    if (inSight.empty()) {
        return false;
    }
    const farm::BuilderObjectBase& object = *anyOfNew(inSight, [](const auto& each) { return each->info().tag; });
    const Point place = placeOf(object);
    const std::vector<DisplayObject*> objects = touchableObjects();
    if (objects.empty() || !isOneIn(4)) {
        say(fmt::format("tap the farm's {} at {}", object.info().tag, textOf(place)));
        _game.tapAt(place);
        return true;
    }
    DisplayObject& dragged = *anyOf(objects);
    say(fmt::format("drag {} to the farm's {}", pathOf(dragged), object.info().tag));
    _game.drag(centerOf(dragged), place);
    return true;
}

bool Monkey::pinch() {
    say("pinch");
    Player& hand = _game.player();
    const auto width = static_cast<float>(hand.game().screen().width());
    const auto height = static_cast<float>(hand.game().screen().height());
    const float direction = isOneIn(2) ? 1 : -1;
    for (int step = 0; step < 6; ++step) {
        const float offset = width * (0.25F + direction * 0.03F * static_cast<float>(step));
        hand.touch({width / 2 - offset, height / 2}, 0);
        hand.touch({width / 2 + offset, height / 2}, 1);
    }
    hand.lift(0);
    hand.lift(1);
    return true;
}

/// Taps and drags up to three things at once.
bool Monkey::useThreeFingers() {
    const std::vector<DisplayObject*> objects = touchableObjects();
    std::vector<std::pair<Point, Point>> paths;
    std::string places;
    for (int finger = 0; finger < 3; ++finger) {
        const Point from = objects.empty() || isOneIn(4) ? anyPoint() : centerOf(*anyOf(objects));
        const Point to = isOneIn(2) ? from : anyPoint();
        paths.emplace_back(from, to);
        places += fmt::format(" from {} to {}", textOf(from), textOf(to));
    }
    say("drag three fingers" + places);
    _game.dragFingers(paths);
    return true;
}

// Keys and the wheel.

bool Monkey::pressBack() {
    say("press Back");
    _game.player().press(engine::Key::Escape);
    return true;
}

bool Monkey::useKeyboard() {
    static constexpr const char* TEXTS[] = {"a", "Farmer", "Ёжик", " ", "\"}{\\", "12345678901234567890", "🐒"};
    static constexpr engine::Key KEYS[] = {engine::Key::Return,    engine::Key::Backspace, engine::Key::Left,
                                           engine::Key::Delete,    engine::Key::Home,      engine::Key::Tab,
                                           engine::Key::SelectAll, engine::Key::Cut};
    if (!_game.player().game().input().textField()) {
        return false;
    }
    if (isOneIn(3)) {
        say("press a key");
        _game.player().press(anyOf(KEYS));
        return true;
    }
    const std::string text = anyOf(TEXTS);
    say("type " + text);
    _game.player().type(text);
    return true;
}

bool Monkey::turnWheel() {
    const int steps = below(7) - 3;
    say(fmt::format("turn the wheel by {}", steps));
    _game.player().game().input().turnWheel(steps);
    _game.player().frames();
    return true;
}

// What happens around the game.

bool Monkey::resize() {
    static constexpr engine::Vec2 SIZES[] = {{950, 640},  {640, 950}, {1280, 720}, {720, 1280},
                                             {1024, 768}, {360, 640}, {2000, 900}, {540, 1200}};
    const engine::Vec2 size = anyOf(SIZES);
    say(fmt::format("resize to {} x {}", size.x, size.y));
    if (isOneIn(3)) {
        _game.player().game().screen().setSafeInsets({.left = below(60), .top = below(60), .right = 0, .bottom = 20});
    }
    _game.resize(static_cast<int>(size.x), static_cast<int>(size.y));
    return true;
}

bool Monkey::leaveForAWhile() {
    static constexpr int SECONDS[] = {5, 600, 3 * 3600, 5 * 3600, 30 * 3600};
    const int seconds = anyOf(SECONDS);
    say(fmt::format("leave the game for {} s", seconds));
    engine::Engine& engine = _game.player().game();
    engine.input().setForeground(false);
    _game.player().frames();
    engine.clock().setUtcMilliseconds(engine.clock().utcMilliseconds() + seconds * int64_t{1000});
    engine.input().setForeground(true);
    _game.player().frames();
    return true;
}

bool Monkey::changeConnection() {
    static constexpr const char* FAULTS[] = {R"({"drop": "request"})", R"({"drop": "reply"})"};
    if (!_server) {
        return false;
    }
    engine::Web& web = _game.player().game().web();
    if (_isConnected && isOneIn(3)) {
        const int frames = 1 + below(isOneIn(5) ? 300 : 60);
        say(fmt::format("from now on replies take up to {} frames", frames));
        web.setReplyInterval(frames);
        return true;
    }
    if (_isConnected && isOneIn(2)) {
        const std::string fault = anyOf(FAULTS);
        say("server: " + fault);
        _server->script(fault);
        _mayLackRewards = true;
        return true;
    }
    _isConnected = !_isConnected;
    say(_isConnected ? "reconnect" : "disconnect");
    _isConnected ? web.reconnect() : web.cutOff();
    _mayLackRewards = true;
    return true;
}

bool Monkey::restart() {
    if (isOneIn(2)) {
        say("reload");
        shell::Repository::getInstance()->reloadPage();
        wait(below(100) / 10.0);
        return true;
    }
    say("quit and start again");
    const double timeOfThisRun = time();
    _game.quitAndStartAgain();
    _timeOfEarlierRuns = timeOfThisRun;
    _isConnected = true;
    _mayLackRewards = false;
    expectNoLeak();
    return true;
}

// What it expects.

void Monkey::fail(const std::string& fault) const {
    constexpr size_t LENGTH = 8000;
    const std::string log = services::FileLogExtension::instance().memoryLog();
    fmt::print("The end of the game's log:\n{}\n", log.substr(log.size() - std::min(log.size(), LENGTH)));
    _game.picture("monkey");
    throw std::runtime_error(fault);
}

double Monkey::time() const {
    return _timeOfEarlierRuns + engine::Engine::current().clock().sinceStart();
}

void Monkey::wait(double seconds) {
    _game.player().waitFor([] { return false; }, seconds);
}

void Monkey::say(const std::string& action) const {
    fmt::print("{:7.1f} {}\n", time(), action);
    std::fflush(stdout);
}

/// To be called between two runs. Music is freed on another thread.
void Monkey::expectNoLeak() const {
    constexpr size_t CACHES = 5'000'000;
    // A run's log stays in memory, in a text that may take twice its length.
    const size_t kept = CACHES + 2 * services::FileLogExtension::instance().memoryLog().size();
    constexpr int MOST_TRIES = 1000;
    for (int tries = 0; heapInUse() > _heapAtStart + kept; ++tries) {
        if (tries == MOST_TRIES) {
            fail(fmt::format("The game has ended and left {} bytes", heapInUse() - _heapAtStart));
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

void Monkey::expectNoErrors() {
    constexpr size_t LINES_TO_KEEP = 1000;
    std::istringstream errors(_game.log.takeErrors());
    for (std::string error; std::getline(errors, error);) {
        const auto tellsOf = [&error](std::string_view text) { return error.find(text) != error.npos; };
        const bool isLackingReward = _mayLackRewards && tellsOf("currency.coins doesn't match");
        if (!isLackingReward && std::ranges::none_of(EXPECTED_ERRORS, tellsOf)) {
            fail("The game has logged an error: " + error);
        }
    }
    if (std::vector<std::string>& lines = _game.log.lines; lines.size() > 2 * LINES_TO_KEEP) {
        lines.erase(lines.begin(), lines.end() - LINES_TO_KEEP);
    }
}

void Monkey::expectAnAnswer() {
    if (!_game.player().waitFor(&answers, LONGEST_SILENCE)) {
        fail("Nothing takes a touch any more: " + describeScreen());
    }
}

void Monkey::expectChanges() {
    const std::string screen = describeScreen();
    if (std::exchange(_screen, screen) != screen) {
        _timeOfLastChange = time();
    } else if (time() - _timeOfLastChange > LONGEST_SAME_SCREEN) {
        fail(fmt::format("For {} s nothing has changed this: {}", LONGEST_SAME_SCREEN, screen));
    }
}

}  // namespace game::test
