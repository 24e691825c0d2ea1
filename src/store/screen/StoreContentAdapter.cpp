#include "store/screen/StoreContentAdapter.h"

#include <algorithm>
#include <utility>

#include "engine/scene/fields.h"
#include "store/screen/StoreScrollerContentView.h"

namespace Tessaro {

static constexpr float SwipeSeconds = 0.25f, TabChangeSeconds = 0.1f;

void StoreContentAdapter::Describe(engine::Fields& fields) { fields.Link("list", list); }

void StoreContentAdapter::OnCreated() {
    list->SetCalls([this](engine::Node& row, int index) { Bind(row, index); },
                   [](engine::Node& row) { row.Get<StoreScrollerContentView>()->PrepareForReuse(); });
    _onMoved = list->Moved.Subscribe([this] {
        if (!list->Row(list->FirstItem() + 1)) OnSnapped.Raise();
    });
}

void StoreContentAdapter::RetrieveDataAndUpdate(std::vector<StoreContentModel> pages) {
    const bool areSamePages =
        std::ranges::equal(_models, pages, {}, &StoreContentModel::Section, &StoreContentModel::Section);
    _models = std::move(pages);
    if (!areSamePages) return list->SetItems(static_cast<int>(_models.size()));
    // They are filled where they are, as the player may be pressing a package.
    for (int page = 0; page < std::ssize(_models); ++page)
        if (engine::Node* row = list->Row(page)) Fill(*row, page);
}

void StoreContentAdapter::Bind(engine::Node& row, int index) {
    Fill(row, index);
    if (list->IsDragging()) list->ScrollTo(index, {.seconds = SwipeSeconds});
}

void StoreContentAdapter::Fill(engine::Node& row, int index) {
    row.Get<StoreScrollerContentView>()->SetContentType(
        _models[index], [this](EStoreSection section, const auto& product) { OnPurchase.Raise(section, product); },
        [this](EStoreSection section, const std::string& code) { OnCodeVerify.Raise(section, code); });
}

EStoreSection StoreContentAdapter::SectionInView() const {
    const int index = list->MiddleItem();
    return index >= 0 && index < std::ssize(_models) ? _models[index].Section : EStoreSection::Chips;
}

bool StoreContentAdapter::ScrollTo(EStoreSection section) {
    const auto page = std::ranges::find(_models, section, &StoreContentModel::Section);
    if (page == _models.end()) return false;
    list->ScrollTo(static_cast<int>(page - _models.begin()), {.seconds = TabChangeSeconds});
    return true;
}

}    // namespace Tessaro
