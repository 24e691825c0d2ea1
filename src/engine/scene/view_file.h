#pragma once
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/fields.h"

namespace engine {

// Says where and why, as "file:line: reason".
struct ViewFileError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The components that view files may name. Every folder adds its own in one function.
class ComponentCatalogue {
public:
    template <class T> void Add(std::string name) {
        _makers[std::move(name)] = []() -> Component* { return Component::New<T>(); };
    }
    Component* Make(const std::string& name) const;    // none when there is no such component

private:
    std::map<std::string, std::function<Component*()>> _makers;
};

inline ComponentCatalogue components;

// Builds the nodes that a view file describes:
//
//   <node name="Dialog" active="true" position="0 1">          nodes, with their own values
//       <Rectangle size="400 200"/>                            components, with their fields
//       <include view="Button" name="Close">                   another view file, as a child;
//           <Image color="danger"/>                            what stands in it changes or adds to the included one:
//           <node name="Label"><Text key="close"/></node>      components by kind, nodes by name
//       </include>
//   </node>
//
// A link names a node, or the end of its path: "Label", "Close/Label"; "." is the component's own. Exactly one has to
// fit. In an included view its own nodes are looked through first. Lists have commas. A record is an element named as
// its field:
//
//       <Tabs sections="First, Second" onSelected="Store:OnSection">
//           <price amount="5"/><price amount="10"/>
//       </Tabs>
//       <Button onClick="Popup:OnStars(3); Popup:OnText('a; b')"/>    with or without fixed values
//
// The nodes are complete, every link set, before any hook runs. Throws ViewFileError; then nothing is left behind.
Ref<Node> LoadView(const std::string& name, Node* parent = nullptr);
// Outside of the scene: a template to copy from, or data.
std::shared_ptr<Node> LoadLooseView(const std::string& name);
bool HasView(const std::string& name);

// The same in two steps, since reading takes longer than building: any thread may read the files, the main thread
// builds the nodes, once.
class ViewText {
public:
    ViewText(const std::string& view, std::vector<std::string> folders);
    ~ViewText();
    void VisitValues(const std::function<void(const std::string&)>& visit) const;    // of all attributes
    std::shared_ptr<Node> Build();                                                   // outside of the scene

private:
    struct Content;
    std::unique_ptr<Content> _content;
};

// Where views are looked for, in this order; "assets/views" at first. The folders directly below one count
// as part of it: a name that stands in two of them is an error.
void SetViewFolders(std::vector<std::string> folders);
const std::vector<std::string>& ViewFolders();
std::vector<std::string> AllViews();    // names of all that the folders hold

}    // namespace engine
