#pragma once
#include <memory>
#include <string>
#include <utility>

#include "server_link/models/UserModel.h"

namespace Tessaro {

// The player who began a purchase. If he signs out before it ends, neither the payment dialog nor a message may open.
class Buyer {
public:
    explicit Buyer(std::shared_ptr<const UserModel> userModel)
        : _userModel(std::move(userModel)), _userId(_userModel->UserId) {}

    const std::string& UserId() const { return _userId; }
    bool IsSignedIn() const { return _userModel->IsSignedIn(_userId); }

private:
    std::shared_ptr<const UserModel> _userModel;
    std::string _userId;
};

}    // namespace Tessaro
