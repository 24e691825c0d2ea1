#pragma once
#include "table/views/StackView.h"
#include "table/views/TablePositionPointPair.h"

namespace Tessaro {

// A stack at any seat: it only shows what happens.
class BasicRemoteStackView : public StackView {
public:
    void SetPosition(TablePosition position) override;
    void OnStackRepositioned() override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<TablePositionPointPair> pairs;
    engine::Ref<ObjectPositioner> _place;
};

}    // namespace Tessaro
