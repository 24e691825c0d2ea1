#include "engine/scene/view_file.h"

#include <algorithm>
#include <deque>
#include <filesystem>
#include <set>

#include "engine/base/text.h"
#include "engine/scene/xml_file.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

std::vector<std::string> folders{"assets/views"};

std::vector<std::string> WithSubfolders(const std::string& folder) {
    if (!files::DirectoryExists(folder)) return {};
    std::vector<std::string> all = files::ListDirectories(folder);
    all.push_back(folder);
    return all;
}

// "" when there is none
std::string FindFile(const std::string& view, const std::vector<std::string>& roots) {
    for (const std::string& root : roots) {
        std::string found;
        for (const std::string& folder : WithSubfolders(root)) {
            const std::string path = folder + "/" + view + ".xml";
            if (!files::FileExists(path)) continue;
            if (!found.empty()) throw std::runtime_error(path + ": a view of this name is also in " + found);
            found = path;
        }
        if (!found.empty()) return found;
    }
    return "";
}

// One use of a view file: the view itself, or something that it includes.
struct Piece {
    const XmlFile* file;
    const Piece* includer;    // none for the view itself
    Node* root = nullptr;     // once it is built
};

// Where something was written. The piece is also where its links are looked for first.
struct Origin {
    const Piece* piece;
    int line;

    [[noreturn]] void Fail(const std::string& reason) const { throw ViewFileError(piece->file->At(line) + reason); }
};

struct Attribute {
    std::string name, value;
    Origin origin;
};

// An element with all includes in place.
struct Element {
    std::string kind;
    Origin origin;
    std::vector<Attribute> attributes;
    std::vector<Element> children;
    std::vector<Piece*> rootOf;

    const Attribute* Find(std::string_view name) const {
        for (const Attribute& attribute : attributes)
            if (attribute.name == name) return &attribute;
        return nullptr;
    }
    bool IsNode() const { return kind == "node"; }
    std::string_view NodeName() const {
        const Attribute* name = IsNode() ? Find("name") : nullptr;
        return name ? std::string_view(name->value) : std::string_view();
    }
};

// Reads a view file and those it includes, and makes one tree of them.
class Reader {
public:
    explicit Reader(std::vector<std::string> roots) : _roots(std::move(roots)) {}

    Element Read(const std::string& view) {
        Element root = ReadPiece(view);
        if (!root.Find("name")) root.attributes.push_back({"name", view, root.origin});
        return root;
    }

private:
    Element ReadPiece(const std::string& view, const Piece* includer = nullptr, const Origin* by = nullptr) {
        const XmlFile* file = File(view, by);
        for (const Piece* outer = includer; outer; outer = outer->includer)
            if (outer->file == file) by->Fail(view + " includes itself");
        Piece& piece = _pieces.emplace_back(file, includer);
        Element root = ReadElement(piece.file->root, piece);
        if (!root.IsNode()) root.origin.Fail("a view begins with a node, not with " + root.kind);
        root.rootOf.push_back(&piece);
        return root;
    }

    Element ReadElement(const XmlElement& from, const Piece& piece) {
        Element element{from.name, {&piece, from.line}, {}, {}, {}};
        for (const auto& [name, value] : from.attributes) element.attributes.push_back({name, value, element.origin});
        for (const XmlElement& child : from.children) element.children.push_back(ReadElement(child, piece));
        return element.kind == "include" ? Include(std::move(element)) : element;
    }

    Element Include(Element changes) {
        const Attribute* view = changes.Find("view");
        if (!view) changes.origin.Fail("view is not set");
        Element element = ReadPiece(view->value, changes.origin.piece, &changes.origin);
        std::erase_if(changes.attributes, [](const Attribute& attribute) { return attribute.name == "view"; });
        Merge(element, std::move(changes));
        return element;
    }

