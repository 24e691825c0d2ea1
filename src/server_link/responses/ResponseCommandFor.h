#pragma once
#include <tuple>

#include "server_link/responses/AbstractResponseCommand.h"

namespace Tessaro {

// Base of what brings these models in line, or calls on these services.
template <class T, class... Services> class ResponseCommandFor : public AbstractResponseCommand<T> {
public:
    explicit ResponseCommandFor(IServiceLocator& locator) : _services(locator.Get<Services>()...) {}

protected:
    template <class S> S& Get() const { return *Find<S>(); }
    template <class S> const std::shared_ptr<S>& Find() const { return std::get<std::shared_ptr<S>>(_services); }

private:
    const std::tuple<std::shared_ptr<Services>...> _services;
};

}    // namespace Tessaro
