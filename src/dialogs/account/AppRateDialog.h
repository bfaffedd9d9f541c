#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "ui/input/TextInputWrapper.h"

namespace game::dialogs {

/// Asks for one to five stars. Five lead to the store's page; fewer open a form whose text goes to the server.
/// player::AppRating decides when it may appear.
class AppRateDialog : public NoticeDialog {
public:
    AppRateDialog() : NoticeDialog("PopupGameRate", "appRateDialog") {}

    void dispose() override;
    bool onEscapeButtonClicked() override;

private:
    static constexpr int STARS = 5;

    void initialize() override;
    void showStoreLogo();
    void setRate(int stars);
    void onInputChanged();
    void onRate5Click();
    void onSendReviewClick();
    void sendReview();
    void onSendReviewCompleted(bool isSent);
    void onCloseClick();

    Ref<ui::TextInputWrapper> _textInputWrapper;
    std::string _reviewText;
    bool _isSent = false;
};

}  // namespace game::dialogs
