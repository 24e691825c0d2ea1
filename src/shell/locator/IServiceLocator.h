#pragma once
#include <functional>
#include <memory>
#include <type_traits>
#include <typeindex>

namespace Tessaro {

struct IDisposable {
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;    // may be called twice
};

// Services and models of the master context that forget a player's data whenever the application goes to the login
// screen.
struct IClearable {
    virtual ~IClearable() = default;
    virtual void Clear() = 0;
};

// Services and models that start afresh with every change of context.
struct IContextClearable {
    virtual ~IContextClearable() = default;
    virtual void Clear() = 0;
};

}    // namespace Tessaro

namespace Meridane::ServiceLocating {

// One registered instance, which may be null, and its optional interfaces.
struct Entry {
    std::shared_ptr<void> object;
    std::function<void()> dispose;
    std::shared_ptr<Tessaro::IClearable> clearable;
    std::shared_ptr<Tessaro::IContextClearable> contextClearable;

    template <class T> static Entry Of(const std::shared_ptr<T>& instance) {
        Entry entry;
        entry.object = std::const_pointer_cast<std::remove_const_t<T>>(instance);
        if (!instance) return entry;
        if constexpr (std::is_polymorphic_v<T>) {
            entry.clearable = std::dynamic_pointer_cast<Tessaro::IClearable>(instance);
            entry.contextClearable = std::dynamic_pointer_cast<Tessaro::IContextClearable>(instance);
            if (const auto disposable = std::dynamic_pointer_cast<Tessaro::IDisposable>(instance)) {
                entry.dispose = [disposable] { disposable->Dispose(); };
                return entry;
            }
        }
        if constexpr (requires { instance->Dispose(); }) entry.dispose = [instance] { instance->Dispose(); };
        return entry;
    }
    template <class T> std::shared_ptr<T> As() const {
        static_assert(std::is_same_v<T, Tessaro::IClearable> || std::is_same_v<T, Tessaro::IContextClearable>,
                      "only these can be asked for across registrations");
        if constexpr (std::is_same_v<T, Tessaro::IClearable>) return clearable;
        else return contextClearable;
    }
};

// Where services, models and controllers find each other: by the exact type they were registered under. The first one
// registered under a type stays. Seen from one context; what it lacks is looked for in its parent. Main thread only.
class IServiceLocator : public std::enable_shared_from_this<IServiceLocator> {
public:
    virtual ~IServiceLocator() = default;

    template <class T> bool Add(const std::shared_ptr<std::type_identity_t<T>>& instance) {
        return AddEntry(typeid(T), Entry::Of<T>(instance));
    }
    template <class T> std::shared_ptr<T> Require() const {    // for what must exist: throws, naming T, when it doesn't
        if (auto found = Get<T>()) return found;
        ThrowMissing(typeid(T));
    }
    template <class T> std::shared_ptr<T> Get() const {    // for what may be absent: null then
        const Entry* entry = Find(typeid(T));
        return entry ? std::static_pointer_cast<T>(entry->object) : nullptr;
    }
    template <class T, class TImpl> std::shared_ptr<T> Get() {    // made on first use
        if (auto found = Get<T>()) return found;
        std::shared_ptr<T> made = std::make_shared<TImpl>();
        Add<T>(made);
        return made;
    }
    virtual void Dispose() = 0;

protected:
    virtual bool AddEntry(std::type_index type, Entry entry) = 0;
    virtual const Entry* Find(std::type_index type) const = 0;

private:
    [[noreturn]] static void ThrowMissing(std::type_index type);
};

}    // namespace Meridane::ServiceLocating

namespace Tessaro {
using Meridane::ServiceLocating::IServiceLocator;
}
