#pragma once
#include <stdexcept>
#include <tuple>

#include "engine/base/type_name.h"
#include "server_link/responses/AbstractResponseCommand.h"

namespace Tessaro {

// Base of response commands that need services or models. MakeResponseCommand looks them up with the first message,
// which may come before the context has registered everything: a missing one is looked up again when it is used.
template <class T, class... Services> class ResponseCommandFor : public AbstractResponseCommand<T> {
public:
    void FindServices(IServiceLocator& locator) {
        _locator = locator.weak_from_this();
        _services = {locator.Get<Services>()...};
    }

protected:
    template <class S> S& Get() const {
        if (!Find<S>()) throw std::logic_error(engine::FullTypeName<S>() + " is not registered");
        return *Find<S>();
    }
    template <class S> const std::shared_ptr<S>& Find() const {    // null when it is absent
        auto& service = std::get<std::shared_ptr<S>>(_services);
        if (const auto locator = service ? nullptr : _locator.lock()) service = locator->template Get<S>();
        return service;
    }

private:
    std::weak_ptr<IServiceLocator> _locator;
    mutable std::tuple<std::shared_ptr<Services>...> _services;
};

}    // namespace Tessaro
