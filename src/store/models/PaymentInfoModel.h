#pragma once
#include <cstdint>
#include <string>

#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Since when the player is with us, and when he last paid.
class PaymentInfoModel : public IClearable {
public:
    std::string Uid;

    void Fill(std::string uid, std::int64_t createDate, std::int64_t lastPurchaseDate);    // in Unix seconds
    std::int64_t LifeTime() const;                                                         // in seconds
    std::int64_t LastPurchaseTime() const;    // seconds ago; 0 without a purchase
    void Clear() override { Fill({}, 0, 0); }

private:
    std::int64_t _createDate = 0, _lastPurchaseDate = 0;
};

}    // namespace Tessaro
