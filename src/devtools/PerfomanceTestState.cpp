#include "devtools/PerfomanceTestState.h"

#include <fmt/format.h>

#include <numbers>

#include "board_view/graphics/ArmaturePool.h"
#include "board_view/graphics/StoneAssets.h"
#include "display/drawing/Quad.h"
#include "flow/loading/UltimateStateLoader.h"
#include "flow/loading/loadTasks.h"
#include "platform/base/random.h"
#include "services/logs/TimeMeter.h"
#include "services/scenery/TextStyleHelper.h"
#include "shell/Repository.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::devtools {

using display::DisplayObject;
using display::TextField;

namespace {

constexpr int PLAY_FOREVER = 0;
constexpr float LIST_STEP = 32;

const board_view::ArmaturePool& armaturePool() {
    return *board_view::StoneAssets::getInstance()->armatures();
}

Point stageSize() {
    const shell::Repository& repository = *shell::Repository::getInstance();
    return {static_cast<float>(repository.stageWidth()), static_cast<float>(repository.stageHeight())};
}

void moveTo(DisplayObject& object, float x, float y) {
    object.setX(x);
    object.setY(y);
}

void scatter(DisplayObject& object) {
    moveTo(object, stageSize().x * static_cast<float>(randomDouble()),
           stageSize().y * static_cast<float>(randomDouble()));
}

}  // namespace

void PerfomanceTestState::createLoadTasks(flow::UltimateStateLoader& loader) {
    loader.createTask<flow::LoadEffectsAtlasCore>();
    loader.createTask<flow::LoadStoneAssets>();
    loader.createTask<flow::WarmUpArmaturePool>();
    loader.createTask<flow::PrepareFriendStoneAssets>();
}

void PerfomanceTestState::start() {
    GameState::start();
    _background = make<display::Quad>(1.0F, 1.0F, 0x000000);
    _container = make<display::Sprite>();
    _containerUI = make<display::Sprite>();
    _containerUI->setName("PerfomanceTest");
    for (const auto& view : std::initializer_list<Ref<DisplayObject>>{_background, _container, _containerUI}) {
        shell::ApplicationLayers::getInstance()->fieldLayer->addChild(view);
    }

    _nextAnim = createButton(">", {0, 0, 32, 32}, 30, [this] { stepAnim(1); });
    _prevAnim = createButton("<", {0, 0, 32, 32}, 30, [this] { stepAnim(-1); });
    createButton("+\n1", {10, 40, 48, 48}, 30, [this] { addSprites(1); });
    createButton("+\n100", {10, 94, 48, 48}, 30, [this] { addSprites(100); });
    createButton("+\n1000", {10, 148, 48, 48}, 30, [this] {
        services::TimeMeter::start("Create 1000");
        addSprites(1000);
        services::TimeMeter::end("Create 1000");
    });
    createButton("V", {10, 202, 48, 48}, 30, [this] { _container->setVisible(!_container->visible()); });
    createButton("C", {10, 256, 48, 48}, 30, [this] { clearItems(); });
    _toggleList = createButton("List", {0, 0, 200, 40}, 30,
                               [this] { _animationsListsScroll->setVisible(!_animationsListsScroll->visible()); });
    _animName = createText("AnimName", 200, 20, 14);
    _objectCount = createText("ObjectCount", 300, 25, 16);
    _objectCount->setHAlign("left");
    moveTo(*_objectCount, 10, 10);

    createAnimations();
    resize();
    selectAnim("super");
}

void PerfomanceTestState::stop() {
    removeView();
    GameState::stop();
}

void PerfomanceTestState::dispose() {
    removeView();
    GameState::dispose();
}

void PerfomanceTestState::removeView() {
    _armatures.clear();
    if (_container) {
        _background->removeFromParent(true);
        _containerUI->removeFromParent(true);
        std::exchange(_container, nullptr)->removeFromParent(true);
    }
}

