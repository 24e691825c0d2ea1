#pragma once
#include <utility>

#include "social/profile/IUserProfileSectionController.h"
#include "social/profile/StatisticProfileSectionView.h"

namespace Tessaro {

class StatisticsSectionController : public IUserProfileSectionController {
public:
    explicit StatisticsSectionController(engine::Ref<StatisticProfileSectionView> view) : _view(std::move(view)) {}
    void Show(const UserProfile& profile) override { _view->Fill(profile); }

private:
    const engine::Ref<StatisticProfileSectionView> _view;
};

}    // namespace Tessaro
