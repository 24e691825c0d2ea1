#pragma once

namespace Vantor::Payments::IAP {

enum class AndroidStore { GooglePlay = 0, Amazon = 1 };

}    // namespace Vantor::Payments::IAP
