/*
 * Sends five stars round through each other's places in endless loops. Animate waits for the
 * layout, records where the stars stand and how they look, then starts one sequence for each star.
 * After five steps a star is back at its own place, so the loop closes without a jump.
 */
#include "shell/ui/RateUsStarsAnimation.h"

#include <array>
#include <stdexcept>

#include "engine/scene/fields.h"

namespace Tessaro {

void RateUsStarsAnimation::Describe(engine::Fields& fields) {
    fields.Value("duration", duration, engine::Need::Optional);
    fields.Links("stars", stars);
}

engine::Routine RateUsStarsAnimation::Animate() {
    struct Place {
        engine::Vec3 position, scale;
        float alpha;
        int order;    // among its siblings; later ones are in front
    };
    constexpr std::array order{5, 3, 1, 1, 3};
    constexpr int count = order.size();
    if (stars.size() != order.size()) throw std::invalid_argument("RateUsStarsAnimation turns five stars");

    co_await engine::EndOfFrame{};    // the layout has placed them
    // The places are all read before the first sequence starts, since a star in motion would give
    // a wrong one.
    std::vector<Place> places;
    for (int i = 0; i < count; ++i) {
        const engine::Node& star = stars[i]->GetNode();
        places.push_back({star.LocalPosition(), star.LocalScale(), stars[i]->Alpha(), order[i]});
    }
    for (int i = 0; i < count; ++i) {
        engine::Node& star = stars[i]->GetNode();
        const engine::Ref<engine::Node> link = &star;
        engine::Sequence sequence;
        for (int step = 1; step <= count; ++step) {
            // Star 3 passes through places 4, 0, 1, 2 and 3.
            const Place& next = places[(i + step) % count];
            // The depth changes as a step starts, so the star moves with that of its destination.
            // It is copied because the loops outlive places.
            const auto goInFront = [link, place = next.order] { link->SetPlace(place); };
            sequence.Append(engine::MoveLocal(star, next.position, duration).OnStart(goInFront))
                .Join(engine::ScaleTo(star, next.scale, duration))
                .Join(engine::FadeTo(star, next.alpha, duration));
        }
        _sequences.emplace_back(sequence.With(engine::Easing::Linear).Loops(engine::Motion::Endless).Start());
    }
}

}    // namespace Tessaro