Ref<DisplayObject> PerfomanceTestState::createButton(std::string_view text, const Rectangle& place, float fontSize,
                                                     std::function<void()> action) {
    const auto label = make<TextField>(place.width, place.height, text, TextField::FALLBACK_FONT, fontSize, 0x000000);
    label->setAutoScale(true);
    const auto button = make<ui::UISimpleButton>();
    button->setName(text);
    button->addChild(make<display::Quad>(place.width, place.height, 0xFFFFFF));
    button->addChild(label);
    moveTo(*button, place.x, place.y);
    ui::whenClicked(this, button.get(), std::move(action));
    return _containerUI->addChild(button);
}

Ref<TextField> PerfomanceTestState::createText(std::string_view name, float width, float height, float fontSize) {
    const auto text = make<TextField>(width, height, "", TextField::FALLBACK_FONT, fontSize, 0xFFFFFF);
    text->setName(name);
    text->setStyle(services::TextStyleHelper::createGlow(4, 0x000000));
    _containerUI->addChild(text);
    return text;
}

void PerfomanceTestState::createAnimations() {
    _animationsListsScroll = make<ui::UIScrollController>();
    _containerUI->addChild(_animationsListsScroll);
    _animationsListsScroll->manualInit();
    _animationsListsScroll->setHasClipRect(true);
    _animationsListsScroll->container().enableTextBatch(true);
    float y = 0;
    for (const auto& entry : armaturePool().poolConfig()) {
        const std::string id = entry.first;
        _animationsListsScroll->addChildToContainer(
            createButton(id, {10, y, 180, 30}, 15, [this, id] { selectAnim(id); }));
        y += LIST_STEP;
    }
    _animationsListsScroll->activate();
}

void PerfomanceTestState::resize() {
    if (!_container) {
        return;
    }
    const auto [width, height] = stageSize();
    _background->setScaleX(width);
    _background->setScaleY(height);
    moveTo(*_animName, width / 2 - 100, 10);
    moveTo(*_nextAnim, width / 2 + 105, 10);
    moveTo(*_prevAnim, width / 2 - 105 - 32, 10);
    moveTo(*_toggleList, width - _toggleList->width() - 10, 10);
    moveTo(*_animationsListsScroll, width - 210, 55);
    _animationsListsScroll->viewportSetTo({0, 0, 200, height - 100});
    _animationsListsScroll->updateContentSize(
        {0, 0, 200, LIST_STEP * static_cast<float>(armaturePool().poolConfig().size())});
    for (const board_view::ArmaturePoolObject& copy : _armatures) {
        scatter(copy.display());
    }
}

const std::vector<std::string>& PerfomanceTestState::animations() const {
    return armaturePool().config(_currentAnimationID).animations;
}

std::string PerfomanceTestState::currentAnimation() const {
    return animations().empty() ? _currentAnimationID : animations()[_curAnimIndex];
}

void PerfomanceTestState::selectAnim(const std::string& id) {
    _curAnimIndex = 0;
    _currentAnimationID = id;
    _nextAnim->setVisible(animations().size() > 1);
    _prevAnim->setVisible(animations().size() > 1);
    clearItems();
    addSprites(1, true);
}

void PerfomanceTestState::stepAnim(int by) {
    const int count = static_cast<int>(animations().size());
    _curAnimIndex = (_curAnimIndex + by + count) % count;
    _animName->setText(currentAnimation());
    for (board_view::ArmaturePoolObject& copy : _armatures) {
        copy.play(currentAnimation(), PLAY_FOREVER);
    }
}

void PerfomanceTestState::addSprites(int count, bool center) {
    _animName->setText(currentAnimation());
    try {
        for (int added = 0; added < count; ++added) {
            board_view::ArmaturePoolObject copy(_currentAnimationID, *_container);
            copy.play(currentAnimation(), PLAY_FOREVER);
            if (center) {
                moveTo(copy.display(), stageSize().x / 2, stageSize().y / 2);
            } else {
                scatter(copy.display());
                copy.display().setRotation(static_cast<float>(randomDouble() * 2 * std::numbers::pi));
            }
            _armatures.push_back(std::move(copy));
        }
    } catch (const std::exception&) {
        _animName->setText("Error");
    }
    showCount();
}

void PerfomanceTestState::clearItems() {
    _armatures.clear();
    showCount();
}

void PerfomanceTestState::showCount() {
    _objectCount->setText(fmt::format("Objects count: {}", _armatures.size()));
}

}  // namespace game::devtools
