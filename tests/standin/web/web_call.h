#pragma once
#include <gtest/gtest.h>

#include <map>
#include <string>

#include "engine/net/http.h"
#include "tests/support/wait.h"

namespace tests {

struct WebCall {
    std::string method, address, body = {};
    std::map<std::string, std::string> headers = {};

    engine::HttpRequest Start() const {
        engine::HttpRequest request(method, address);
        request.AllowPlainHttp();
        request.SetBody(engine::ToBytes(body));
        for (const auto& [name, value] : headers) request.SetHeader(name, value);
        engine::ReportIfFails(request.Send());
        return request;
    }

    engine::HttpRequest Finish() const {
        engine::HttpRequest request = Start();
        EXPECT_TRUE(WaitUntil([&] { return request.IsDone(); }));
        return request;
    }
};

}    // namespace tests
