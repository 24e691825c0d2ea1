#pragma once
#include <memory>
#include <string>
#include <utility>

#include "server_link/models/UserModel.h"

namespace Tessaro {

// Who was signed in when something was bought. The purchase takes its time, and he may have gone meanwhile: then no
// payment sheet may open for him any more, and no message.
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
