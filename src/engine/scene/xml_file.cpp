#include "engine/scene/xml_file.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/scene/fields.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr int deepest = 100;

class Converter {
public:
    Converter(const XmlFile& file, const std::string& text) : _file(file) {
        for (auto end = text.find('\n'); end != text.npos; end = text.find('\n', end + 1))
            _lineEnds.push_back(static_cast<std::ptrdiff_t>(end));
    }

    int LineAt(std::ptrdiff_t offset) const {
        return 1 + static_cast<int>(std::lower_bound(_lineEnds.begin(), _lineEnds.end(), offset) - _lineEnds.begin());
    }

    XmlElement Convert(pugi::xml_node from, int depth = 0) const {
        XmlElement element{from.name(), LineAt(from.offset_debug()), {}, {}};
        const auto fail = [&](const std::string& reason) { throw FieldError(_file.At(element.line) + reason); };
        if (depth > deepest) fail("nested too deeply");
        for (const pugi::xml_attribute attribute : from.attributes()) {
            if (element.Find(attribute.name())) fail(std::string(attribute.name()) + " is set twice");
            element.attributes.emplace_back(attribute.name(), attribute.value());
        }
        for (const pugi::xml_node child : from.children()) {
            if (child.type() != pugi::node_element) fail("there is text in " + element.name);
            element.children.push_back(Convert(child, depth + 1));
        }
        return element;
    }

private:
    const XmlFile& _file;
    std::vector<std::ptrdiff_t> _lineEnds;
};

}    // namespace

const std::string* XmlElement::Find(std::string_view attribute) const {
    for (const auto& [key, value] : attributes)
        if (key == attribute) return &value;
    return nullptr;
}

XmlFile::XmlFile(const std::string& path, std::string fileName) : name(std::move(fileName)) {
    std::string text;
    try {
        text = files::ReadText(path);
    } catch (const FileError& error) { throw FieldError(error.what()); }
    const Converter converter(*this, text);
    pugi::xml_document document;
    const auto parsed = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!parsed) throw FieldError(At(converter.LineAt(parsed.offset)) + parsed.description());
    root = converter.Convert(document.document_element());
}

}    // namespace engine
