#pragma once
#include <memory>
#include <string>

#include "shell/prefs/IPrefs.h"

namespace Tessaro {

// Remembers which one-time events were sent. It caches nothing itself, as the preferences do.
class MarketingEventCache {
public:
    explicit MarketingEventCache(std::shared_ptr<IPrefs> prefs) : _prefs(std::move(prefs)) {}
    bool IsEventTrackedBefore(const std::string& name) const { return _prefs->GetData(name, false); }
    void SetEventAsTracked(const std::string& name) { _prefs->SetData(name, true); }

private:
    const std::shared_ptr<IPrefs> _prefs;
};

}    // namespace Tessaro
