#pragma once

#include "ui/scroll/ScrollableItem.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// A tile of the storage: a resource with its count or, without a name, an empty shelf. It loads its icon when it first
/// comes into view.
class DovizudivStorageItem : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit DovizudivStorageItem(std::string itemName = {}) : _itemName(std::move(itemName)) {}
    void construct() override;

    const std::string& itemName() const { return _itemName; }
    /// -1 for an empty tile.
    int count() const { return _count; }
    void setCount(int count);

    Point getGridGap() const override { return isPortrait() ? Point{40, 40} : Point{32, 30}; }
    void show() override;

private:
    widgets::MetagameIconConinater* _containerItem = nullptr;
    std::string _itemName;
    int _count = -1;
    bool _isUpdateImagePending = false;
};

}  // namespace game::dialogs
