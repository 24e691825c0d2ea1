#include "analytics/game/LocalTrackingService.h"

#include <algorithm>

namespace Tessaro {

std::vector<std::shared_ptr<ITrackable>> LocalTrackingService::OpenPages() const {
    std::vector<std::shared_ptr<ITrackable>> open;
    for (const auto& page : _pages)
        if (auto alive = page.lock()) open.push_back(std::move(alive));
    return open;
}

void LocalTrackingService::PageOpened(const std::shared_ptr<ITrackable>& page) {
    _pages.push_back(page);
    std::erase_if(_pages, [](const auto& each) { return each.expired(); });
}

void LocalTrackingService::PageClosed(const ITrackable& page) {
    std::erase_if(_pages, [](const auto& each) { return each.expired(); });
    const auto isPage = [&](const auto& each) { return each.lock().get() == &page; };
    if (!_pages.empty() && isPage(_pages.back())) _pages.erase(std::find_if(_pages.begin(), _pages.end(), isPage));
}

std::string LocalTrackingService::GetActivePath(int maxDepth) const {
    const auto open = OpenPages();
    std::string path;
    for (std::size_t i = open.size() - std::min<std::size_t>(open.size(), std::max(maxDepth, 0)); i < open.size(); ++i)
        path += open[i]->TrackingName() + (i + 1 < open.size() ? "/" : "");
    return path;
}

std::optional<std::string> LocalTrackingService::GetParentPath() const {
    const auto open = OpenPages();
    if (open.size() < 2) return std::nullopt;
    return open[open.size() - 2]->TrackingName();
}

}    // namespace Tessaro
