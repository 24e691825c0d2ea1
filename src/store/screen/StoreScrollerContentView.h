#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/ui/input_field.h"
#include "store/screen/StoreGridCellView.h"

namespace Tessaro {

// One page of the store: a grid of packages, or a partner's coupon form.
class StoreScrollerContentView : public engine::Component {
public:
    using CodeHandler = std::function<void(EStoreSection, const std::string& code)>;

    void SetContentType(const StoreContentModel& page, const StoreGridCellView::PurchaseHandler& onPurchase,
                        CodeHandler onCode);
    void PrepareForReuse();

    void Describe(engine::Fields& fields) override;

private:
    void FillGrid(const StoreContentModel& page, const StoreGridCellView::PurchaseHandler& onPurchase);
    void SendCode(EStoreSection section);

    engine::Ref<engine::Node> gridContent, dodovContent, vidozoveContent;
    std::vector<engine::Ref<StoreGridCellView>> allCells;    // from the smallest package to the largest
    engine::Ref<StoreGridCellView> tapJoyCell;
    engine::Ref<engine::InputField> dodovCode, vidozoveCode;
    engine::Ref<engine::Image> dodovImage;
    engine::SpritePtr dodovWebContent, dodovMobileContent;

    CodeHandler _onCode;
};

}    // namespace Tessaro
