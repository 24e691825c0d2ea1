/*
 * Collects factories, decorators and clean-up actions in a builder and turns them into a container
 * with one instance for each type. Build asks an Initializer for each registered type in turn; a
 * factory may ask it for further types, which are then built first. The order in which instances
 * are finished is recorded, and Dispose walks it backwards, so a service goes before those that
 * its factory asked for. Builder state is only read during a build, so one builder can build
 * several containers.
 */
#include "core_runtime/container/Orvik.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/base/type_name.h"

namespace Vantor::Core {

struct Orvik::BuilderState {
    struct Package {
        TypeKey type;
        std::vector<DependencyUnionExpected> unions;
    };
    std::vector<Package> packages;                                // in the order they came
    std::vector<std::pair<TypeKey, UntypedFactory>> factories;    // in the order the types first came
    std::map<TypeKey, std::vector<UntypedDecorator>> decorators;
    std::map<TypeKey, std::vector<Action>> disposalActions;

    auto FindFactory(TypeKey type) const {
        return std::ranges::find(factories, type, &std::pair<TypeKey, UntypedFactory>::first);
    }
};

namespace {

// An empty function must fail here, not when it is called.
template <class Function> Function Present(Function function, const char* name) {
    if (!function) throw std::invalid_argument(name);
    return function;
}

std::runtime_error NotRegistered(std::type_index type) {
    return std::runtime_error("Attempting to get " + engine::ShortTypeName(type) +
                              " which has not been registered with set or set factory");
}

// The full name is made only when somebody listens.
template <class Event> void Tell(const Event& event, std::type_index type) {
    if (event.HasHandlers()) event.RaiseGuarded(engine::FullTypeName(type));
}

}    // namespace

const Orvik::Instance& Orvik::Get(TypeKey type) const {
    const auto found = _instances.find(type);
    return found == _instances.end() ? throw NotRegistered(type) : found->second;
}

// Dispose goes by the types that were built, so an action for a type that never was built does not
// run.
void Orvik::OnDispose(TypeKey type, Action action) {
    _disposalActions[type].push_back(Present(std::move(action), "action"));
}

// The destructor calls this too. The order is emptied before any action runs, so a second call,
// even from within an action, returns at once.
void Orvik::Dispose() {
    // An exception is reported and the remaining clean-up still runs; none may leave here, as the
    // destructor calls Dispose.
    const auto guarded = [](const auto& action) {
        try {
            action();
        } catch (...) { engine::ReportException(); }
    };
    // All services stay until the last is disposed: a clean-up action may ask for any of them.
    const std::vector<TypeKey> order = std::exchange(_createdOrder, {});
    if (order.empty()) return;
    for (const TypeKey type : order | std::views::reverse) {
        // The list is taken out first, so an action that adds another for the same type cannot
        // change the list being walked.
        auto actions = std::exchange(_disposalActions[type], {});
        for (; !actions.empty(); actions.pop_back()) guarded(actions.back());
        guarded([&] { _instances.at(type).Dispose(); });
    }
    // The entry leaves the map before its object is released, newest first. An object that others
    // still hold lives on.
    for (const TypeKey type : order | std::views::reverse) _instances.extract(type);
    _disposalActions.clear();
}

// Builds depth first. If A's factory asks for B, B is finished and recorded before A, and Build's
// later request for B returns here at once. Disposal then runs A, B.
const Orvik::Instance& Orvik::Initializer::Get(TypeKey type) {
    if (const auto built = _orvik._instances.find(type); built != _orvik._instances.end()) return built->second;
    const auto factory = _state.FindFactory(type);
    if (factory == _state.factories.end()) throw NotRegistered(type);
    const std::string name = engine::ShortTypeName(type);
    // The type is asked for again before it is finished. A decorator that asks for its own type
    // ends here too, since the instance is stored only after decoration.
    if (std::ranges::count(_underConstruction, type)) {
        std::string chain;
        for (auto each = _underConstruction.rbegin(); each != _underConstruction.rend(); ++each)
            chain += engine::ShortTypeName(*each) + " -> ";
        throw std::runtime_error("Cycle detected when executing factory for " + name + "\n" + chain + name);
    }

    Tell(OnTypeConstructionStarted, type);
    _underConstruction.push_back(type);
    // A shared_ptr calls its deleter even for a null pointer, so this pops the type on return and
    // on an exception alike.
    const std::shared_ptr<void> pop(nullptr, [this](void*) { _underConstruction.pop_back(); });
    Instance instance = factory->second(*this);
    // Decorators run in the order they were added, each around the result of the one before, so
    // the last is outermost.
    if (const auto decorators = _state.decorators.find(type); decorators != _state.decorators.end())
        for (const auto& decorator : decorators->second) instance = decorator(*this, std::move(instance));
    // An empty instance is stored too, so its factory is not asked again. References into a
    // std::map stay valid as more entries come, so this one can be returned.
    const Instance& kept = _orvik._instances[type] = std::move(instance);
    _orvik._createdOrder.push_back(type);
    Tell(OnTypeConstructionFinished, type);
    return kept;
}

// The settings become an ordinary service, first in the list, which factories can get as
// OrvikSettings.
Orvik::Builder::Builder(OrvikSettings settings) : _state(std::make_unique<BuilderState>()) { Set(std::move(settings)); }
// Defined here because BuilderState is incomplete in the header, and unique_ptr needs the whole
// type to delete it.
Orvik::Builder::~Builder() = default;

std::size_t Orvik::Builder::StateDependencies() const { return _state->packages.size(); }

void Orvik::Builder::Register(const PackageType& package) {
    if (std::ranges::count(_state->packages, package.Type, &BuilderState::Package::type)) return;
    // Registered before what it requires, as packages may require each other.
    const auto declaration = package.Create();
    _state->packages.push_back({package.Type, declaration->Unions()});
    RegisterAll(declaration->Dependencies());
    // If A and B require each other, Register(A) lists A and goes on to B, which finds A listed.
    // B's Init runs first, then A's.
    declaration->Init(*this);
}

void Orvik::Builder::RegisterAll(const std::vector<PackageType>& packages) {
    for (const PackageType& package : packages) Register(package);
}

void Orvik::Builder::Set(TypeKey type, Instance instance) {
    // The factory hands out the same object at every build, so containers from one builder share
    // it.
    SetFactory(type, [instance = std::move(instance)](Initializer&) { return instance; });
}

void Orvik::Builder::SetFactory(TypeKey type, UntypedFactory factory) {
    Present(factory, "factory");
    const auto known = _state->FindFactory(type);
    // A replaced factory keeps its place in the build order. FindFactory gives a const iterator,
    // so it is turned into an index for writing.
    if (known == _state->factories.end()) _state->factories.emplace_back(type, std::move(factory));
    else _state->factories[known - _state->factories.begin()].second = std::move(factory);
}

void Orvik::Builder::AddDecorator(TypeKey type, UntypedDecorator decorator) {
    _state->decorators[type].push_back(Present(std::move(decorator), "decorator"));
}

bool Orvik::Builder::RemoveDecorators(TypeKey type) { return _state->decorators.erase(type) > 0; }

void Orvik::Builder::OnDispose(TypeKey type, Action action) {
    _state->disposalActions[type].push_back(Present(std::move(action), "action"));
}

std::shared_ptr<Orvik> Orvik::Builder::Build(bool validateDependencyUnions) {
    if (validateDependencyUnions) ValidateDependencyUnions();
    // The constructor is private, which make_shared could not reach.
    const std::shared_ptr<Orvik> orvik(new Orvik);
    orvik->_disposalActions = _state->disposalActions;
    Initializer initializer(*_state, *orvik);
    try {
        for (const auto& [type, factory] : _state->factories) initializer.Get(type);
    } catch (...) {
        // With an empty order, the destructor's call to Dispose does nothing.
        orvik->_createdOrder.clear();    // nothing is disposed: what was given with Set is still good for another build
        throw;
    }
    return orvik;
}

// Compares only the class names, ignoring case; the package names serve the message alone.
void Orvik::Builder::ValidateDependencyUnions() const {
    const auto isRegistered = [this](const std::string& className) {
        return std::ranges::any_of(_state->packages, [&](const auto& package) {
            return engine::EqualsIgnoringCase(engine::ShortTypeName(package.type), className);
        });
    };
    // "Package.Class" at its last point.
    const auto split = [](const std::string& name) {
        // "Kit.Net.Http" gives "Kit.Net" and "Http". Without a point, npos + 1 wraps to 0 and both
        // halves are the whole name.
        const std::size_t point = name.rfind('.');
        return std::pair(name.substr(0, point), name.substr(point + 1));
    };
    for (const auto& package : _state->packages) {
        for (const DependencyUnionExpected& expected : package.unions) {
            const auto [ifPackage, ifClass] = split(expected.IfPresent);
            const auto [thenPackage, thenClass] = split(expected.ThenRequired);
            if (!isRegistered(ifClass) || isRegistered(thenClass)) continue;
            const std::string text = engine::Format(
                "The class {0} {1} {2} if {3} is registered. Please either register the package {4} containing {2}"
                " or remove the package {5} containing {3}",
                engine::ShortTypeName(package.type), expected.IsRequired ? "requires" : "suggests", thenClass, ifClass,
                thenPackage, ifPackage);
            // The first missing requirement ends the check, while a suggestion only warns and the
            // loop goes on.
            if (expected.IsRequired) throw std::runtime_error(text);
            engine::console.Warning(text + " to remove this warning.");
        }
    }
}

}    // namespace Vantor::Core
