#include "engine/scene/listeners.h"

#include "engine/scene/fields.h"

namespace engine {

std::optional<Fields::OfferedOperation> FindOperation(Component& component, std::string_view name) {
    struct Search : Fields {
        explicit Search(std::string_view name) : name(name) {}
        void Offer(const char* offered, const OfferedOperation& operation) override {
            if (offered == name) found = operation;
        }
        std::string_view name;
        std::optional<OfferedOperation> found;
    } search(name);
    component.Describe(search);
    return search.found;
}

void Call(const BoundOperation& bound, std::span<const Value> values) {
    // A raw pointer: the operation may destroy the component, and other links must then read null.
    Component* target = bound.target.Get();
    if (!target) return;
    if (const auto operation = FindOperation(*target, bound.operation))
        operation->call(bound.fixed.empty() ? values : bound.fixed);
}

}    // namespace engine
