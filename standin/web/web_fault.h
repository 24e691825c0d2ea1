#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "standin/web/web_messages.h"

namespace standin {

// What goes wrong with the requests to an end point. The end point still does its work under Slow, WrongTypes and
// LostAnswer; under the others it never hears of the request.
struct WebFault {
    enum class Kind { Slow, Hanging, Answer, WrongTypes, ClosedLine, LostAnswer };

    static WebFault Slow(double seconds);    // of engine::clock
    static WebFault Hanging();               // until the client gives up
    static WebFault Status(int status, std::string text = "Something went wrong");
    static WebFault Body(std::string body);    // with status 200
    static WebFault Answering(WebAnswer answer);
    static WebFault Empty();
    static WebFault BrokenJson();
    static WebFault WrongTypes();    // the real answer, every value in it replaced by one of another type
    static WebFault ClosedLine();
    static WebFault LostAnswer();    // the line closes after the work is done

    WebFault Times(int count) const;    // else the fault holds until Mend
    bool LetsRequestThrough() const {
        return kind == Kind::Slow || kind == Kind::WrongTypes || kind == Kind::LostAnswer;
    }

    Kind kind;
    double seconds = 0;
    WebAnswer answer = {};
    std::optional<int> times = {};
};

std::optional<WebFault> WebFaultNamed(std::string_view name);    // as "broken-json", or a status as "503"
std::string WebFaultNames();

std::string WithWrongTypes(const std::string& json);

}    // namespace standin