    // The includer's values win. Children of the same kind and name are matched in their order.
    static void Merge(Element& element, Element changes) {
        for (Attribute& change : changes.attributes) {
            std::erase_if(element.attributes, [&](const Attribute& old) { return old.name == change.name; });
            element.attributes.push_back(std::move(change));
        }
        element.rootOf.insert(element.rootOf.end(), changes.rootOf.begin(), changes.rootOf.end());
        std::set<const Element*> merged;
        element.children.reserve(element.children.size() + changes.children.size());
        for (Element& change : changes.children) {
            const auto old = std::find_if(element.children.begin(), element.children.end(), [&](const Element& child) {
                return child.kind == change.kind && child.NodeName() == change.NodeName() && !merged.contains(&child);
            });
            if (old == element.children.end()) merged.insert(&element.children.emplace_back(std::move(change)));
            else merged.insert(&*old), Merge(*old, std::move(change));
        }
    }

    const XmlFile* File(const std::string& view, const Origin* by) {
        if (const auto known = _files.find(view); known != _files.end()) return &known->second;
        if (const std::string path = FindFile(view, _roots); !path.empty()) try {
                return &_files.try_emplace(view, path, view + ".xml").first->second;
            } catch (const FieldError& error) { throw ViewFileError(error.what()); }
        if (by) by->Fail("there is no view called " + view);
        throw ViewFileError(view + ".xml: there is no such view");
    }

    const std::vector<std::string> _roots;
    std::map<std::string, XmlFile> _files;
    std::deque<Piece> _pieces;
};

// Finds the one node that a link names. `fits` also sets the link when it returns true.
void Resolve(const Attribute& from, Node& own, const std::string& path, const std::function<bool(Node&)>& fits) {
    const auto fail = [&](const std::string& reason) { from.origin.Fail(from.name + ": " + reason); };
    if (path == ".") {
        if (!fits(own)) fail("the node itself has nothing that fits");
        return;
    }
    bool isCalled = false;
    for (const Piece* piece = from.origin.piece; piece; piece = piece->includer) {
        int fitting = 0;
        piece->root->Visit([&](const Node& node) {
            if (!node.IsCalled(path, piece->root)) return;
            isCalled = true;
            if (fits(const_cast<Node&>(node))) ++fitting;
        });
        if (fitting == 1) return;
        if (fitting > 1) fail("several that fit are called " + path);
    }
    fail(isCalled ? path + " has nothing that fits" : "nothing is called " + path);
}

// "Popup:OnClose; Sound:Play('a; b', 3)"
class BindingText {
public:
    struct Binding {
        std::string target, operation;
        std::vector<Value> fixed;
    };

    explicit BindingText(std::string_view text) : _rest(text) {}

    std::vector<Binding> Read() {
        std::vector<Binding> bindings;
        for (SkipBlanks(); !_rest.empty(); SkipBlanks()) {
            Binding& binding = bindings.emplace_back();
            binding.target = Until(":;(");
            Expect(':');
            binding.operation = Until(";(");
            if (binding.target.empty() || binding.operation.empty()) Refuse();
            if (Take('(')) {
                do binding.fixed.push_back(ReadValue());
                while (Take(','));
                Expect(')');
            }
            if (!Take(';') && !_rest.empty()) Refuse();
        }
        return bindings;
    }

private:
    [[noreturn]] static void Refuse() {
        throw FieldError("a binding reads as Node:Operation, or Node:Operation(3, 'text')");
    }
    void SkipBlanks() { _rest.remove_prefix(std::min(_rest.find_first_not_of(' '), _rest.size())); }
    bool Take(char sign) {
        SkipBlanks();
        if (!_rest.starts_with(sign)) return false;
        _rest.remove_prefix(1);
        return true;
    }
    void Expect(char sign) {
        if (!Take(sign)) Refuse();
    }
    std::string Until(const char* signs) {
        SkipBlanks();
        const std::string_view text = _rest.substr(0, _rest.find_first_of(signs));
        _rest.remove_prefix(text.size());
        return std::string(Trim(text));
    }

