// The dialogs about one collection, or one of its items.
#pragma once

#include "dialogs/farm/collections/CollectionDetailsDialog.h"
#include "dialogs/farm/collections/collectionKeys.h"
#include "ui/elements/UIProgressBar.h"

namespace game::dialogs {

/// A collection that the player hasn't completed yet.
class DovizudivCollectionInfoDialog : public CollectionDetailsDialog {
public:
    DovizudivCollectionInfoDialog()
        : CollectionDetailsDialog("PopupCollectionEmpty", "collectionEmptyDialog", "CollectionEmptyDialog") {}

private:
    void initialize() override;
};

/// An item: how rare it is and, unless the player has enough of it, where it is found.
class DovizudivCollectionItemInfoDialog : public CollectionDetailsDialog {
public:
    DovizudivCollectionItemInfoDialog()
        : CollectionDetailsDialog("PopupCollectionItem", "collectionItemDialog", "CollectionItemDialog") {}

private:
    void initialize() override;
    void showWhereToFind(const farm::BuildingDO& item);
};

/// One level of a collection, in the upgrade dialog.
class CollectionLevelBlock : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setCollectionData(const farm::Collection& collection);

private:
    ui::UIProgressBar* _progress = nullptr;
};

/// A completed level beside the next one.
class DovizudivCollectionUpgradeDialog : public CollectionDetailsDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivCollectionUpgradeDialog()
        : CollectionDetailsDialog("PopupPerkUpgrade", "collectionUpgradeDialog", "CollectionUpgradeDialog") {}

private:
    void initialize() override;

    CollectionLevelBlock* _blockCurrentLevel = nullptr;
    CollectionLevelBlock* _blockNextLevel = nullptr;
};

class DovizudivCollectionMaxLevelDialog : public CollectionDetailsDialog {
public:
    DovizudivCollectionMaxLevelDialog()
        : CollectionDetailsDialog("PopupCollectionMaxLv", "collectionMaxLv", "CollectionMaxLv") {}

private:
    void initialize() override;
};

/// Celebrates a completed level. A tap anywhere but on its info button closes it.
class DovizudivCollectionCompletedDialog : public NoticeDialog {
public:
    DovizudivCollectionCompletedDialog()
        : NoticeDialog("PopupCollectionCompleted", "collectionCompletedDialog", "CollectionCompletedDialog") {}

private:
    void initialize() override;
    void onAnyTouch(display::TouchEvent& event);
};

/// How runes lead to collections, in three pictures.
class DovizudivHintRunesDialog : public NoticeDialog {
public:
    DovizudivHintRunesDialog()
        : NoticeDialog(ui::TemplateVariants::both("PopupHintRunes"), "hintRunesDialog", "HintRunesDialog") {}

private:
    void initialize() override;
};

}  // namespace game::dialogs
