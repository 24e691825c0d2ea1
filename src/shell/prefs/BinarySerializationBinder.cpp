#include "shell/prefs/BinarySerializationBinder.h"

#include "engine/base/errors.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/SavedTypes.h"

namespace Tessaro {

const engine::GraphTypes::Members& BinarySerializationBinder::BindToType(const std::string& assemblyName,
                                                                         const std::string& typeName) const {
    const auto type = SavedTypes().types.find(typeName);
    if (type == SavedTypes().types.end() || assemblyName.substr(0, assemblyName.find(',')) != SavedTypes().library) {
        const std::string message = "Type " + typeName + " from assembly " + assemblyName + " could not be bound.";
        Logger::Error("[BinarySerializationBinder]:: " + message);
        throw engine::FormatError(message);
    }
    Logger::Debug("[BinarySerializationBinder]::BindToType: Type = " + typeName + " ");
    return type->second;
}

}    // namespace Tessaro
