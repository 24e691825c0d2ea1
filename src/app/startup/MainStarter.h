#pragma once
#include <functional>
#include <memory>
#include <string>

#include "analytics/game/IAppsFlyerTrackService.h"
#include "app/startup/CommonContextInitializer.h"
#include "engine/base/date_time.h"
#include "shell/contexts/IMainStarter.h"

namespace Tessaro {

class IRemoteLayer;
struct ITapJoyService;
class TimerManager;
class ViewGenerator;

// Where the client starts: it owns all services, makes them, and opens the login screen.
class MainStarter : public engine::Component,
                    public IMainStarter,
                    public IAppsFlyerUserInvite,
                    public IAppsFlyerConversionData {
public:
    // Registers services before all others: the first one of a kind stays.
    std::function<void(MasterServiceLocator&)> registerFirst;
    engine::Ref<ViewGenerator> viewGenerator;
    engine::Ref<TimerManager> timerManager;

    ~MainStarter() override;
    engine::Component& Behaviour() override { return *this; }
    void Describe(engine::Fields& fields) override;
    void OnCreated() override;
    void OnStart() override;
    void OnPause(bool paused) override;
    const std::exception_ptr& Failure() const { return _failure; }    // null unless the start failed

    // From the attribution service.
    void onInviteLinkGenerated(const std::string& link) override;
    void onInviteLinkGeneratedFailure(const std::string& error) override;
    void onOpenStoreLinkGenerated(const std::string& link) override;
    void onConversionDataSuccess(const std::string& conversionData) override;
    void onConversionDataFail(const std::string& error) override;
    void onAppOpenAttribution(const std::string& attributionData) override;
    void onAppOpenAttributionFailure(const std::string& error) override;

    // The phone's system calls these by name.
    void StartBackgroundTask() {}
    void StopBackgroundTask() {}
    void SetBackgroundTask() {}
    void EndBackgroundTask();

private:
    void Start();
    void CreatePreStuff();
    void OnTapJoyStatusChanged(bool status);
    IAppsFlyerTrackService* Receiver(const char* callback, const char* argumentName, const std::string& argument) const;

    engine::DateTime _appStartTime;
    std::exception_ptr _failure;
    std::shared_ptr<IServiceLocator> _commonLocator;    // destroyed after the services, which use it to their end
    MasterServiceLocator _masterServiceLocator;
    CommonContextInitializer _commonContextInitializer;
    std::shared_ptr<IRemoteLayer> _remoteLayer;
    std::shared_ptr<IAppsFlyerTrackService> _appsFlyerTrackService;
    std::shared_ptr<ITapJoyService> _tapJoyService;
    engine::Subscription _onTapJoyStatusChanged;
};

}    // namespace Tessaro
