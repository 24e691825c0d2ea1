/*
 * Numbers kinds of device in two separate enums and turns a value of either into its lowercase
 * name. The numberings disagree, so a value can't be cast across: Android is 1 in the first and 2
 * in the second.
 */
#pragma once

namespace Tessaro {

enum class DeviceType { Unknown = 0, Android = 1, Iphone = 2, Ipad = 3, Kindle = 4, Web = 5 };    // for the game server
enum class ClientDeviceType { WebGL = 0, Iphone = 1, Android = 2, Ipad = 3 };                     // for web requests

struct DeviceTypeExtensions {
    // Unknown and Kindle have no case here and give the empty string.
    static const char* StrValue(DeviceType type) {
        switch (type) {
            case DeviceType::Android: return "android";
            case DeviceType::Iphone: return "iphone";
            case DeviceType::Ipad: return "ipad";
            case DeviceType::Web: return "web";
            default: return "";
        }
    }
    static const char* StrValue(ClientDeviceType type) {
        switch (type) {
            case ClientDeviceType::WebGL: return "webgl";
            case ClientDeviceType::Iphone: return "iphone";
            case ClientDeviceType::Android: return "android";
            case ClientDeviceType::Ipad: return "ipad";
            default: return "";
        }
    }
};

}    // namespace Tessaro
