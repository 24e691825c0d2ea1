/*
 * Declares the service that holds the age gate's decision for the running session. The getters
 * return what the last check or answer left in the fields, while CooldownSecondsLeft works from
 * the stored end each time.
 */
#pragma once
#include <memory>

#include "shell/locator/IServiceLocator.h"
#include "web_api/age_gate/IAgeGateService.h"

namespace Tessaro {

struct IOptimizationService;
class IPrefs;
struct ITimerManager;
struct ITrackService;
struct VantorModel;

// Decides whether the gate is shown, and stores the answer for each player.
class AgeGateService : public IAgeGateService {
public:
    explicit AgeGateService(IServiceLocator& locator);
    // The timer's callbacks hold a bare this, so the countdown must end before the object does.
    // The qualified name shows that no override of a derived class is called from a destructor.
    ~AgeGateService() override { AgeGateService::StopTimer(); }

    Tessaro::AgeGateState AgeGateState() const override { return _state; }
    bool IsAllowedToPlay() const override { return _isAllowedToPlay; }
    const std::string& MinDob() const override { return _minDob; }
    const std::string& MaxDob() const override { return _maxDob; }
    bool CheckAgeGateAvailable() override;
    void SetAttributes(const RegionalAgeRange& range) override;
    void SetState(const RegionalAgeRange& range) override;
    void OnAgeGateTossPpAccepted() override;
    bool IsAgeGateShownRequired() const override { return _data && _data->Show; }
    const std::optional<AgeGateData>& GetAgeData() const override { return _data; }
    std::string Kesh() const override;
    void SetCooldownEndsAtTimestamp() override;
    std::int64_t CooldownSecondsLeft() const override;
    void StopTimer() override;

private:
    std::optional<AgeGateData> ReadExperiment() const;
    Tessaro::AgeGateState Decide() const;
    std::string StoreBirthDate(const char* keyPattern, std::optional<int> age);
    void StartCountdown();
    std::string Key(const char* pattern) const;

    IServiceLocator& _locator;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<VantorModel> _vantorModel;
    const std::shared_ptr<ITrackService> _trackService;
    std::weak_ptr<ITimerManager> _timerManager;    // registered after this service
    // Empty until a check has read the settings, and again after a check that couldn't.
    std::optional<AgeGateData> _data;
    Tessaro::AgeGateState _state = Tessaro::AgeGateState::None;
    // Only SetState changes this. When a check approves without asking, it keeps its value, and
    // _state tells the outcome.
    bool _isAllowedToPlay = false;
    // Filled by SetAttributes alone and not read back from the stored dates, so both are empty
    // until an answer is given in this session.
    std::string _minDob, _maxDob;
};

}    // namespace Tessaro
