#include "store/models/PaymentInfoModel.h"

#include <utility>

#include "engine/base/clock.h"

namespace Tessaro {

void PaymentInfoModel::Fill(std::string uid, std::int64_t createDate, std::int64_t lastPurchaseDate) {
    Uid = std::move(uid);
    _createDate = std::max<std::int64_t>(createDate, 0);
    _lastPurchaseDate = lastPurchaseDate;
}

std::int64_t PaymentInfoModel::LifeTime() const { return engine::clock.UnixSeconds() - _createDate; }

std::int64_t PaymentInfoModel::LastPurchaseTime() const {
    return _lastPurchaseDate < 1 ? 0 : engine::clock.UnixSeconds() - _lastPurchaseDate;
}

}    // namespace Tessaro
