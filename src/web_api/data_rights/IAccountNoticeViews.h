/*
 * Keeps controllers apart from the concrete views: a controller pushes text in through a view
 * interface and hears of button presses through a listener interface. The suspended popup derives
 * from IView directly and names no listener.
 */
#pragma once
#include <string>

#include "shell/screens/IListenedView.h"
#include "shell/screens/IView.h"
#include "web_api/models/UserBannedData.h"

// The four popups about the state of an account, as their controllers see them.
namespace Tessaro {

struct IBanPopupListener {
    virtual ~IBanPopupListener() = default;
    virtual void OnDataRequestPressed() = 0;
    virtual void OnClosePressed() = 0;
};
struct IBanPopupView : IListenedView<IBanPopupListener> {
    virtual void SetBanMessage(BanType type, const std::string& message) = 0;
};

struct IGdprPopupListener {
    virtual ~IGdprPopupListener() = default;
    virtual void OnCloseButtonClicked() = 0;
};
struct IGdprPopupView : IListenedView<IGdprPopupListener> {
    // Comes on loading, before the PIN is asked for, so a view may have to show the address
    // without ever getting Fill.
    virtual void SetPrivacyPage(const std::string& address) = 0;
    virtual void Fill(const std::string& kesh, const std::string& pin) = 0;
};

struct IDeleteRequestPopupListener {
    virtual ~IDeleteRequestPopupListener() = default;
    virtual void OnControlButtonClicked() = 0;
};
// Adds no setter: there is only a button to listen for.
struct IDeleteRequestPopupView : IListenedView<IDeleteRequestPopupListener> {};

struct ISuspendedPopupView : virtual IView {
    virtual void Fill(const std::string& kesh, const std::string& customerServiceUrl) = 0;
};

}    // namespace Tessaro
