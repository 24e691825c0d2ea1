#include "social/profile/ReportProfileSectionView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void ReportProfileSectionView::Describe(engine::Fields& fields) {
    fields.Link("dropDown", dropDown);
    fields.Link("inputField", inputField);
    fields.Link("sendButton", sendButton);
    fields.Operation("OnCategorySelected", this, &ReportProfileSectionView::OnCategorySelected);
    fields.Operation("OnTextChanged", this, &ReportProfileSectionView::UpdateSendState);
    fields.Operation("OnSendPressed", this, &ReportProfileSectionView::OnSendPressed);
}

void ReportProfileSectionView::SetCategories(const ReportCategories& categories) {
    const bool isBegun = dropDown->Index() != 0 || !inputField->GetText().empty();
    const int place = isBegun ? categories.PlaceOf(_selectedCategoryId) : 0;
    if (place < 0) return;    // what was begun in a game keeps its reason after it, and so the game's list
    _categories = categories;
    dropDown->UpdateItems(_categories.GetAllCategoryValues());
    dropDown->SetIndex(place);
    OnCategorySelected(place);
}

void ReportProfileSectionView::Clear() {
    dropDown->SetIndex(0);
    inputField->SetText("");
    OnCategorySelected(0);
}

void ReportProfileSectionView::OnCategorySelected(int index) {
    if (index < 0 || index >= _categories.Count()) return;
    _selectedCategoryId = _categories.GetCategoryId(index);
    UpdateSendState();
}

void ReportProfileSectionView::UpdateSendState() {
    sendButton->SetInteractable(!inputField->GetText().empty() && _selectedCategoryId != NoCategory);
}

void ReportProfileSectionView::OnSendPressed() {
    sendButton->SetInteractable(false);
    if (_listener) _listener->OnReportSendPressed(_selectedCategoryId, inputField->GetText());
}

}    // namespace Tessaro
