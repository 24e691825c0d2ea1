#pragma once
#include <map>

#include "server_link/responses/IResponse.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Makes the command that reads one kind of message, with its models from the locator.
using ResponseCommandMaker = std::shared_ptr<IResponseCommand> (*)(IServiceLocator&);

template <class TCommand> std::shared_ptr<IResponseCommand> MakeResponseCommand(IServiceLocator& locator) {
    const auto command = std::make_shared<TCommand>();
    if constexpr (requires { command->FindServices(locator); }) command->FindServices(locator);
    return command;
}

using ResponseCommandMap = std::map<int, ResponseCommandMaker>;    // by ServerCommands

// Which messages are read, and where: everywhere, or in one context only. Each file of answers has a function that
// fills in its own, as in
//   void RegisterChatAnswers(ResponseCommandTables& table) {
//       table.Game[ServerCommands::ChatMessage] = MakeResponseCommand<ChatMessageResponseCommand>;
//   }
// and a line in Answers.cpp.
struct ResponseCommandTables {
    ResponseCommandMap Common, Game, Menu;
};

const ResponseCommandTables& AllAnswers();

}    // namespace Tessaro
