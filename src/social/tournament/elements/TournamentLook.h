#pragma once
#include <string>
#include <vector>

#include "engine/render/sprite.h"
#include "engine/scene/node.h"

namespace Tessaro {

// What differs on its node between the silver and the gold tournament: the picture of its Image (`silver`, `gold`), the
// key of its Text (`silverKey`, `goldKey`), and nodes that only one of them has (`silverOnly`, `goldOnly`).
class TournamentLook : public engine::Component {
public:
    static void Apply(const engine::Node& top, bool isGold);    // to all on that node and below it

    void Describe(engine::Fields& fields) override;

private:
    void Show(bool isGold);

    engine::SpritePtr silver, gold;
    std::string silverKey, goldKey;
    std::vector<engine::Ref<engine::Node>> silverOnly, goldOnly;
};

}    // namespace Tessaro
