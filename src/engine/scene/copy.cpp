#include <unordered_map>
#include <variant>

#include "engine/base/type_name.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

// From each object of the template to its counterpart.
struct Copies {
    std::unordered_map<const Node*, Node*> nodes;
    std::unordered_map<const Component*, Component*> components;

    Fields::LinkTarget Of(const Fields::LinkTarget& target) const {
        return {Of(nodes, target.node), Of(components, target.component)};
    }
    template <class T> static Ref<T> Of(const std::unordered_map<const T*, T*>& copies, const Ref<T>& link) {
        const auto copy = copies.find(link.Get());
        return copy == copies.end() ? link : Ref<T>(copy->second);
    }
};

using Described = std::variant<Fields::PlainField, Fields::LinkField, Fields::LinkListField, Fields::RecordsField,
                               std::vector<BoundOperation>*>;

// What a component of the template describes, in its order.
class Source : public Fields {
public:
    std::vector<Described> fields;

private:
    void Plain(const char*, const PlainField& field, Need) override { fields.push_back(field); }
    void Linked(const char*, const LinkField& field, Need) override { fields.push_back(field); }
    void LinkedList(const char*, const LinkListField& field, Need) override { fields.push_back(field); }
    void RecordList(const char*, const RecordsField& field, Need) override { fields.push_back(field); }
    void Bindings(const char*, std::vector<BoundOperation>& bound, std::size_t) override { fields.push_back(&bound); }
};

// Fills the copy, which describes the same fields in the same order.
class Filler : public Fields {
public:
    Filler(const Source& source, const Copies& copies) : _next(source.fields.begin()), _copies(copies) {}

private:
    template <class T> const T& Next() { return std::get<T>(*_next++); }

    void Plain(const char*, const PlainField& field, Need) override {
        field.copy(Next<PlainField>().field, field.field);
    }
    void Linked(const char*, const LinkField& field, Need) override { field.set(_copies.Of(Next<LinkField>().get())); }
    void LinkedList(const char*, const LinkListField& field, Need) override {
        const auto& from = Next<LinkListField>();
        field.resize(from.count());
        for (std::size_t place = 0; place < from.count(); ++place)
            field.at(place).set(_copies.Of(from.at(place).get()));
    }
    void RecordList(const char*, const RecordsField& field, Need) override {
        const auto& from = Next<RecordsField>();
        field.resize(from.count());
        for (std::size_t place = 0; place < from.count(); ++place) {
            Source source;
            from.describe(place, source);
            Filler filler(source, _copies);
            field.describe(place, filler);
        }
    }
    void Bindings(const char*, std::vector<BoundOperation>& bound, std::size_t) override {
        bound = *Next<std::vector<BoundOperation>*>();
        for (BoundOperation& operation : bound) operation.target = Copies::Of(_copies.components, operation.target);
    }

    std::vector<Described>::const_iterator _next;
    const Copies& _copies;
};

}    // namespace

Ref<Node> Node::Copy(Node* parent) const {
    Copies copies;
    const std::function<std::shared_ptr<Node>(const Node&, Node*)> make = [&](const Node& from, Node* above) {
        auto to = MakeLoose(from._name, from._active, above);
        copies.nodes[&from] = to.get();
        to->_position = from._position;
        to->_scale = from._scale;
        to->_rotation = from._rotation;
        for (const auto& component : from._components) {
            if (component->_destroyed) continue;
            if (!component->_makeAnother)
                throw std::logic_error(ShortTypeName(typeid(*component)) +
                                       " can't be copied: it needs arguments to be made");
            Component* copy = component->_makeAnother();
            to->Attach(copy);
            copy->_enabled = component->_enabled;
            copies.components[component.get()] = copy;
        }
        for (const auto& child : from._children)
            if (!child->_destroyed) make(*child, to.get());
        return to;
    };
    const auto copy = make(*this, /*above=*/nullptr);
    for (const auto& [from, to] : copies.components) {
        Source source;
        const_cast<Component*>(from)->Describe(source);    // names the fields, changes none
        Filler filler(source, copies);
        to->Describe(filler);
    }
    if (!parent) {
        copy->_position = {};
        copy->_rotation = {};
    }
    return copy->Enter(parent);
}

}    // namespace engine
