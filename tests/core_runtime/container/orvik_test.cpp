#include "core_runtime/container/Orvik.h"

#include <gtest/gtest.h>

namespace Vantor::Core {

TEST(Orvik, BuildsServicesFromEachOther) {
    Orvik::Builder builder({"okey", "1.2"});
    builder.SetFactory<std::string>([](Orvik::Initializer& kit) { return std::make_shared<std::string>(kit.Get<OrvikSettings>()->AppId); });
    EXPECT_EQ(*builder.Build(true)->Get<std::string>(), "okey");
}

}  // namespace Vantor::Core
