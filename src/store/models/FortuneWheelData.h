#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "store/models/Wheel.h"

namespace Tessaro {

// All wheels, kept in the preferences until the backend names another checksum.
struct FortuneWheelData {
    using Wheels = std::vector<std::shared_ptr<Wheel>>;

    engine::Event<> OnDataUpdated;
    std::string Checksum;
    Wheels FreeWheels, SuperWheels;

    // Sorts the wheels by segment and their slots by index, as both are looked up by position too.
    void Fill(std::string checksum, Wheels freeWheels, Wheels superWheels);
    bool CanBeSaved() const;    // the file's form is older than some of the backend's numbers
    void DescribeSaved(SavedFields& fields);
};

}    // namespace Tessaro
