#include "dev_scenarios/harness/ViewMembers.h"

#include <stdexcept>

#include "engine/scene/fields.h"

namespace dev_scenarios {
namespace {

class LinkReader : public engine::Fields {
public:
    explicit LinkReader(std::string_view member) : _member(member) {}
    std::vector<engine::Node*> nodes;

private:
    void Linked(const char* name, const LinkField& link, engine::Need) override {
        if (engine::Node* node = name == _member ? link.get().node.Get() : nullptr) nodes.push_back(node);
    }
    void LinkedList(const char* name, const LinkListField& links, engine::Need need) override {
        for (std::size_t place = 0; place < links.count(); ++place) Linked(name, links.at(place), need);
    }

    const std::string_view _member;
};

std::invalid_argument NoSuchMember(const engine::Component& view, std::string_view member) {
    return std::invalid_argument(view.GetNode().Name() + " has no " + std::string(member));
}

}    // namespace

std::vector<engine::Node*> LinkedNodes(engine::Component& view, std::string_view member) {
    LinkReader reader(member);
    view.Describe(reader);
    if (reader.nodes.empty()) throw NoSuchMember(view, member);
    return reader.nodes;
}

void CallOperation(engine::Component& view, std::string_view operation) {
    const auto found = engine::FindOperation(view, operation);
    if (!found) throw NoSuchMember(view, operation);
    found->call({});
}

}    // namespace dev_scenarios
