#pragma once
#include "engine/scene/node.h"
#include "engine/ui/text.h"

namespace Tessaro {

// How much is new. Hidden when nothing is.
class BadgeView : public engine::Component {
public:
    void UpdateBadge(int count);
    void UpdateBadge(bool updated) { GetNode().SetActive(updated); }

private:
    engine::Ref<engine::Text> _badgeText;    // the first one below, found when it is needed
};

}    // namespace Tessaro
