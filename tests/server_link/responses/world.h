/*
 * Lets a test play the game server: it hands over message text and reads back, as short strings,
 * which events were raised and what the models hold. Receive offers the text to the response
 * factories and runs the command that one of them makes, which finds its models through the
 * locator that Add fills. Hear turns each event into a line of text, and Heard hands these lines
 * over and forgets them. Events raised before Hear are lost, so subscribe first. Follow ties this
 * together step by step, and VALUES gives the state to compare.
 */
#pragma once
#include <gmock/gmock.h>

#include <sstream>

#include "engine/scene/fields.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/IContextInitializer.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/fakes/facebook.h"
#include "tests/support/fakes/socket_service.h"

// What these expressions say, to compare with "500, 9". Lists stand in brackets, players as their id.
#define VALUES(...) ValuesOf(#__VA_ARGS__, __VA_ARGS__)

namespace tests {

// Prints each value beside its expression: "user->Chips=500, user->Level=9".
struct Values {
    // Both one-argument constructors convert silently, so a step's look may return a plain string
    // and a step's seen may be a literal.
    Values(const std::string& words) : text(words), named(words) {}
    Values(const char* words) : Values(std::string(words)) {}
    Values(std::string text, std::string named) : text(std::move(text)), named(std::move(named)) {}

    Values operator+(const Values& more) const { return {text + more.text, named + more.named}; }
    // Only the bare values count for equality; the names are there for reading a failure.
    bool operator==(std::string_view expected) const { return text == expected; }
    // GoogleTest finds this by its argument and calls it when a comparison fails, so the report
    // says which expression had which value.
    friend void PrintTo(const Values& values, std::ostream* out) { *out << '"' << values.named << '"'; }

    std::string text, named;
};

struct Pictures : fakes::Facebook {
    std::string GetProfilePictureUrl(const std::string& uid, int width, int) const override {
        // Ids with a minus sign belong to computer players and get no picture. Others show the
        // width that was asked for, as in "9@128".
        return uid.starts_with('-') ? "" : uid + "@" + std::to_string(width);
    }
};

// Takes messages as the game server writes them, and notes which events the models raise.
class World : public testing::Test {
protected:
    // Call it for all models and services that the answers of a test want.
    template <class T, class TImpl = T, class... Arguments> std::shared_ptr<TImpl> Add(Arguments&&... arguments) {
        // T is the type the locator knows it by, TImpl the type that is made and handed back, so a
        // test can reach the fields of a fake behind an interface.
        return AddMade<T>(std::make_shared<TImpl>(std::forward<Arguments>(arguments)...));
    }
    template <class T, class TImpl = T> std::shared_ptr<TImpl> AddMade(std::shared_ptr<TImpl> made) {
        _locator->Add<T>(made);
        return made;
    }

    std::shared_ptr<Tessaro::IResponse> Receive(const std::string& message) {
        int commandId;
        std::shared_ptr<Tessaro::IResponseCommand> command;
        // The first factory that takes the message wins, in the order common, game, menu. If none
        // does, the test fails but goes on, and the caller gets null.
        for (Tessaro::ResponseFactory* factory :
             std::initializer_list<Tessaro::ResponseFactory*>{&_common, &_game, &_menu})
            if (factory->TryGenerateResponseCommand(message, commandId, command))
                return command->ExecuteCommand(message);
        ADD_FAILURE() << "nobody reads " << message;
        return nullptr;
    }

    // The events since the last call, with their arguments: "turn 1, throw tile=5 next=-1 auto=false".
    std::string Heard() {
        std::string all;
        // The exchange leaves an empty list behind, so no event is reported twice.
        for (const std::string& line : std::exchange(_heard, {})) all += (all.empty() ? "" : ", ") + line;
        return all;
    }
    template <class... Arguments>
    void Hear(const char* name, engine::Event<Arguments...>& event, const char* labels = "") {
        // The handler keeps the two pointers, not copies of the text, so name and labels have to
        // outlive the test, as literals do. Labels, if there are any, must cover every argument,
        // or names.at throws.
        _subscriptions.Add(event, [this, name, labels](Arguments... arguments) {
            const char* blank = sizeof...(Arguments) > 0 ? " " : "";
            // The inner brackets are needed: name and blank are both char pointers, which can't be
            // added. An event without arguments gets no blank, so it reads "start" and not "start
            // ".
            _heard.push_back(name + (blank + Join(" ", engine::SplitFieldList(labels), arguments...)));
        });
    }

