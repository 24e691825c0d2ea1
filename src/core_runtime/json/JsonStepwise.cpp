#include "core_runtime/json/JsonStepwise.h"

#include "core_runtime/json/ObjectParser.h"
#include "engine/base/clock.h"

namespace Vantor::Core::JsonUtil::JsonStepwise {

engine::Value Deserialize(std::string_view text) {
    return text.empty() ? engine::Value() : ObjectParser(text, /*strict=*/true).Parse();
}

bool Serializer::Steps::Next() {
    _error.reset();
    const engine::DateTime deadline = engine::clock.UtcNow() + engine::TimeSpan::FromMilliseconds(5);
    for (;;) {
        switch (_writer.Next()) {
            case ObjectWriter::Step::Done: return false;
            case ObjectWriter::Step::Changed: _error = "The value changed while it was being written"; return true;
            case ObjectWriter::Step::Written:
                if (engine::clock.UtcNow() > deadline) return true;
        }
    }
}

void Serialize(const engine::Value& value, std::string& builder) {
    if (value.IsNone()) return;
    ObjectWriter writer(value, builder, /*readable=*/false);
    while (writer.Next() != ObjectWriter::Step::Done) {}
}

}    // namespace Vantor::Core::JsonUtil::JsonStepwise
