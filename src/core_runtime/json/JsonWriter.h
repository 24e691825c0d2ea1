#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Core::JsonUtil {

class JsonFragment;

// Writes JSON piece by piece at the end of a text, and sets the commas. A value or an end at the wrong place is a
// std::logic_error; what was written stays.
class JsonWriter {
public:
    explicit JsonWriter(std::string& target, bool prettyPrint = false) : PrettyPrint(prettyPrint), _target(&target) {}

    bool PrettyPrint;
    std::string TabString = "\t";

    void WriteNull();
    // A template, so that no pointer converts to bool.
    template <std::same_as<bool> T> void Write(T value) { WriteWord(value ? "true" : "false"); }
    void Write(std::int32_t value) { Write(std::int64_t{value}); }
    void Write(std::int64_t value);
    void Write(float value);
    void Write(double value);
    void Write(std::string_view text);
    void Write(const char* text) { text ? Write(std::string_view(text)) : WriteNull(); }
    template <std::same_as<std::optional<std::string>> T> void Write(const T& text) {
        text ? Write(std::string_view(*text)) : WriteNull();
    }

    void Write(const JsonFragment& fragment);    // as it is

    // Ready-made JSON: a value, members, or the opening of what later calls fill and close. Broken JSON is a
    // std::invalid_argument; without validation it is copied as it is.
    void WriteSerialized(std::string_view json, bool validate = true);

    void ArrayBegin(int sizeHint = 0);
    void ArrayEnd();
    void ObjectBegin(int sizeHint = 0);
    void ObjectEnd();
    void ObjectKey(std::string_view key);

    void PutNull(std::string_view key);
    void PutSerialized(std::string_view key, std::string_view json);
    template <class T> void Put(std::string_view key, const T& value) {
        ObjectKey(key);
        Write(value);
    }

protected:
    std::string* _target;

private:
    enum class GroupType : char { Array, Object };

    void BeforeValue();
    void AfterValue();
    void WriteWord(std::string_view word);
    void Begin(GroupType group);
    void End(GroupType group);
    void EmitNewline();
    void CopyChecked(std::string_view json);
    std::size_t CopyString(std::string_view json, std::size_t at);
    std::size_t CopyNumber(std::string_view json, std::size_t at);

    std::vector<GroupType> _groups;
    bool _comma = false;               // the next value needs one
    bool _objectKeyWritten = false;    // a key was written, and its value is due
};

using IJsonWriter = JsonWriter;    // for code that writes to either a text or a fragment

}    // namespace Vantor::Core::JsonUtil