    // A message, the events that it must bring, and what the models say then.
    struct Step {
        std::string message, heard;
        // Without a look only the events are checked, and seen is ignored.
        std::function<Values()> look = nullptr;
        std::string seen = "";
    };
    void Follow(const std::vector<Step>& steps) {
        for (const auto& [message, heard, look, seen] : steps) {
            Receive(message);
            // Emptying the list after every message pins an event to the step that raised it.
            // Events left over from before Follow would turn up in the first step.
            EXPECT_EQ(Heard(), heard) << message;
            if (look) { EXPECT_EQ(look(), seen) << message; }
        }
    }

    template <class... T> static Values ValuesOf(std::string_view expressions, const T&... values) {
        // The names come from the source text of the VALUES call, split into fields, so each
        // expression must give one field.
        return {Join(", ", {}, values...), Join(", ", engine::SplitFieldList(expressions), values...)};
    }

private:
    template <class... T>
    static std::string Join([[maybe_unused]] const char* separator, const std::vector<std::string>& names,
                            const T&... values) {
        std::ostringstream text;
        text << std::boolalpha;
        std::size_t place = 0;
        // The pack is empty for an event without arguments, and then this is never called. The
        // fold below runs from left to right, which keeps place in step with the names.
        [[maybe_unused]] const auto add = [&](const auto& value) {
            if (place > 0) text << separator;
            if (!names.empty()) text << names.at(place) << '=';
            Write(text, value);
            ++place;
        };
        (add(values), ...);
        return text.str();
    }
    template <class T> static void Write(std::ostream& text, const T& value) {
        // The order of these branches matters. Players come first, since a shared pointer could
        // also be streamed and would print an address that differs from run to run. Other shared
        // pointers become "?" for the same reason. Streaming is tried before begin, so that a
        // string prints as text and not as a list of letters.
        if constexpr (requires { value->UserId; }) {
            if (value) text << value->UserId;
            else text << "nobody";
        } else if constexpr (requires { value.has_value(); }) {
            if (value) Write(text, *value);
            else text << "none";
        } else if constexpr (std::is_enum_v<T>) text << static_cast<int>(value);
        else if constexpr (requires { value.use_count(); }) text << '?';
        else if constexpr (requires { text << value; }) text << value;
        else if constexpr (requires { value.begin(); }) {
            text << '[';
            // The first item is known by its address, so the container has to hand out references
            // to items it holds. Lists within lists work by recursion, as in [[20 21] [] [22] []].
            for (const auto& item : value) Write(text << (&item == &*value.begin() ? "" : " "), item);
            text << ']';
        } else text << '?';
    }

    // Members are made in the order they stand: the locator needs _services, and the factories
    // need the locator and the socket.
    Tessaro::MasterServiceLocator _services;
    const std::shared_ptr<Tessaro::IServiceLocator> _locator =
        std::make_shared<Tessaro::ContextServiceLocator>(Tessaro::ContextInitializerType::Master, _services);
    const std::shared_ptr<fakes::SocketService> _socketService = std::make_shared<fakes::SocketService>();
    Tessaro::CommonResponseFactory _common{*_locator, _socketService};
    Tessaro::GameResponseFactory _game{*_locator, _socketService};
    Tessaro::MenuResponseFactory _menu{*_locator, _socketService};
    std::vector<std::string> _heard;
    // Its handlers write to _heard. Standing after that list, it's destroyed before it.
    engine::Subscriptions _subscriptions;
};

}    // namespace tests
