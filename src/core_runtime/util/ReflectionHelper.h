#pragma once
#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// Parts of the program that others ask for by name, as a build may lack them. The program's start adds those it has.
// Type names are full, with points: "Vantor.Core.PackageInfo". Any thread.
namespace Vantor::Core::Util::ReflectionHelper {

std::vector<std::string> TypeNames();    // sorted
bool TryResolveType(const std::string& typeName);

// A static property with its value, or a static method as a std::function.
void AddMember(const std::string& typeName, const std::string& name, std::any member);
std::any FindMember(const std::string& typeName, const std::string& name);    // empty when missing

// How TryResolve makes an object of that type, seen as a T.
template <class T, class... Arguments>
void AddConstructor(const std::string& typeName,
                    std::type_identity_t<std::function<std::shared_ptr<T>(Arguments...)>> constructor) {
    AddMember(typeName, "new", std::move(constructor));
}

template <class Signature>    // none when missing
std::function<Signature> TryResolveStaticMethod(const std::string& typeName, const std::string& methodName) {
    const std::any member = FindMember(typeName, methodName);
    const auto* method = std::any_cast<std::function<Signature>>(&member);
    return method ? *method : nullptr;
}

// True when there is such a property; the value is the default when the property is no T.
template <class T> bool TryGetProperty(const std::string& typeName, const std::string& propertyName, T& value) {
    const std::any member = FindMember(typeName, propertyName);
    const T* property = std::any_cast<T>(&member);
    value = property ? *property : T();
    return member.has_value();
}

// A new object; none when the type is missing, can't be made from these arguments or fails to.
template <class T, class... Arguments>
std::shared_ptr<T> TryResolve(const std::string& typeName, Arguments... arguments) {
    const auto constructor = TryResolveStaticMethod<std::shared_ptr<T>(Arguments...)>(typeName, "new");
    try {
        return constructor ? constructor(std::move(arguments)...) : nullptr;
    } catch (...) { return nullptr; }
}

}    // namespace Vantor::Core::Util::ReflectionHelper
