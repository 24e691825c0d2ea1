#pragma once
#include <string>

namespace Vantor::Payments::IAP::Impl {

// The three letters of ISO 3166 for a region's two, in any letter case; empty when there is no such region.
std::string ThreeLetterRegion(const std::string& twoLetters);

}    // namespace Vantor::Payments::IAP::Impl
