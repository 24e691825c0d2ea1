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

// In another list the same place is another reason.
void ReportProfileSectionView::SetCategories(const ReportCategories& categories) {
    const int place = categories.Count() == _categories.Count() ? dropDown->Index() : 0;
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
