#pragma once

#include "widgets/menu/OfferButton.h"

namespace game::widgets {

/// The button of the player's current sale. Only an offer for a first payment, or for one after a long time, may be
/// without end.
class UIActionButton : public OfferButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    UIActionButton() { setScalePivot(0, 1); }

    /// Opens the sale's dialog in place of raising Event::TRIGGERED.
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onLangChanged() override;

private:
    bool isOffered() const override;
    double expires() const override;
    std::string getImagesPath() const override;
    void updateTime(float milliseconds) override;

    display::TextField* _tfTitle = nullptr;  // may be null
    DisplayObject* _infiniteSale = nullptr;
    DisplayObject* _saleTextEn = nullptr;
    DisplayObject* _saleTextRu = nullptr;
};

}  // namespace game::widgets
