#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/value.h"

namespace Vantor::Core::JsonUtil {

// Writes a value as JSON, a member or an element at a time.
class ObjectWriter {
public:
    ObjectWriter(engine::Value value, std::string& json, bool readable)
        : _root(std::move(value)), _json(&json), _readable(readable) {
        _levels.reserve(64);
    }

    // Changed: a list or map changed its size while it was being written; its rest is left out.
    enum class Step { Written, Changed, Done };
    Step Next();    // goes on until the next member or element is complete

private:
    struct Level {
        std::shared_ptr<engine::ValueMap> members;
        std::shared_ptr<engine::ValueList> elements;
        std::size_t size, next = 0;

        std::size_t Size() const { return members ? members->Size() : elements->size(); }
    };

    bool Write(const engine::Value& value);
    void End();
    void Indent() {
        if (_readable) _json->append(_openObjects, '\t');
    }
    void NewLine() {
        if (_readable) *_json += '\n';
    }

    engine::Value _root;
    std::string* _json;
    bool _readable;
    bool _begun = false;
    std::size_t _openObjects = 0;
    std::vector<Level> _levels;
};

}    // namespace Vantor::Core::JsonUtil
