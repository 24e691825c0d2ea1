/*
 * Turns one page of the list into either a package grid or a coupon form. SetContentType switches
 * the three content nodes and fills the one shown, and PrepareForReuse empties the cells before
 * the row serves another page. Purchases go straight from the cells to their handler, while codes
 * pass through SendCode to the handler stored here.
 */
#include "store/screen/StoreScrollerContentView.h"

#include <utility>

#include "server_link/models/BuildInfo.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void StoreScrollerContentView::Describe(engine::Fields& fields) {
    fields.Link("gridContent", gridContent);
    fields.Link("dodovContent", dodovContent);
    fields.Link("vidozoveContent", vidozoveContent);
    fields.Links("allCells", allCells);
    fields.Link("tapJoyCell", tapJoyCell);
    fields.Link("dodovCode", dodovCode);
    fields.Link("vidozoveCode", vidozoveCode);
    fields.Link("dodovImage", dodovImage);
    fields.Value("dodovWebContent", dodovWebContent);
    fields.Value("dodovMobileContent", dodovMobileContent);
    fields.Operation("SendCode", this, &StoreScrollerContentView::SendCode);
}

void StoreScrollerContentView::SetContentType(const StoreContentModel& page,
                                              const StoreGridCellView::PurchaseHandler& onPurchase,
                                              CodeHandler onCode) {
    using enum EStoreSection;
    _onCode = std::move(onCode);
    // A page without a section leaves the visible content alone, though the code handler above has
    // already been replaced.
    if (page.Section == None) return;
    const bool hasPackages = page.Section == Chips || page.Section == Diamonds;
    gridContent->SetActive(hasPackages);
    dodovContent->SetActive(page.Section == Dodov);
    vidozoveContent->SetActive(page.Section == VidozOve);
    if (hasPackages) FillGrid(page, onPurchase);
    if (page.Section == Dodov)
        dodovImage->SetSprite(BuildInfo::IsMobilePlatform() ? dodovMobileContent : dodovWebContent);
}

// From the end, so the largest package always has the last cell.
void StoreScrollerContentView::FillGrid(const StoreContentModel& page,
                                        const StoreGridCellView::PurchaseHandler& onPurchase) {
    // An index into the cells' picture lists, so both lists need at least nine entries wherever
    // the offer wall is shown.
    constexpr std::size_t offerWallIcon = 8;
    const auto show = [&](StoreGridCellView& cell, const std::shared_ptr<ProductItem>& product, std::size_t position) {
        cell.SetActive(true);
        cell.SetProduct(product, position, page, onPurchase);
    };
    // Counts the cells still free at the front. With six cells and four packages, the last package
    // takes cell 5, the first takes cell 2, and cells 0 and 1 are hidden below. This expects
    // products ordered from smallest to largest.
    std::size_t freeCells = allCells.size();
    bool hasOfferWall = false;
    for (auto product = page.Products.rbegin(); product != page.Products.rend(); ++product) {
        if (!(*product)->IsStoreProduct) continue;
        if ((*product)->IsTapjoyOffer) {
            hasOfferWall = true;
            show(*tapJoyCell, *product, offerWallIcon);
        } else if (freeCells > 0) {
            --freeCells;
            // The cell's index also chooses the picture, so the last cell keeps the same picture
            // however many packages there are.
            show(*allCells[freeCells], *product, freeCells);
        } else {
            // Reached when packages outnumber cells. Filling from the end means the ones left out
            // are the first in the list.
            Logger::Warn("The store has no place for {0}", (*product)->ProductId);
        }
    }
    for (std::size_t cell = 0; cell < freeCells; ++cell) allCells[cell]->SetActive(false);
    if (!hasOfferWall) tapJoyCell->SetActive(false);
}

// Also forgets the old products, so the next fill does not count as a change under the user's
// finger.
void StoreScrollerContentView::PrepareForReuse() {
    for (const auto& cell : allCells) cell->Clear();
    tapJoyCell->Clear();
}

void StoreScrollerContentView::SendCode(EStoreSection section) {
    // Every section other than Dodov reads the second field, so the section must come from one of
    // the two coupon forms.
    engine::InputField& field = section == EStoreSection::Dodov ? *dodovCode : *vidozoveCode;
    const std::string code = field.GetText();
    // The text is copied first, then the field is emptied whether or not a code is sent. An empty
    // code goes no further.
    field.SetText({});
    if (!code.empty() && _onCode) _onCode(section, code);
}

}    // namespace Tessaro
