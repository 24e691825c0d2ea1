#include "engine/scene/view_file.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <iterator>
#include <pugixml.hpp>
#include <set>

namespace engine {
namespace {

class Loader {
public:
    Loader(std::string path, const ComponentCatalogue& catalogue) : _path(std::move(path)), _catalogue(catalogue) {}

    std::shared_ptr<Node> Load() {
        std::ifstream file(_path, std::ios::binary);
        if (!file) throw ViewFileError(_path + ": cannot be read");
        _text.assign(std::istreambuf_iterator(file), {});
        pugi::xml_document document;
        if (auto parsed = document.load_buffer(_text.data(), _text.size()); !parsed)
            throw ViewFileError(At(parsed.offset) + parsed.description());
        auto root = Build(document.document_element());
        for (auto& link : _links) link(*root);    // a link may point forward, so all nodes exist by now
        return root;
    }

    void AddLink(std::function<void(Node& root)> link) { _links.push_back(std::move(link)); }
    [[noreturn]] void Fail(pugi::xml_node element, const std::string& what) const {
        throw ViewFileError(At(element.offset_debug()) + what);
    }

private:
    std::string At(std::ptrdiff_t offset) const {
        return _path + ":" + std::to_string(1 + std::count(_text.begin(), _text.begin() + offset, '\n')) + ": ";
    }

    std::shared_ptr<Node> Build(pugi::xml_node element);
    void Attach(Node& node, pugi::xml_node element);

    std::string _path;
    std::string _text;
    const ComponentCatalogue& _catalogue;
    std::vector<std::function<void(Node& root)>> _links;
};

// Fills one component's fields from its element's attributes.
class AttributeFields : public Fields {
public:
    AttributeFields(Loader& loader, pugi::xml_node element) : _loader(loader), _element(element) {}

    void Value(const char* name, std::string& field, Need need) override {
        if (auto attribute = Read(name, need)) field = attribute.value();
    }
    void Value(const char* name, double& field, Need need) override {
        auto attribute = Read(name, need);
        if (!attribute) return;
        const std::string text = attribute.value();
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), field);
        if (error != std::errc() || end != text.data() + text.size()) _loader.Fail(_element, std::string(name) + ": " + text + " is no number");
    }

    void ExpectNoneLeft() const {
        for (pugi::xml_attribute attribute : _element.attributes())
            if (!_read.contains(attribute.name())) _loader.Fail(_element, std::string("no field is called ") + attribute.name());
    }

protected:
    void LinkNode(const char* name, Need need, std::function<bool(Node&)> assign) override {
        auto attribute = Read(name, need);
        if (!attribute) return;
        _loader.AddLink([&loader = _loader, element = _element, target = std::string(attribute.value()), assign, name](Node& root) {
            auto node = root.Find(target);
            if (!node || !assign(*node)) loader.Fail(element, std::string(name) + ": nothing that fits is called " + target);
        });
    }

private:
    pugi::xml_attribute Read(const char* name, Need need) {
        _read.insert(name);
        auto attribute = _element.attribute(name);
        if (!attribute && need == Need::Required) _loader.Fail(_element, std::string(name) + " is not set");
        return attribute;
    }

    Loader& _loader;
    pugi::xml_node _element;
    std::set<std::string> _read;
};

std::shared_ptr<Node> Loader::Build(pugi::xml_node element) {
    auto node = std::make_shared<Node>(element.attribute("name").value());
    for (pugi::xml_node child : element.children()) {
        if (child.name() == std::string_view("node")) node->AddChild(Build(child));
        else Attach(*node, child);
    }
    return node;
}

void Loader::Attach(Node& node, pugi::xml_node element) {
    auto component = _catalogue.Make(element.name());
    if (!component) Fail(element, std::string("no component is called ") + element.name());
    AttributeFields fields(*this, element);
    component->Describe(fields);
    fields.ExpectNoneLeft();
    node.Add(std::move(component));
}

}  // namespace

std::shared_ptr<Component> ComponentCatalogue::Make(const std::string& name) const {
    const auto maker = _makers.find(name);
    return maker == _makers.end() ? nullptr : maker->second();
}

std::shared_ptr<Node> LoadView(const std::string& path, const ComponentCatalogue& catalogue) {
    return Loader(path, catalogue).Load();
}

}  // namespace engine
