#pragma once
#include <memory>
#include <utility>

#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

template <class T, class Key = T, class... Arguments>
std::shared_ptr<T> Register(IServiceLocator& locator, Arguments&&... arguments) {
    const auto made = std::make_shared<T>(std::forward<Arguments>(arguments)...);
    locator.Add<Key>(made);
    return made;
}

}    // namespace Tessaro
