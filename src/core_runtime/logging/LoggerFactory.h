#pragma once
#include <memory>
#include <string>

#include "core_runtime/logging/LoggerBase.h"
#include "engine/base/type_name.h"

namespace Vantor::Core::Sorvel {

class LoggerFactoryBase {
public:
    virtual ~LoggerFactoryBase() = default;
    virtual void Dispose() {}
    virtual std::unique_ptr<LoggerBase> ForName(const std::string& name) = 0;    // a new one each time
    std::unique_ptr<LoggerBase> ForType(std::type_index type) { return ForName(engine::FullTypeName(type)); }
    template <class T> std::unique_ptr<LoggerBase> ForType() { return ForType(typeid(T)); }
};

class LoggerFactorySorvel : public LoggerFactoryBase {
public:
    std::unique_ptr<LoggerBase> ForName(const std::string& name) override;
};

// The process's factory: one of Sorvel's unless another is set. Any thread.
namespace LoggerFactory {

std::shared_ptr<LoggerFactoryBase> Instance();
void SetInstance(std::shared_ptr<LoggerFactoryBase> factory);
void Dispose();    // the next use makes a new one

}    // namespace LoggerFactory

}    // namespace Vantor::Core::Sorvel
