#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct XmlElement {
    std::string name;
    int line = 0;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<XmlElement> children;

    const std::string* Find(std::string_view attribute) const;
};

// Elements with attributes, as our own data files have them: no text between them, nothing set twice,
// no bottomless nesting.
struct XmlFile {
    // `name` is what errors call it. Throws FieldError, "name:line: reason".
    XmlFile(const std::string& path, std::string name);
    std::string At(int line) const { return name + ":" + std::to_string(line) + ": "; }

    std::string name;
    XmlElement root;
};

}    // namespace engine
