#pragma once
#include <map>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "shell/locator/IServiceLocator.h"

namespace Meridane::ServiceLocating {

struct CyclicServiceLocatorContextHierarchyException : std::logic_error {
    CyclicServiceLocatorContextHierarchyException() : std::logic_error("Can't set the parent to a child.") {}
};

// One registry for each context. The key type's default value is the root, and the parent of whatever has no other.
template <class TContext> class DictionaryServiceLocator {
public:
    DictionaryServiceLocator() = default;
    DictionaryServiceLocator(const DictionaryServiceLocator&) = delete;
    ~DictionaryServiceLocator() {    // newest first: later ones hold earlier ones
        for (auto& [context, registry] : _contexts)
            if (context != TContext()) Free(registry);
        for (auto& [context, registry] : _contexts) Free(registry);
    }

    template <class T> bool Add(TContext context, const std::shared_ptr<std::type_identity_t<T>>& instance) {
        return AddEntry(context, typeid(T), Entry::Of<T>(instance));
    }
    template <class T> std::shared_ptr<T> Get(TContext context) const {
        const Entry* entry = Find(context, typeid(T));
        return entry ? std::static_pointer_cast<T>(entry->object) : nullptr;
    }
    template <class T, class TImpl> std::shared_ptr<T> Get(TContext context) {
        if (auto found = Get<T>(context)) return found;
        std::shared_ptr<T> made = std::make_shared<TImpl>();
        Add<T>(context, made);
        return made;
    }

    // Every instance of the context that is a T, once for each type it is registered under. Parents are not asked.
    template <class T> std::vector<std::shared_ptr<T>> GetAll(TContext context) {
        std::vector<std::shared_ptr<T>> found;
        for (const Entry& entry : _contexts[context].entries)
            if (auto match = entry.template As<T>()) found.push_back(std::move(match));
        return found;
    }

    void DisposeContext(TContext context) {
        for (const TContext child : GetChildContexts(context)) DisposeContext(child);
        const auto registry = _contexts.find(context);
        if (registry == _contexts.end()) return;
        for (std::size_t i = 0; i < registry->second.entries.size(); ++i)
            if (const auto dispose = registry->second.entries[i].dispose) dispose();
        Registry ended = std::move(registry->second);
        _contexts.erase(registry);
        Free(ended);
    }

    void SetContextParent(TContext context, TContext parent) {
        if (IsChildOf(parent, context)) throw CyclicServiceLocatorContextHierarchyException();
        _parents[context] = parent;
    }

    bool AddEntry(TContext context, std::type_index type, Entry entry) {
        Registry& registry = _contexts[context];
        if (!registry.places.emplace(type, registry.entries.size()).second) return false;
        registry.entries.push_back(std::move(entry));
        return true;
    }
    const Entry* Find(TContext context, std::type_index type) const {
        if (const auto registry = _contexts.find(context); registry != _contexts.end())
            if (const Entry* entry = FindIn(registry->second, type)) return entry;
        const TContext parent = GetParent(context);
        return parent == context ? nullptr : Find(parent, type);
    }

private:
    struct Registry {
        std::vector<Entry> entries;    // as they were added
        std::unordered_map<std::type_index, std::size_t> places;
    };

    static const Entry* FindIn(const Registry& registry, std::type_index type) {
        const auto place = registry.places.find(type);
        const bool isThere = place != registry.places.end() && place->second < registry.entries.size();
        return isThere ? &registry.entries[place->second] : nullptr;    // a destructor may ask while they are freed
    }
    static void Free(Registry& registry) {
        while (!registry.entries.empty()) registry.entries.pop_back();
    }
    TContext GetParent(TContext context) const {
        const auto parent = _parents.find(context);
        return parent == _parents.end() ? TContext() : parent->second;
    }
    std::vector<TContext> GetChildContexts(TContext context) const {
        std::vector<TContext> children;
        for (const auto& [other, registry] : _contexts)
            if (other != context && GetParent(other) == context) children.push_back(other);
        return children;
    }
    bool IsChildOf(TContext possibleChild, TContext possibleParent) const {
        if (possibleChild == possibleParent) return false;
        const TContext parent = GetParent(possibleChild);
        if (parent == possibleChild) return false;
        return parent == possibleParent || IsChildOf(parent, possibleParent);
    }

    std::map<TContext, Registry> _contexts;
    std::map<TContext, TContext> _parents;
};

// What services get: the locator seen from one context. It must not outlive the locator.
template <class TContext> class ContextBoundServiceLocator : public IServiceLocator {
public:
    ContextBoundServiceLocator(TContext context, DictionaryServiceLocator<TContext>& serviceLocator)
        : _context(context), _serviceLocator(serviceLocator) {}
    void Dispose() override { _serviceLocator.DisposeContext(_context); }

private:
    bool AddEntry(std::type_index type, Entry entry) override {
        return _serviceLocator.AddEntry(_context, type, std::move(entry));
    }
    const Entry* Find(std::type_index type) const override { return _serviceLocator.Find(_context, type); }

    const TContext _context;
    DictionaryServiceLocator<TContext>& _serviceLocator;
};

}    // namespace Meridane::ServiceLocating
