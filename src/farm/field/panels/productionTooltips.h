// The bubbles over the tiles of the field panel and the factory panel. Their origin is the tile's top left corner.
#pragma once

#include <array>

#include "farm/field/panels/MetagamePanelFieldScrolIableItem.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {

/// The base of the bubbles. Each is filled once, when it is made.
class FactoryTooltipBase : public ui::UIConstructor {
public:
    explicit FactoryTooltipBase(Ref<MetagamePanelFieldScrolIableItem> described) : tile(std::move(described)) {}

    /// Moves the origin to a point of the parent. At an edge of the screen the bubble stays inside, and only its tail
    /// goes there.
    void pointAt(Point place);

    const Ref<MetagamePanelFieldScrolIableItem> tile;

protected:
    void build(std::string_view templateName);
    /// The x of the middle line, on which the tail lies.
    float middle() const { return _tailX + _arrow->width() / 2; }
    void stretchAroundMiddle(DisplayObject& element, float width) const;

    display::TextField* _tfName = nullptr;
    DisplayObject* _bg = nullptr;
    DisplayObject* _arrow = nullptr;

private:
    float _tailX = 0;  // as the template has it
};

/// An ingredient, with how many the player has and needs.
class MetagamePanelFactoryTooltipResBlock : public display::DisplayObjectContainer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setCount(const std::string& itemName, int count);
    /// The width from the block's origin to the end of its text.
    float usedWidth() const { return _count->x() + _count->textBounds().width; }

private:
    widgets::MetagameIconConinater* _container = nullptr;
    display::TextField* _count = nullptr;
};

/// What a contract makes, how long that takes, and its first three ingredients.
class MetagamePanelFactoryTooltip : public FactoryTooltipBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using FactoryTooltipBase::FactoryTooltipBase;
    void construct() override;

private:
    /// Each centres its line, and returns its width.
    float showTitle();
    float showIngredients();

    DisplayObject* _title = nullptr;
    display::TextField* _tfTimer = nullptr;
    display::TextField* _tfStorageCount = nullptr;
    DisplayObject* _resBlock = nullptr;
    MetagamePanelFactoryTooltipResBlock* _res1 = nullptr;
    MetagamePanelFactoryTooltipResBlock* _res2 = nullptr;
    MetagamePanelFactoryTooltipResBlock* _res3 = nullptr;
    DisplayObject* _titleBg = nullptr;
    DisplayObject* _lineBg = nullptr;
};

/// The level that a locked contract waits for.
class MetagamePanelFactoryTooltipLocked : public FactoryTooltipBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using FactoryTooltipBase::FactoryTooltipBase;
    void construct() override;

private:
    display::TextField* _tfLevel = nullptr;
};

}  // namespace game::farm
