#pragma once
#include <memory>
#include <string>

#include "shell/prefs/IPrefs.h"

namespace Tessaro {

// Which of the events that count only once were sent. The preferences hold their values in memory themselves.
class MarketingEventCache {
public:
    explicit MarketingEventCache(std::shared_ptr<IPrefs> prefs) : _prefs(std::move(prefs)) {}
    bool IsEventTrackedBefore(const std::string& name) const { return _prefs->GetData(name, false); }
    void SetEventAsTracked(const std::string& name) { _prefs->SetData(name, true); }

private:
    const std::shared_ptr<IPrefs> _prefs;
};

}    // namespace Tessaro
