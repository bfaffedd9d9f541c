#pragma once

#include "farm/field/tools/BaseTool.h"
#include "farm/field/tools/toolMenus.h"

namespace game::farm {

/// Selects an object by its footprint, for rearranging the farm. The player's own tool is DiderMetaSelectTool.
class SelectTool : public BaseTool {
public:
    /// A menu is shown while an object is selected, and offers to move or remove it.
    explicit SelectTool(Ref<SelectToolUI> menu = nullptr) : _ui(std::move(menu)) {}

    void init(BuilderField& field) override;
    void destroy() override;
    void processTouchEnded(Point point) override;

    const Ref<BuilderObjectBase>& currentSelected() const { return _currentSelected; }

private:
    void select(Ref<BuilderObjectBase> object);
    void onMoveClick();
    void onDestroyClick();

    Ref<SelectToolUI> _ui;
    Ref<BuilderObjectBase> _currentSelected;
};

}  // namespace game::farm
