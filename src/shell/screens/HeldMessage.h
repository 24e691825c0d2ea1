#pragma once
#include <memory>
#include <string>
#include <utility>

#include "shell/screens/BasicPopupModel.h"

namespace Tessaro {

// A message that makes sense only while its cause lasts: it ends with its holder, or when that shows the next one.
class HeldMessage {
public:
    explicit HeldMessage(std::shared_ptr<IBasicPopupManager> popups) : _popups(std::move(popups)) {}
    HeldMessage(const HeldMessage&) = delete;
    ~HeldMessage() { End(); }

    // The message needs a UniqueId.
    void Show(const std::shared_ptr<BasicPopupModel>& message, bool disposeLastPopup = false) {
        End();
        _id = message->UniqueId;
        _popups->CreateBasicPopup(message, disposeLastPopup);
    }
    void End() {
        if (!_id.empty()) _popups->EndBasicPopup(std::exchange(_id, {}));
    }

private:
    const std::shared_ptr<IBasicPopupManager> _popups;
    std::string _id;
};

}    // namespace Tessaro
