#pragma once
#include <vector>

#include "analytics/game/ILocalTrackingService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class LocalTrackingService : public ILocalTrackingService, public IClearable {
public:
    void PageOpened(const std::shared_ptr<ITrackable>& page) override;
    void PageClosed(const ITrackable& page) override;
    std::string GetActivePath(int maxDepth) const override;
    std::optional<std::string> GetParentPath() const override;
    void Clear() override { _pages.clear(); }

private:
    std::vector<std::shared_ptr<ITrackable>> OpenPages() const;    // without destroyed ones

    std::vector<std::weak_ptr<ITrackable>> _pages;    // the top one last; one page may be there twice
};

}    // namespace Tessaro
