#pragma once
#include <string>

namespace Tessaro {

struct IRequest {
    virtual ~IRequest() = default;
    virtual int Command() const = 0;
    virtual std::string ToString() const = 0;    // the JSON text that is sent
};

}    // namespace Tessaro
