#pragma once
#include <string>
#include <string_view>

namespace engine {

// How a language writes numbers, dates and letter case. Passed to calls, as the process's locale is never used.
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
    // "tr-TR", "tr", "en-US", "en", ""; throws std::invalid_argument for any other.
    static const Culture& Get(std::string_view code);

    // The game's language, which also stands for the device's culture. Set by the localisation; "tr" at the start.
    static const Culture& Current();
    static void SetCurrent(const Culture& culture);

    friend bool operator==(const Culture&, const Culture&) = default;
};

}    // namespace engine
