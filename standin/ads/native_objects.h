#pragma once
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/device/bridge.h"

namespace standin {

// The classes and objects that a stand-in puts on the native bridge. The client may hold them longer than the stand-in
// lives: its destructor removes their methods, which would use freed memory.
class NativeObjects {
public:
    using Methods = engine::NativeObject::Methods;

    NativeObjects() = default;
    NativeObjects(const NativeObjects&) = delete;
    ~NativeObjects();

    engine::Event<const std::string&> Called;    // before each call, as "name(text, 3, object, none)"

    engine::NativeLink Make(const Methods& methods = {});
    void AddClass(const std::string& name, const Methods& methods);

private:
    std::vector<std::string> _classNames;
    std::vector<std::weak_ptr<engine::NativeObject>> _objects;
};

}    // namespace standin
