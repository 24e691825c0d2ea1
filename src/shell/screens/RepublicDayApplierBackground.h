#pragma once
#include "engine/scene/fields.h"
#include "shell/screens/ThemeApplierBase.h"

namespace Tessaro {

class RepublicDayApplierBackground : public ThemeApplierBase {
public:
    Tessaro::ThemeType ThemeType() const override { return Tessaro::ThemeType::RepublicDay; }
    void Activate() override { themeContainer->SetActive(true); }
    void Describe(engine::Fields& fields) override { fields.Link("themeContainer", themeContainer); }

private:
    engine::Ref<engine::Node> themeContainer;
};

}    // namespace Tessaro
