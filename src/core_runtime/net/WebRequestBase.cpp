#include "core_runtime/net/WebRequestBase.h"

#include "engine/base/text.h"

namespace Vantor::Core::Net {

std::string WebRequestBase::Text() const { return engine::RepairUtf8(engine::ToText(Bytes())); }

std::string WebRequestBase::ToString() const {
    std::string text = engine::EnumName(Method()) + " " + Url();
    if (!Bytes().empty())
        text += (Headers().contains("Content-Encoding") ? "  Encoded Payload: " : "  Payload: ") + Text();
    text += "\n";
    for (const auto& [name, value] : Headers()) text += "request.header: " + name + " = " + value + "\n";
    return text;
}

void WebRequestBase::Raise(engine::SharedEvent<const WebRequestEventArgs&> WebEvents::* event,
                           const WebRequestEventArgs& args) const {
    if (const auto client = _client.lock()) (*client.*event).RaiseGuarded(args);
    (this->*event).RaiseGuarded(args);
}

}    // namespace Vantor::Core::Net
