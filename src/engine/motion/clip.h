#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/text.h"
#include "engine/motion/easing.h"
#include "engine/scene/fields.h"

namespace engine {

// Keyframes of time and value: "0 1, 0.5 1.2, 1 1". Flags jump at their key, all else moves on to the next one.
template <class T> struct Keys {
    struct Key {
        float time = 0;
        T value{};
    };
    std::vector<Key> keys;

    float Length() const { return keys.empty() ? 0 : keys.back().time; }
    T At(float time, const Pace& pace) const {
        const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
        if (next == keys.begin()) return next->value;
        const Key& from = *(next - 1);
        if constexpr (!std::is_same_v<T, bool>)
            if (next != keys.end())
                return Lerp(from.value, next->value, pace.At((time - from.time) / (next->time - from.time)));
        return from.value;
    }
};
template <class T> void FromField(std::string_view text, Keys<T>& value) {
    value.keys.clear();
    for (const std::string& part : SplitFieldList(text)) {
        const auto blank = std::min(part.find(' '), part.size());
        typename Keys<T>::Key key;
        FromField(std::string_view(part).substr(0, blank), key.time);
        FromField(Trim(std::string_view(part).substr(blank)), key.value);
        const bool isForward = value.keys.empty() ? key.time >= 0 : key.time > value.keys.back().time;
        if (!isForward) throw FieldError("keys go forward in time");
        value.keys.push_back(std::move(key));
    }
    if (value.keys.empty()) throw FieldError("there are no keys of time and value");
}

// A timeline of a view file: what moves of which nodes, and marks that call operations.
struct Clip {
    struct Part {
        void Describe(Fields& fields);
        float Length() const;
        void Show(float time) const;    // nothing when the node is gone

        Ref<Node> node;
        Pace pace;
        Keys<Vec2> position, scale;
        Keys<float> angle, opacity;
        Keys<bool> active;
    };
    struct Mark {
        void Describe(Fields& fields);

        float at = 0;
        Listeners<> call;
    };
    void Describe(Fields& fields);
    float Length() const;

    std::string trigger, flag;    // what starts it; with neither it plays when nothing else does
    bool loops = false;
    float length = 0;    // when it is longer than its keys and marks
    std::vector<Part> parts;
    std::vector<Mark> marks;    // in any order
};

}    // namespace engine
