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

// The kit's services, one for each type, all built at once. A package of the kit registers with the builder how its
// services are made. Misuse throws. One thread at a time.
class Orvik {
public:
    class Builder;
    class Initializer;
    struct PackageType;

    using TypeKey = std::type_index;
    using Action = std::function<void()>;
    template <class T> using Factory = std::function<std::shared_ptr<T>(Initializer&)>;
    template <class T> using Decorator = std::function<std::shared_ptr<T>(Initializer&, std::shared_ptr<T>)>;

    // A service of any type. Where the type has a Dispose(), that ends it.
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

    // "When that package is registered, this one must be (or should be) too." The names are full, with points.
    struct DependencyUnionExpected {
        std::string IfPresent, ThenRequired;
        bool IsRequired;
    };

    // What every package derives from, in the form that lists the packages it needs:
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

// What factories and decorators get the services from that they build on.
class Orvik::Initializer {
public:
    // The full name of the type. A type's start comes before those of the types its factory asks for.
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

    // Once a package, after the packages it requires: it may replace their factories.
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
