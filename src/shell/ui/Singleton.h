#pragma once
#include <map>
#include <string>
#include <typeindex>

#include "engine/scene/scenes.h"

namespace Tessaro::UI {

struct Singletons {
    static const std::map<std::type_index, std::string> TypeNameMap;    // the resource that holds a type's one object
    static void MakeFor(std::type_index type);
};

// A component that exists once, whatever the scene, and is made on first use.
template <class T> class Singleton : public engine::Component {
public:
    static T& Instance() {
        if (!_instance)
            if (T* found = engine::scenes.First<T>()) found->CheckInstance();
        if (!_instance) Singletons::MakeFor(typeid(T));
        return *_instance;
    }

    virtual void Initialize() { GetNode().KeepAcrossScenes(); }    // called once
    void OnCreated() override { CheckInstance(); }
    void OnEnabled() override { CheckInstance(); }
    void OnDestroyed() override {
        if (IsInstance()) _instance = {};
    }

protected:
    bool IsInstance() const { return _instance.Get() == this; }

private:
    void CheckInstance() {
        if (IsInstance()) return;
        if (_instance) return GetNode().DestroyNow();
        _instance = static_cast<T*>(this);
        Initialize();
    }
    inline static engine::Ref<T> _instance;
};

}    // namespace Tessaro::UI
