#pragma once
#include <string>

#include "engine/json/json.h"

namespace Tessaro {

// An answer whose status is a number, 1 for "done".
struct StatusResponse {
    int Status = 0;
    std::string Message;

    bool Success() const { return Status == 1; }
    void Describe(engine::JsonFields& fields) {
        fields("status", Status);
        fields("message", Message);
    }
};

}    // namespace Tessaro
