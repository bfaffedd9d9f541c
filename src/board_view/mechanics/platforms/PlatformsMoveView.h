#pragma once

#include <vector>

#include "board_view/mechanics/platforms/CellAnimator.h"
#include "match3/mechanics/platforms/PlatformViewActions.h"
#include "platform/context/Injector.h"

namespace game::match3 {
class BoardViews;
class FieldTable;
}  // namespace game::match3

namespace game::board_view {

class FieldWrapper;

/// Shows the moves of platforms: slides each of their cells with a CellAnimator, and then draws the board in its new
/// shape.
class PlatformsMoveView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    /// A layer whose marks stay on the board unless a platform's settings say that it carries them.
    struct Fixture {
        BaseCellLayer* layer;
        bool match3::PlatformData::* isCarried;
    };

    void initialise();
    void preDestroy();
    void move(const match3::PlatformsMoveViewAction& action);
    void prepareBoard();
    void updateUnionView(const match3::Platform& platform);
    void moveTween(const match3::Platform& platform);
    std::vector<BaseCellLayer*> movedLayers(const match3::PlatformData& data) const;
    void completeTimeLine(const match3::PlatformsMoveViewAction::End& end);

    template <class Layer>
    Layer& layer() const {
        return *_injector->get<Layer>();
    }

    context::Injector* _injector = nullptr;
    match3::BoardViews* _views = nullptr;
    match3::FieldTable* _table = nullptr;
    FieldWrapper* _fieldWrapper = nullptr;

    std::vector<Fixture> _fixtures;
    std::vector<Ref<CellAnimator>> _animators;
    bool _glowed = false;
};

}  // namespace game::board_view
