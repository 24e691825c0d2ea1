#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "app/program/Arguments.h"

// What the programs okey and okey_dev have in common.
namespace Tessaro {

struct ClientOptions {
    std::string address;    // of the link that opened the client
    std::string deployment, profile, script;
    int width = 0, height = 0;    // 0: not given

    void Read(const std::string& option, Arguments& arguments);    // throws UsageError for an unknown one
};

// The whole of a main function: answers --help with `usage` and the client's options, or runs the program. The exit
// code is 2 after a UsageError and 1 after any other exception, each with one line, which the log gets, too.
int RunMain(int count, char** words, const char* usage, const std::function<void(Arguments&)>& run);

// From now on a message box also tells the player what ended the program: one started from a menu has no console.
void ShowFailureInBox();

// Makes the folder that holds assets/ the working folder, applies the options, and registers what views and plug-ins
// name.
void PrepareClient(const ClientOptions& options);

// Takes the program's usual profile, unless the options name another. False when a running client has it: that client
// comes to the front and opens the address. But it ends, and this one goes on, if its program has been replaced since.
// Throws if it doesn't answer, or is on another screen.
[[nodiscard]] bool UseOwnProfile(const ClientOptions& options, std::string_view program = "okey");

void OpenClientWindow(const ClientOptions& options);
void RunClientWindow(const ClientOptions& options);    // until the client quits; throws when it failed

}    // namespace Tessaro