    // A number, true, false, a text in single quotes (two for one within), or a bare word, which is a text too.
    Value ReadValue() {
        if (Take('\'')) {
            std::string text;
            while (true) {
                const auto quote = _rest.find('\'');
                if (quote == _rest.npos) Refuse();
                text += _rest.substr(0, quote);
                _rest.remove_prefix(quote + 1);
                if (!_rest.starts_with('\'')) return text;
                text += '\'';
                _rest.remove_prefix(1);
            }
        }
        const std::string word = Until(",)");
        if (word.empty()) Refuse();
        if (word == "true" || word == "false") return word == "true";
        if (word.find_first_not_of("+-.0123456789") != word.npos) return word;
        std::int64_t whole;
        double number;
        if (word.find('.') == word.npos) return FromField(word, whole), whole;
        return FromField(word, number), number;
    }

    std::string_view _rest;
};

// Fills the fields of one component, or of a record in it, from its element.
class ElementFields : public Fields {
public:
    ElementFields(const Element& element, Node* node) : _element(element), _own(node) {}

    bool IsRead(std::string_view name) const { return _read.contains(name); }
    void ExpectNoAttributeLeft() const {
        for (const Attribute& attribute : _element.attributes)
            if (!IsRead(attribute.name)) attribute.origin.Fail("no field is called " + attribute.name);
    }
    void ExpectNoneLeft() const {
        ExpectNoAttributeLeft();
        for (const Element& child : _element.children)
            if (!_readRecords.contains(child.kind)) child.origin.Fail("no record is called " + child.kind);
    }

private:
    void Plain(const char* name, const PlainField& field, Need need) override {
        if (const Attribute* text = Take(name, need)) Try(*text, [&] { field.read(text->value, field.field); });
    }
    void Linked(const char* name, const LinkField& field, Need need) override {
        const Attribute* target = Take(name, need);
        if (!target) return;
        if (!target->value.empty()) Resolve(*target, *_own, target->value, field.find);
        else if (need == Need::Optional) field.set({});
        else target->origin.Fail(std::string(name) + " is empty");
    }
    void LinkedList(const char* name, const LinkListField& field, Need need) override {
        const Attribute* targets = Take(name, need);
        if (!targets) return;
        const auto paths = SplitFieldList(targets->value);
        field.resize(paths.size());
        for (std::size_t place = 0; place < paths.size(); ++place)
            Resolve(*targets, *_own, paths[place], field.at(place).find);
    }
    void RecordList(const char* name, const RecordsField& field, Need need) override {
        _readRecords.insert(name);
        std::vector<const Element*> records;
        for (const Element& child : _element.children)
            if (child.kind == name) records.push_back(&child);
        if (records.empty()) {
            if (need == Need::Required) _element.origin.Fail(std::string(name) + " is not set");
            return;
        }
        if (field.single && records.size() > 1) records[1]->origin.Fail("a second " + std::string(name));
        field.resize(records.size());
        for (std::size_t place = 0; place < records.size(); ++place) {
            ElementFields fields(*records[place], _own);
            field.describe(place, fields);
            fields.ExpectNoneLeft();
        }
    }
    void Bindings(const char* name, std::vector<BoundOperation>& bound, std::size_t values) override {
        const Attribute* text = Take(name, Need::Optional);
        if (!text) return;
        bound.clear();
        Try(*text, [&] {
            for (auto& [target, operation, fixed] : BindingText(text->value).Read()) {
                BoundOperation& binding = bound.emplace_back(BoundOperation{{}, operation, std::move(fixed)});
                std::optional<OfferedOperation> offer;
                Resolve(*text, *_own, target, [&](Node& node) {
                    for (const auto& component : node.Components())
                        if (auto found = FindOperation(*component, operation)) {
                            offer = std::move(found);
                            binding.target = component;
                            return true;
                        }
                    return false;
                });
                if (offer->arguments > (binding.fixed.empty() ? values : binding.fixed.size()))
                    throw FieldError(operation + " needs more values");
                if (offer->arguments < binding.fixed.size()) throw FieldError(operation + " takes fewer values");
                offer->check(binding.fixed);
            }
        });
    }

