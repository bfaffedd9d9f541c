#pragma once

#include <functional>
#include <vector>

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/text/TextField.h"
#include "display/tree/Sprite.h"
#include "flow/GameState.h"
#include "shell/states/StateIds.h"
#include "ui/scroll/UIScrollController.h"

namespace game::devtools {

/// A stress test of the board's pooled armatures: it fills the screen with up to thousands of copies of one animation.
class PerfomanceTestState : public flow::GameState {
public:
    std::string_view stateName() const override { return shell::StateIds::PERFORMANCE_TEST; }
    display::DisplayObjectContainer* container() const override { return _container.get(); }

    void createLoadTasks(flow::UltimateStateLoader& loader) override;
    void start() override;
    void resize() override;
    void stop() override;
    void dispose() override;

private:
    Ref<display::DisplayObject> createButton(std::string_view text, const Rectangle& place, float fontSize,
                                             std::function<void()> action);
    Ref<display::TextField> createText(std::string_view name, float width, float height, float fontSize);
    void createAnimations();
    void removeView();

    const std::vector<std::string>& animations() const;
    std::string currentAnimation() const;
    void selectAnim(const std::string& id);
    void stepAnim(int by);
    void addSprites(int count, bool center = false);
    void clearItems();
    void showCount();

    Ref<display::DisplayObject> _background;
    Ref<display::Sprite> _container;
    Ref<display::Sprite> _containerUI;
    Ref<display::TextField> _objectCount;
    Ref<display::TextField> _animName;
    Ref<display::DisplayObject> _toggleList;
    Ref<display::DisplayObject> _nextAnim;
    Ref<display::DisplayObject> _prevAnim;
    Ref<ui::UIScrollController> _animationsListsScroll;
    std::vector<board_view::ArmaturePoolObject> _armatures;
    std::string _currentAnimationID;
    int _curAnimIndex = 0;
};

}  // namespace game::devtools
