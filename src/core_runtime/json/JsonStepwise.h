#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core_runtime/json/ObjectWriter.h"
#include "engine/base/value.h"

// JSON for large values: written in steps of 5 milliseconds, with frames in between.
namespace Vantor::Core::JsonUtil::JsonStepwise {

// Like Json::Deserialize, but throws for a text that ends too early, a broken number or escape, and an exponent without
// a point ("1e5").
engine::Value Deserialize(std::string_view text);

// The value must not change before it is written whole.
class Serializer {
public:
    explicit Serializer(engine::Value value, std::string* builder = nullptr)
        : _value(std::move(value)), _builder(builder) {}

    bool MakeHumanReadable = false;

    // One pass over the value. It must not outlive the serializer.
    class Steps {
    public:
        // Writes on. False at the end, true when time was up or something failed.
        bool Next();
        const std::optional<std::string>& Error() const { return _error; }    // of the last step

    private:
        friend class Serializer;
        explicit Steps(ObjectWriter writer) : _writer(std::move(writer)) {}

        ObjectWriter _writer;
        std::optional<std::string> _error;
    };
    Steps Serialize() { return Steps(ObjectWriter(_value, Builder(), MakeHumanReadable)); }

    std::string& Builder() { return _builder ? *_builder : _text; }

private:
    engine::Value _value;
    std::string* _builder;
    std::string _text;
};

void Serialize(const engine::Value& value, std::string& builder);    // in one go; nothing for a null value

}    // namespace Vantor::Core::JsonUtil::JsonStepwise
