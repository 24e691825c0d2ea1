#pragma once
#include <string>

#include "engine/storage/object_graph.h"

namespace Tessaro {

// Finds the game's type that a preferences file means by a name. The store itself reads by the whole list.
class BinarySerializationBinder {
public:
    // Throws engine::FormatError for a type that such a file may not hold.
    const engine::GraphTypes::Members& BindToType(const std::string& assemblyName, const std::string& typeName) const;
};

}    // namespace Tessaro
