/*
 * Builds native objects whose methods first raise Called with a readable form of the call and then
 * run the given function. A class is such an object registered under a name.
 */
#include "standin/ads/native_objects.h"

#include "engine/base/text.h"

namespace standin {

// Texts aren't quoted, so the text "3" and the number 3 read alike.
static std::string ArgumentText(const engine::NativeValue& value) {
    if (engine::native::IsAbsent(value)) return "none";
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
    if (const auto* number = std::get_if<std::int32_t>(&value)) return std::to_string(*number);
    if (const auto* number = std::get_if<std::int64_t>(&value)) return std::to_string(*number);
    return "object";
}

NativeObjects::~NativeObjects() {
    for (const std::string& name : _classNames) engine::RegisterNative(name, nullptr);
    // The weak pointers keep no object alive; they only find those that someone still holds.
    for (const auto& weak : _objects)
        if (const auto object = weak.lock()) object->methods.clear();
}

engine::NativeLink NativeObjects::Make(const Methods& methods) {
    const auto object = std::make_shared<engine::NativeObject>();
    for (const auto& [name, method] : methods)
        object->methods.emplace(name, [this, name = name, method = method](const engine::NativeArguments& arguments) {
            std::vector<std::string> texts;
            for (const engine::NativeValue& argument : arguments) texts.push_back(ArgumentText(argument));
            Called.Raise(name + "(" + engine::Join(texts, ", ") + ")");
            return method(arguments);
        });
    // Forgets objects that nobody holds any more, so that the list doesn't grow with each call of
    // Make.
    std::erase_if(_objects, [](const auto& weak) { return weak.expired(); });
    _objects.push_back(object);
    return object;
}

void NativeObjects::AddClass(const std::string& name, const Methods& methods) {
    engine::RegisterNative(name, Make(methods));
    _classNames.push_back(name);
}

}    // namespace standin
