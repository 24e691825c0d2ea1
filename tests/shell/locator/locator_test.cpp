#include <gmock/gmock.h>

#include "shell/contexts/ContextType.h"
#include "shell/locator/ServiceLocator.h"

using namespace Tessaro;
using Meridane::ServiceLocating::ContextBoundServiceLocator;
using Meridane::ServiceLocating::CyclicServiceLocatorContextHierarchyException;
using enum ContextInitializerType;

namespace {

std::vector<std::string> ended;

struct IFirst {
    virtual ~IFirst() = default;
};
struct ISecond {
    virtual ~ISecond() = default;
};
struct Both : IFirst, ISecond, IDisposable, IClearable {
    explicit Both(std::string name = "both") : name(std::move(name)) {}
    void Dispose() override { ended.push_back(name); }
    void Clear() override {}
    std::string name;
};

struct ServiceLocatorTest : testing::Test {
    void SetUp() override { ended.clear(); }
    Meridane::ServiceLocating::DictionaryServiceLocator<ContextInitializerType> locator;
    std::shared_ptr<ContextBoundServiceLocator<ContextInitializerType>> master = Bound(Master), login = Bound(Login);

    std::shared_ptr<ContextBoundServiceLocator<ContextInitializerType>> Bound(ContextInitializerType context) {
        return std::make_shared<ContextBoundServiceLocator<ContextInitializerType>>(context, locator);
    }
};

TEST_F(ServiceLocatorTest, RequireNamesWhatIsMissing) {
    const auto both = std::make_shared<Both>();
    master->Add<IFirst>(both);
    EXPECT_EQ(login->Require<IFirst>(), both);
    EXPECT_THAT([&] { login->Require<ISecond>(); },
                testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("ISecond is required")));
}

TEST_F(ServiceLocatorTest, FindsByExactTypeInItsContextThenInTheMaster) {
    const auto inMaster = std::make_shared<Both>(), inLogin = std::make_shared<Both>();
    EXPECT_TRUE(master->Add<IFirst>(inMaster));
    EXPECT_FALSE(master->Add<IFirst>(inLogin)) << "the first one stays";
    EXPECT_EQ(login->Get<IFirst>(), inMaster);
    EXPECT_EQ(login->Get<Both>(), nullptr) << "only the type it was registered under counts";

    EXPECT_TRUE(login->Add<IFirst>(inLogin));
    EXPECT_EQ(login->Get<IFirst>(), inLogin);
    EXPECT_EQ(master->Get<IFirst>(), inMaster);

    master->Add<ISecond>(inMaster);
    login->Add<ISecond>(nullptr);
    EXPECT_EQ(login->Get<ISecond>(), nullptr) << "registered as none";
    EXPECT_EQ((login->Get<IFirst, Both>()), inLogin);
    const auto made = login->Get<Both, Both>();
    EXPECT_EQ(login->Get<Both>(), made);
    EXPECT_EQ(master->Get<Both>(), nullptr);
}

TEST_F(ServiceLocatorTest, DisposesWhatAContextHoldsInOrderOnceForEachType) {
    const auto twice = std::make_shared<Both>("twice");
    login->Add<IFirst>(twice);
    login->Add<Both>(std::make_shared<Both>("once"));
    login->Add<ISecond>(twice);
    master->Add<Both>(std::make_shared<Both>("master"));
    EXPECT_EQ(locator.GetAll<IClearable>(Login).size(), 3u);
    EXPECT_TRUE(locator.GetAll<IContextClearable>(Login).empty());

    login->Dispose();
    EXPECT_EQ(ended, (std::vector<std::string>{"twice", "once", "twice"}));
    EXPECT_EQ(login->Get<IFirst>(), nullptr);
    EXPECT_TRUE(login->Add<IFirst>(twice)) << "a context can be used again";

    ended.clear();
    master->Dispose();
    EXPECT_EQ(ended, (std::vector<std::string>{"twice", "master"})) << "children first";
}

TEST_F(ServiceLocatorTest, ParentsFormNoRing) {
    EXPECT_THROW(locator.SetContextParent(Master, Login), CyclicServiceLocatorContextHierarchyException);
    master->Add<IFirst>(std::make_shared<Both>());
    locator.SetContextParent(Login, Login);
    EXPECT_EQ(login->Get<IFirst>(), nullptr) << "its own root now";
    locator.SetContextParent(Login, Menu);
    EXPECT_NE(login->Get<IFirst>(), nullptr);
}

}    // namespace
