#pragma once
#include <string>

#include "engine/scene/component.h"

namespace Vantor::Ads::Engine {

// Takes the native SDK's messages, an operation for each, and hands them to the class that they concern.
class NativeMessageReceiver : public engine::Component {
public:
    static void CreateOnce();    // on the node that the SDK sends to, kept across scenes
    void Describe(engine::Fields& fields) override;

private:
    template <class Owner, typename Owner::NativeMessageType type> void Forward(const std::string& message) {
        Owner::RaiseEventForNativeMessage(message, type);
    }
    void OnValidationSuccess(const std::string& message);
    void OnValidationFailure(const std::string& message);

    void DescribeRunnerAndCredits(engine::Fields& fields);
    void DescribeFullScreenAds(engine::Fields& fields);
    void DescribeBannersAndPlacements(engine::Fields& fields);
};

}    // namespace Vantor::Ads::Engine
