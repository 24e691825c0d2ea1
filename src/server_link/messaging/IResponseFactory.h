#pragma once
#include <memory>
#include <string>

#include "server_link/responses/IResponse.h"

namespace Tessaro {

struct IResponseFactory {
    virtual ~IResponseFactory() = default;
    virtual bool TryGenerateResponseCommand(const std::string& data, int& commandId,
                                            std::shared_ptr<IResponseCommand>& command) = 0;
};

}    // namespace Tessaro
