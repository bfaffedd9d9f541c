#include "dialogs/farm/storage/DovizudivStorageItem.h"

#include "widgets/rewards/timesText.h"

namespace game::dialogs {

const ClassInfo& DovizudivStorageItem::info() {
    static const ClassInfo info = ClassInfo::of<DovizudivStorageItem, UIScrollableItem>("dialogs.DovizudivStorageItem")
                                      .bind(&DovizudivStorageItem::_containerItem, "ContainerItem");
    return info;
}

void DovizudivStorageItem::construct() {
    UIScrollableItem::construct();
    build("StorageItemBlock");
    const bool isFilled = !_itemName.empty();
    getElement("StorageItemBg")->setVisible(isFilled);
    getElement("StorageItemEmptyBg")->setVisible(!isFilled);
    _containerItem->targetSize(150, 150);
    _isUpdateImagePending = isFilled;
    if (isFilled) {
        setName(_itemName);
        initTouch();
        takesDoubleClicks = false;
    }
    hide();
}

void DovizudivStorageItem::setCount(int count) {
    _count = count;
    setTfObjectText(getTextField("tfCount"), widgets::timesText(count), count >= 2);
}

void DovizudivStorageItem::show() {
    UIScrollableItem::show();
    if (std::exchange(_isUpdateImagePending, false)) {
        _containerItem->updateByName(_itemName);
    }
}

}  // namespace game::dialogs
