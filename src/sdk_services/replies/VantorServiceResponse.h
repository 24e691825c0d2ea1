#pragma once
#include <optional>

#include "core_runtime/json/JsonReader.h"
#include "core_runtime/results/Option.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "sdk_services/common/ServiceClientResult.h"

namespace Vantor::Orvik::Services::Common {

using Core::JsonUtil::JsonReader;

// The object in which the backend wraps a reply, with readers at the two values that only a package can read.
struct ReplyEnvelope {
    std::optional<std::int32_t> HttpCode, StatusCode;
    std::optional<JsonReader> Data, ErrorData;

    // None when the reader isn't at an object; a ParseException when the object is broken.
    static std::optional<ReplyEnvelope> Read(JsonReader& reader);
    bool HasSuccessCode() const;
};

// Moves into the object at the reader; false when the reader is null or at something else.
bool EnterObject(JsonReader* reader);

template <class TData, class TError> struct VantorServiceResponse {
    std::int32_t HttpCode, StatusCode;
    Core::Util::Either<TData, TError> Result;

    // The parsers take a JsonReader*, which is null where the value is missing.
    template <class ParseData, class ParseError>
    static std::optional<VantorServiceResponse> Parse(JsonReader& reader, ParseData parseData,
                                                      ParseError parseErrorData) {
        using Either = Core::Util::Either<TData, TError>;
        auto envelope = ReplyEnvelope::Read(reader);
        if (!envelope) return {};
        const auto at = [](std::optional<JsonReader>& value) { return value ? &*value : nullptr; };
        return VantorServiceResponse{envelope->HttpCode.value_or(0), envelope->StatusCode.value_or(0),
                                     envelope->HasSuccessCode()
                                         ? Either::Left(parseData(at(envelope->Data)))
                                         : Either::Right(parseErrorData(at(envelope->ErrorData)))};
    }
};

namespace ServiceUtils {

// The envelope of a call's reply, whether the call succeeded or not.
template <class ParseData, class ParseError>
auto ParseVoz(const ServiceCallResult& content, ParseData parseData, ParseError parseErrorData) {
    using Response = VantorServiceResponse<std::invoke_result_t<ParseData&, JsonReader*>,
                                           std::invoke_result_t<ParseError&, JsonReader*>>;
    JsonReader reader(content.Response ? content.Response->Text() : "");
    return Response::Parse(reader, parseData, parseErrorData);
}
template <class T, class ParseData, class ParseError>
auto ParseVoz(const engine::Task<ServiceClientResult<T>>& task, ParseData parseData, ParseError parseErrorData) {
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        task, [=](const engine::Task<ServiceClientResult<T>>& done) {
            return ParseVoz(done.Result(), parseData, parseErrorData);
        });
}

template <class Parser> auto ParseReadOnlyCollection(JsonReader& reader, Parser parser) {
    return Core::JsonUtil::JsonReaderUtils::ParseList(reader, parser);
}
template <class Parser> auto ParseReadOnlyDictionary(JsonReader& reader, Parser parser) {
    return Core::JsonUtil::JsonReaderUtils::ParseDictionary(reader, parser);
}

}    // namespace ServiceUtils

}    // namespace Vantor::Orvik::Services::Common
