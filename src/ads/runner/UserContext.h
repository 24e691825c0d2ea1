/*
 * Passes the player's ids, tokens and targeting parameters to a native SDK object. The handle is
 * made together with the C++ object and goes into each call below; PeloraContext also hands it to
 * the native context it creates. TargetingContext puts shorter names on the three targeting calls,
 * which reach the same native object through the inherited handle.
 */
#pragma once
#include <string>

#include "ads/bridge/NativeInterface.h"

namespace Vantor::Ads::Engine {

// Who the player is, for the SDK. Every change goes to the native object at once; nothing is kept here.
class UserContext {
public:
    // Const, so a context stays with one native object for life and can't be assigned from
    // another.
    const NativeHandle Handle = NativeInterface::CreateUserContext();

    void SetAppNetworkUserId(const std::string& id) { NativeInterface::SetAppNetworkUserId(Handle, id); }
    void SetPlayerId(const std::string& id) { NativeInterface::SetPlayerId(Handle, id); }
    void SetMarloId(const std::string& id) { NativeInterface::SetMarloId(Handle, id); }
    void SetMarloToken(const std::string& token) { NativeInterface::SetMarloToken(Handle, token); }
    void SetFacebookId(const std::string& id) { NativeInterface::SetFacebookId(Handle, id); }
    void SetFacebookToken(const std::string& token) { NativeInterface::SetFacebookToken(Handle, token); }
    void SetBrennId(const std::string& id) { NativeInterface::SetBrennId(Handle, id); }
    void SetBrennToken(const std::string& token) { NativeInterface::SetBrennToken(Handle, token); }
    void UserAuthInfo(const std::string& snId, const std::string& snKesh, const std::string& snAuthToken) {
        NativeInterface::SetUserAuthInfo(Handle, snId, snKesh, snAuthToken);
    }

    void AddCustomTargetingParameter(const TargetingParameter& parameter) {
        NativeInterface::AddCustomTargetingParameter(Handle, parameter);
    }
    void RemoveCustomTargetingParameter(const std::string& key) {
        NativeInterface::RemoveCustomTargetingParameter(Handle, key);
    }
    void RemoveAllCustomTargetingParameters() { NativeInterface::RemoveAllCustomTargetingParameters(Handle); }
};

// It holds no state of its own, so a shared pointer to it can be given to PeloraContext as the
// user context.
class TargetingContext : public UserContext {
public:
    void AddTargetingParameter(const TargetingParameter& parameter) { AddCustomTargetingParameter(parameter); }
    void RemoveTargetingParameter(const std::string& key) { RemoveCustomTargetingParameter(key); }
    void RemoveTargetingParameters() { RemoveAllCustomTargetingParameters(); }
};

}    // namespace Vantor::Ads::Engine
