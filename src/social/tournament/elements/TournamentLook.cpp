/*
 * Switches a whole branch of nodes between the silver and the gold look: Apply finds the
 * components and each one changes only what it has been given.
 */
#include "social/tournament/elements/TournamentLook.h"

#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Tessaro {

void TournamentLook::Describe(engine::Fields& fields) {
    // Nothing here is required, so one component may change just a picture, just a text or just
    // some nodes.
    fields.Value("silver", silver, engine::Need::Optional);
    fields.Value("gold", gold, engine::Need::Optional);
    fields.Value("silverKey", silverKey, engine::Need::Optional);
    fields.Value("goldKey", goldKey, engine::Need::Optional);
    fields.Links("silverOnly", silverOnly, engine::Need::Optional);
    fields.Links("goldOnly", goldOnly, engine::Need::Optional);
}

void TournamentLook::Apply(const engine::Node& top, bool isGold) {
    for (TournamentLook* look : top.GetAllInChildren<TournamentLook>()) look->Show(isGold);
}

void TournamentLook::Show(bool isGold) {
    const engine::SpritePtr& sprite = isGold ? gold : silver;
    // A missing sprite leaves the present one in place. If only `gold` is set, going back to
    // silver keeps the gold picture.
    if (auto* image = GetNode().Get<engine::Image>(); image && sprite) image->SetSprite(sprite);
    const std::string& key = isGold ? goldKey : silverKey;
    if (auto* text = GetNode().Get<engine::Text>(); text && !key.empty()) text->SetKey(key);
    // Both lists are set on each call, so Apply can be repeated with the other type.
    for (const auto& node : silverOnly) node->SetActive(!isGold);
    for (const auto& node : goldOnly) node->SetActive(isGold);
}

}    // namespace Tessaro
