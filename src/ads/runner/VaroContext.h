/*
 * Keeps key and value attributes in a native object, reached through a handle that is made with
 * the C++ object. KeyExists asks the native side, since no copy of the attributes is held here.
 */
#pragma once
#include <string>

#include "ads/bridge/NativeInterface.h"

namespace Vantor::Ads::Engine {

// What the SDK tells the experiment service about the application.
class VaroContext {
public:
    const NativeHandle Handle = NativeInterface::CreateVaroContext();

    void AddAttribute(const std::string& key, const std::string& value) {
        NativeInterface::AddAttributeVaroContext(Handle, key, value);
    }
    void RemoveAttribute(const std::string& key) { NativeInterface::RemoveAttributeVaroContext(Handle, key); }
    bool KeyExists(const std::string& key) const { return NativeInterface::KeyExistsVaroContext(Handle, key); }
};

}    // namespace Vantor::Ads::Engine
