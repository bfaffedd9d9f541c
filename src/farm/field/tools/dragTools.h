// The tools that the player takes from a panel and drags over the field.
#pragma once

#include <optional>
#include <set>
#include <string_view>

#include "farm/field/tools/BaseTool.h"
#include "platform/base/Hold.h"

namespace game::farm {

struct ContractData;
class FactoryBase;

/// Takes touches from all over the screen, and gives way to the default tool when the finger lifts or a dialog is
/// requested. It hides the cursor then.
class DragTool : public BaseTool {
public:
    void init(BuilderField& field) override;
    void destroy() override;
    bool isGlobal() const override { return true; }
    void processTouchBegan(Point point) override { _lastPoint = point; }
    void processTouchMove(Point point) override;
    void processTouchEnded(Point point) override;

protected:
    /// Called for points on the finger's way that are closer together than beds, however quick it is.
    virtual void passOver(Point /*point*/) {}
    Point onStage(Point point) const;
    void showCursor(std::string_view name, Point point) const;
    /// The factory at the point, the first time that this drag meets it; null for a locked one, and where a lesson
    /// covers the screen.
    Ref<FactoryBase> nextFactoryAt(Point point);

private:
    Hold _hearingDialogs;
    std::optional<Point> _lastPoint;  // of the finger
    std::set<Ref<FactoryBase>> _selected;
};

/// Keeps the field from reacting while a factory's dialog drags a recipe.
class FactoryToolPanel : public DragTool {};

/// Starts a contract in each bed that it passes.
class PlantTool : public DragTool {
public:
    explicit PlantTool(const ContractData& contract) : _contract(contract) {}

    void processTouchBegan(Point point) override;
    void processTouchEnded(Point point) override;

private:
    void passOver(Point point) override;

    const ContractData& _contract;
};

/// Collects from each bed that it passes, or from each tree. The panel gives it out as soon as the finger is on its
/// button. A player who only taps the button keeps the tool for the next touch.
class HarvestTool : public DragTool {
public:
    static constexpr std::string_view SICKLE = "sickle";
    static constexpr std::string_view BASKET = "basket";

    /// What a building with this tag is harvested with: SICKLE, BASKET or nothing.
    static std::string_view cursorName(std::string_view tag);

    /// It harvests buildings of this one's kind.
    explicit HarvestTool(const BuilderObjectBase& building);

    bool checkTouch(const display::Touch& /*touch*/) const override { return true; }
    bool isTakenByTap() const override { return true; }
    void processTouchBegan(Point point) override;
    void processTouchHover(Point point) override { processTouchMove(point); }
    void processTouchEnded(Point point) override;

private:
    void passOver(Point point) override;

    std::string_view _cursorName;
    Point _touchStart;  // on the stage
    /// Whether the touch on the panel's button is still to end.
    bool _isOnButton = true;
};

}  // namespace game::farm
