#pragma once
#include <any>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/base/event.h"

namespace Vantor::Core {

struct OrvikSettings {
    std::string AppId, AppVersion;
};

// The kit's dependency injection container: one service a type, all made at once, by the factories that packages
// register with the builder. Misuse throws. Not thread-safe.
class Orvik {
public:
    class Builder;
    class Initializer;
    struct PackageType;

    using TypeKey = std::type_index;
    using Action = std::function<void()>;
    template <class T> using Factory = std::function<std::shared_ptr<T>(Initializer&)>;
    template <class T> using Decorator = std::function<std::shared_ptr<T>(Initializer&, std::shared_ptr<T>)>;

    // A service of any type. Dispose() calls the service's own, if it has one.
    class Instance {
    public:
        Instance() = default;
        template <class T> Instance(std::shared_ptr<T> object) {
            if constexpr (requires { object->Dispose(); })
                if (object) _dispose = [object] { object->Dispose(); };
            if (object) _object = std::move(object);
        }
        template <class T> std::shared_ptr<T> As() const {    // std::bad_any_cast when it is of another type
            return _object.has_value() ? std::any_cast<std::shared_ptr<T>>(_object) : nullptr;
        }
        void Dispose() const {
            if (_dispose) _dispose();
        }

    private:
        std::any _object;
        Action _dispose;
    };
    using UntypedFactory = std::function<Instance(Initializer&)>;
    using UntypedDecorator = std::function<Instance(Initializer&, Instance)>;

    // If the package IfPresent is registered, ThenRequired must be too; unless IsRequired, its absence only warns. Both
    // are full names: "Package.Class".
    struct DependencyUnionExpected {
        std::string IfPresent, ThenRequired;
        bool IsRequired;
    };

    // Base of all packages. They derive from Dependency, which lists the packages that they require:
    //   class OrvikDependencyCoreNet : public Orvik::Dependency<OrvikDependencyCoreUtil> {
    //       void Init(Orvik::Builder& builder) override;
    //   };
    class DependencyBase {
    public:
        virtual ~DependencyBase() = default;
        virtual std::vector<PackageType> Dependencies() const = 0;
        virtual std::vector<DependencyUnionExpected> Unions() const { return {}; }
        virtual void Init(Builder& builder) = 0;
    };
    template <class... Required> class Dependency : public DependencyBase {
        std::vector<PackageType> Dependencies() const override;
    };

    ~Orvik() { Dispose(); }

    template <class T> std::shared_ptr<T> Get() const { return Get(typeid(T)).template As<T>(); }
    const Instance& Get(TypeKey type) const;
    template <class T> void OnDispose(Action action) { OnDispose(typeid(T), std::move(action)); }
    void OnDispose(TypeKey type, Action action);

    // Newest first: a service's clean-up actions, the last added first, then the service itself.
    void Dispose();

private:
    struct BuilderState;

    Orvik() = default;

    std::map<TypeKey, Instance> _instances;
    std::vector<TypeKey> _createdOrder;
    std::map<TypeKey, std::vector<Action>> _disposalActions;
};

struct Orvik::PackageType {
    TypeKey Type;
    std::unique_ptr<DependencyBase> (*Create)();

    template <class T> static PackageType Of() {
        return {typeid(T), [] { return std::unique_ptr<DependencyBase>(std::make_unique<T>()); }};
    }
};

template <class... Required> std::vector<Orvik::PackageType> Orvik::Dependency<Required...>::Dependencies() const {
    return {PackageType::Of<Required>()...};
}

// Factories and decorators get from it the services that they depend on.
class Orvik::Initializer {
public:
    // Raised with the type's full name. If its factory asks for other types, theirs are raised in between.
    inline static engine::SharedEvent<const std::string&> OnTypeConstructionStarted, OnTypeConstructionFinished;

    template <class T> std::shared_ptr<T> Get() { return Get(typeid(T)).template As<T>(); }
    const Instance& Get(TypeKey type);
    template <class T> void OnDispose(Action action) { _orvik.OnDispose<T>(std::move(action)); }
    void OnDispose(TypeKey type, Action action) { _orvik.OnDispose(type, std::move(action)); }

private:
    friend Builder;
    Initializer(const BuilderState& state, Orvik& orvik) : _state(state), _orvik(orvik) {}

    const BuilderState& _state;
    Orvik& _orvik;
    std::vector<TypeKey> _underConstruction;
};

class Orvik::Builder {
public:
    explicit Builder(OrvikSettings settings);
    ~Builder();

    std::size_t StateDependencies() const;    // how many packages are registered

    // Registers a package once, after those it requires, whose factories it may replace.
    template <class T> void Register() { Register(PackageType::Of<T>()); }
    void Register(const PackageType& package);
    void RegisterAll(const std::vector<PackageType>& packages);

    // The last factory of a type counts.
    template <class T> void Set(std::shared_ptr<T> instance) { Set(typeid(T), std::move(instance)); }
    template <class T> void Set(T value) { Set(std::make_shared<T>(std::move(value))); }
    void Set(TypeKey type, Instance instance);
    template <class T> void SetFactory(Factory<T> factory) {
        SetFactory(typeid(T), factory ? UntypedFactory(std::move(factory)) : nullptr);
    }
    void SetFactory(TypeKey type, UntypedFactory factory);

    template <class T> void AddDecorator(Decorator<T> decorator) {
        AddDecorator(
            typeid(T), !decorator ? UntypedDecorator()
                                  : [decorator = std::move(decorator)](Initializer& kit, const Instance& inner) {
                                        return Instance(decorator(kit, inner.As<T>()));
                                    });
    }
    void AddDecorator(TypeKey type, UntypedDecorator decorator);
    template <class T> bool RemoveDecorators() { return RemoveDecorators(typeid(T)); }
    bool RemoveDecorators(TypeKey type);

    template <class T> void OnDispose(Action action) { OnDispose(typeid(T), std::move(action)); }
    void OnDispose(TypeKey type, Action action);

    // Every call builds everything anew.
    std::shared_ptr<Orvik> Build(bool validateDependencyUnions);

private:
    void ValidateDependencyUnions() const;

    std::unique_ptr<BuilderState> _state;
};

}    // namespace Vantor::Core
