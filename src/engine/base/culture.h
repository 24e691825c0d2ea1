#pragma once
#include <string>
#include <string_view>

namespace engine {

// How numbers, dates and letter case are written somewhere. Given to every call that needs one; the process has none.
struct Culture {
    std::string code;    // "" is the invariant one
    std::string decimalPoint = ".";
    std::string groupSeparator = ",";
    std::string currencySymbol = "¤";
    std::string generalDate = "MM/dd/yyyy HH:mm:ss";
    bool turkishLetters = false;    // i becomes İ

    static const Culture& Invariant();
    static const Culture& EnUs();
    static const Culture& TrTr();
    // "tr-TR", "tr", "en-US", "en", ""; throws std::invalid_argument.
    static const Culture& Get(std::string_view code);

    // The game's language, which also stands for the device's culture. Set by the localisation; "tr" at the start.
    static const Culture& Current();
    static void SetCurrent(const Culture& culture);

    friend bool operator==(const Culture&, const Culture&) = default;
};

}    // namespace engine
