#pragma once

#include "farm/field/tools/BaseTool.h"

namespace game::farm {

/// The field's default tool. Every touch sends the heroine towards it, and a tap selects and clicks the object under
/// the finger.
class DiderMetaSelectTool : public BaseTool {
public:
    void destroy() override;

    void processTouchBegan(Point point) override;
    void processClick(Point point) override;
    void processClickUI(display::DisplayObject& element) override;

    /// Puts the one arrow of the field on the building.
    void highlightBuilding(BuilderObjectBase& building, std::string_view reason,
                           std::optional<Point> deltaPosition = {}) override;
    void removeHighlight() const;
};

}  // namespace game::farm
