#pragma once

#include "assets/CoreLoaderBase.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/rewards/IItemCount.h"

namespace game::widgets {

/// A reward's picture with its amount, around the widget's origin. The subclasses differ in their template.
class ItemCount : public ui::UIConstructor, public IItemCount {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    DisplayObject& asDisplayObject() override { return *this; }

    /// A count of 0 or less leaves the text as it is.
    virtual void setContent(int count, const std::string& iconName, CountType type = CountType::Auto);
    void glow(bool on);

protected:
    virtual void setup();
    virtual const char* getTemplateName() const { return "SaleItem"; }
    virtual void initIcon(const std::string& iconName);
    virtual std::string getIcon(const std::string& iconName) const;
    virtual void updateText(const std::string& text) { _tfCount->setText(text); }

    display::TextField* _tfCount = nullptr;
    DisplayObjectContainer* _iconContainer = nullptr;
    const char* _iconAtlas = assets::CoreLoaderBase::DIALOGS_ATLAS;
};

class ItemCountLong : public ItemCount {
protected:
    const char* getTemplateName() const override { return "SaleItemBackLong"; }
};

class ItemCountRewardShop : public ItemCount {
protected:
    const char* getTemplateName() const override { return "RewardShopItem"; }
};

class ItemCountWithBack : public ItemCount {
protected:
    const char* getTemplateName() const override { return "SaleItemBack"; }
};

class ItemCountWithCircle : public ItemCount {
protected:
    const char* getTemplateName() const override { return "SaleBlockCoins"; }
};

/// Shows a level's goal, which is named by its key in RequirementsIconsHelper.
class RequirementCount : public ItemCount {
public:
    RequirementCount() { _iconAtlas = assets::CoreLoaderBase::UI_ATLAS; }

protected:
    std::string getIcon(const std::string& iconName) const override;
};

/// Shows a level's goal, which is named by its picture.
class RequirementItemWithBack : public ItemCount {
public:
    RequirementItemWithBack() { _iconAtlas = assets::CoreLoaderBase::UI_ATLAS; }

protected:
    const char* getTemplateName() const override { return "TargetItem"; }
    std::string getIcon(const std::string& iconName) const override { return iconName; }
};

}  // namespace game::widgets
