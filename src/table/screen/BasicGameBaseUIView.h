#pragma once
#include "shell/screens/BackgroundView.h"
#include "table/screen/IBasicGame.h"

namespace Tessaro {

class BasicGameBaseUIView : public BaseView, public IBasicGameBaseUIView {
public:
    void Hide() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> premiumView;
    engine::Ref<BackgroundView> backgroundView;
};

}    // namespace Tessaro
