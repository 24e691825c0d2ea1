/*
 * Gives log lines readable names for ErrorType values through one shared table. The unnamed
 * parameter only selects the overload by its type; its value isn't looked at, so every ErrorType
 * yields the same table.
 */
#pragma once
#include "engine/base/enum_names.h"
#include "shell/events/Error.h"

namespace Tessaro {

// For log lines.
inline const engine::EnumNames& NamesOf(ErrorType) {
    using enum ErrorType;
    // Built on the first call and kept from then on, so the returned reference stays valid for
    // later callers. The pairs are written by hand: a value added to ErrorType needs its own entry
    // here, as nothing derives the list from the enum.
    static const auto names = engine::MakeEnumNames<ErrorType>({{Default, "Default"},
                                                                {RestError, "RestError"},
                                                                {FacebookSdkError, "FacebookSdkError"},
                                                                {FacebookLoginCancelled, "FacebookLoginCancelled"},
                                                                {FacebookInviteCancelled, "FacebookInviteCancelled"},
                                                                {FacebookInviteListEmpty, "FacebookInviteListEmpty"},
                                                                {LoginFailed, "LoginFailed"},
                                                                {LoginTimeout, "LoginTimeout"},
                                                                {IapFraudError, "IapFraudError"},
                                                                {PurchaseCancelled, "PurchaseCancelled"},
                                                                {UserBanned, "UserBanned"},
                                                                {UserNotFound, "UserNotFound"},
                                                                {SiwaCancelled, "SiwaCancelled"},
                                                                {NoAdAvailable, "NoAdAvailable"}});
    return names;
}

}    // namespace Tessaro
