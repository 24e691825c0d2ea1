#pragma once
#include <memory>
#include <string>

#include "shell/events/DeepLinkEvent.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Makes the event that handles a link, chosen by a word in its address.
struct IDeepLinkFactory {
    virtual ~IDeepLinkFactory() = default;
    virtual std::shared_ptr<DeepLinkEvent> Create(const std::string& url) const = 0;    // null for an unknown link
};

class DeepLinkFactory : public IDeepLinkFactory {
public:
    explicit DeepLinkFactory(IServiceLocator& locator) : _locator(locator) {}
    std::shared_ptr<DeepLinkEvent> Create(const std::string& url) const override;

private:
    IServiceLocator& _locator;    // owns the service that owns us
};

// For trying gift links while developing.
class EditorDeepLinkFactory : public IDeepLinkFactory {
public:
    explicit EditorDeepLinkFactory(IServiceLocator& locator) : _locator(locator) {}
    std::shared_ptr<DeepLinkEvent> Create(const std::string& url) const override;

private:
    IServiceLocator& _locator;
};

}    // namespace Tessaro
