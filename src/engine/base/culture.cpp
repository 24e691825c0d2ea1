#include "engine/base/culture.h"

#include <algorithm>
#include <atomic>
#include <list>
#include <mutex>
#include <stdexcept>

#include "engine/base/text.h"

namespace engine {

const Culture& Culture::Invariant() {
    static const Culture culture;
    return culture;
}

const Culture& Culture::EnUs() {
    static const Culture culture{.code = "en-US", .currencySymbol = "$", .generalDate = "M/d/yyyy h:mm:ss tt"};
    return culture;
}

const Culture& Culture::TrTr() {
    static const Culture culture{.code = "tr-TR",
                                 .decimalPoint = ",",
                                 .groupSeparator = ".",
                                 .currencySymbol = "₺",
                                 .generalDate = "d.MM.yyyy HH:mm:ss",
                                 .turkishLetters = true};
    return culture;
}

const Culture& Culture::Get(std::string_view code) {
    if (code.empty()) return Invariant();
    if (EqualsIgnoringCase(code, "en-US") || EqualsIgnoringCase(code, "en")) return EnUs();
    if (EqualsIgnoringCase(code, "tr-TR") || EqualsIgnoringCase(code, "tr")) return TrTr();
    throw std::invalid_argument("Unknown culture: " + std::string(code));
}

static std::atomic<const Culture*> current = nullptr;

const Culture& Culture::Current() {
    const Culture* culture = current;
    return culture ? *culture : TrTr();
}

void Culture::SetCurrent(const Culture& culture) {
    // Kept for good: another thread may still read the one before.
    static std::mutex mutex;
    static std::list<Culture> known;
    const std::lock_guard lock(mutex);
    auto place = std::find(known.begin(), known.end(), culture);
    if (place == known.end()) place = known.insert(place, culture);
    current = &*place;
}

}    // namespace engine
