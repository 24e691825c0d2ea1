/*
 * Appends each deep link to a public list, in order and with repeats, and opens nothing.
 */
#pragma once
#include <string>
#include <vector>

#include "lobby/deep_links/IDeepLinkService.h"

namespace standin {

class DeepLinks : public Tessaro::IDeepLinkService {
public:
    std::vector<std::string> urls;
    void SetDeeplink(const std::string& url) override { urls.push_back(url); }
};

}    // namespace standin