    const Attribute* Take(const char* name, Need need) {
        _read.insert(name);
        const Attribute* attribute = _element.Find(name);
        if (!attribute && need == Need::Required) _element.origin.Fail(std::string(name) + " is not set");
        return attribute;
    }
    static void Try(const Attribute& attribute, const auto& action) {
        try {
            action();
        } catch (const ViewFileError&) { throw; } catch (const std::exception& error) {
            attribute.origin.Fail(attribute.name + ": " + error.what());
        }
    }

    const Element& _element;
    Node* _own;    // that of the component; none while a node's own values are read
    std::set<std::string, std::less<>> _read, _readRecords;
};

// Makes the nodes and components first, so that every link finds its end, then fills the fields.
class Builder {
public:
    std::shared_ptr<Node> Build(const Element& root) {
        auto node = BuildNode(root);
        for (const auto& [element, component] : _components) {
            ElementFields fields(*element, &component->GetNode());
            component->Describe(fields);
            if (!fields.IsRead("enabled")) {    // unless the component has such a field of its own
                bool enabled = true;
                fields.Value("enabled", enabled, Need::Optional);
                if (!enabled) component->SetEnabled(false);
            }
            fields.ExpectNoneLeft();
        }
        return node;
    }

private:
    std::shared_ptr<Node> BuildNode(const Element& element, Node* parent = nullptr) {
        ElementFields fields(element, /*node=*/nullptr);
        std::string name;
        bool active = true;
        Vec3 position, scale{1, 1, 1}, angles;
        fields.Value("name", name, Need::Optional);
        fields.Value("active", active, Need::Optional);
        fields.Value("position", position, Need::Optional);
        fields.Value("scale", scale, Need::Optional);
        fields.Value("angles", angles, Need::Optional);
        fields.ExpectNoAttributeLeft();

        auto node = Node::MakeLoose(name, active, parent);
        node->SetLocalPosition(position);
        node->SetLocalScale(scale);
        node->SetLocalAngles(angles);
        for (Piece* piece : element.rootOf) piece->root = node.get();
        for (const Element& child : element.children) {
            if (child.IsNode()) {
                BuildNode(child, node.get());
                continue;
            }
            Component* component = components.Make(child.kind);
            if (!component) child.origin.Fail("no component is called " + child.kind);
            node->Attach(component);
            _components.emplace_back(&child, component);
        }
        return node;
    }

    std::vector<std::pair<const Element*, Component*>> _components;
};

}    // namespace

Component* ComponentCatalogue::Make(const std::string& name) const {
    const auto maker = _makers.find(name);
    return maker == _makers.end() ? nullptr : maker->second();
}

Ref<Node> LoadView(const std::string& name, Node* parent) { return LoadLooseView(name)->Enter(parent); }

std::shared_ptr<Node> LoadLooseView(const std::string& name) { return ViewText(name, folders).Build(); }

struct ViewText::Content {
    Reader reader;    // owns what the elements point to
    Element root;
};

ViewText::ViewText(const std::string& view, std::vector<std::string> roots)
    : _content(new Content{Reader(std::move(roots)), {}}) {
    _content->root = _content->reader.Read(view);
}
ViewText::~ViewText() = default;

void ViewText::VisitValues(const std::function<void(const std::string&)>& visit) const {
    const auto visitElement = [&](const auto& self, const Element& element) -> void {
        for (const Attribute& attribute : element.attributes) visit(attribute.value);
        for (const Element& child : element.children) self(self, child);
    };
    visitElement(visitElement, _content->root);
}

std::shared_ptr<Node> ViewText::Build() { return Builder().Build(_content->root); }

bool HasView(const std::string& name) { return !FindFile(name, folders).empty(); }

const std::vector<std::string>& ViewFolders() { return folders; }
void SetViewFolders(std::vector<std::string> names) { folders = std::move(names); }

std::vector<std::string> AllViews() {
    std::set<std::string> views;
    for (const std::string& root : folders)
        for (const std::string& folder : WithSubfolders(root))
            for (const std::filesystem::path file : files::ListFiles(folder))
                if (file.extension() == ".xml") views.insert(file.stem());
    return {views.begin(), views.end()};
}

}    // namespace engine
