#include "dev_scenarios/ErrorWatch.h"

#include "core_runtime/results/Preconditions.h"
#include "engine/base/console.h"

namespace dev_scenarios {

namespace Preconditions = Vantor::Core::ErrorHandling::Preconditions;

ErrorWatch::ErrorWatch(std::function<void(const std::string&)> note) : _note(std::move(note)) {
    Preconditions::EnablePreconditionFailCallback([this](const std::string& text) { _note(text); });
    _onConsoleLine = engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) {
        if (line.kind != engine::ConsoleKind::Plain && line.kind != engine::ConsoleKind::Warning) _note(line.text);
    });
}

ErrorWatch::~ErrorWatch() { Preconditions::DisablePreconditionFailCallback(); }

}    // namespace dev_scenarios
