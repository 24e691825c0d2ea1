#pragma once
#include <functional>
#include <string>

#include "dev_scenarios/ads_menu/Commons.h"
#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/ui/UiButton.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Drives the ads of one format by hand.
struct IPeloraAdPanel {
    virtual ~IPeloraAdPanel() = default;
    virtual const std::string& SlotName() const = 0;
    virtual void SetSlotName(const std::string& slotName) = 0;
    virtual void Create() {}
    virtual void Precache() {}
    virtual void Show() {}
    virtual void Hide() {}
    virtual void Dispose() {}
};

// The buttons of one slot; a format has only some of them.
struct SlotButtons {
    enum Button { Create = 1, Precache = 2, Show = 4, Hide = 8, Dispose = 16 };

    engine::Ref<Tessaro::UiButton> createButton, precacheButton, showButton, hideButton, disposeButton;

    void EnableOnly(int buttons) const;
    void Describe(engine::Fields& fields);
};

// What all panels have: a slot, buttons for the operations, and reports of the manager's events while they are shown.
class AdPanel : public engine::Component, public IPeloraAdPanel {
public:
    const std::string& SlotName() const override { return _slotName; }
    void SetSlotName(const std::string& slotName) override;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Describe(engine::Fields& fields) override;

protected:
    enum class Kind { Toast, Automation };    // the second is a dialog or a toast, as the settings say
    static constexpr const char* ShowButtonSuffix = "_SHOW_BUTTON";

    explicit AdPanel(const char* className) : _className(className) {}

    static PeloraManager& Manager() { return *PeloraManager::Instance(); }
    virtual void Subscribe(PeloraManager& manager) = 0;
    virtual bool IsOwn(const std::string& adSlot) const { return !_slotName.empty() && adSlot == _slotName; }
    void OnClick(const engine::Ref<Tessaro::UiButton>& button,
                 std::function<void()> action);    // if there is one

    template <class Event, class Handler> void Listen(Event& event, Handler handler) {
        _onEvents.Add(event, std::move(handler));
    }
    // Reports an event of the panel's own ads. In the message {0} is the event's surface and {1} its stage.
    template <class Event>
    void ReportOn(Event& event, const char* eventName, const char* message, Kind kind = Kind::Toast) {
        Listen(event, [this, eventName, message, kind](AdObject& ad, const auto&... arguments) {
            if (IsOwn(ad.SlotName())) Report(eventName, Fill(message, arguments...), kind);
        });
    }
    void Report(const char* eventName, const std::string& message, Kind kind = Kind::Toast) const;
    static void ShowReport(const std::string& message, Kind kind = Kind::Toast);    // without a log line

    const char* const _className;
    std::string _slotName;
    SlotButtons buttons;

private:
    static std::string Fill(const char* message) { return message; }
    static std::string Fill(const char* message, const AdEventArgs& arguments) {
        return engine::Format(message, "", arguments.Stage);
    }
    template <class Arguments>
        requires requires(Arguments arguments) { arguments.SurfaceName; }
    static std::string Fill(const char* message, const Arguments& arguments) {
        return engine::Format(message, arguments.SurfaceName, arguments.Stage);
    }

    bool autoCreate = true;
    engine::Ref<engine::Text> slotNameLabel;
    engine::Subscriptions _onClicks, _onEvents;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
