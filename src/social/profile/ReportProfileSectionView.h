#pragma once
#include <string>

#include "engine/ui/input_field.h"
#include "shell/ui/DropDown.h"
#include "shell/ui/UiButton.h"
#include "social/profile/ProfileSectionView.h"
#include "social/profile/ReportCategories.h"

namespace Tessaro {

struct IReportProfileListener {
    virtual ~IReportProfileListener() = default;
    virtual void OnReportSendPressed(int categoryId, const std::string& message) = 0;
};

class ReportProfileSectionView : public ProfileSectionView {
public:
    Tessaro::ProfileSection ProfileSection() const override { return Tessaro::ProfileSection::Report; }
    void SetListener(engine::Ref<IReportProfileListener> listener) { _listener = std::move(listener); }
    void SetCategories(const ReportCategories& categories);
    void Clear();
    void Describe(engine::Fields& fields) override;

private:
    static constexpr int NoCategory = -1;

    void OnCategorySelected(int index);
    void UpdateSendState();
    void OnSendPressed();

    engine::Ref<DropDown> dropDown;
    engine::Ref<engine::InputField> inputField;
    engine::Ref<UiButton> sendButton;
    engine::Ref<IReportProfileListener> _listener;
    ReportCategories _categories;
    int _selectedCategoryId = NoCategory;
};

}    // namespace Tessaro
