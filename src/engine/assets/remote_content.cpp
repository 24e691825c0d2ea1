#include "engine/assets/remote_content.h"

#include <stdexcept>

#include "engine/assets/catalogue.h"

namespace engine {
namespace {

void Expect(const std::string& label) {
    if (!GetCatalogue().HasLabel(label)) throw std::runtime_error("nothing is labelled " + label);
}

Task<> Deliver(std::shared_ptr<Download> download, std::string label) {
    co_await Later();
    Expect(label);
    download->fraction = 1;
}

}    // namespace

Task<> RemoteContent::Initialize() {
    co_await Later();
    GetCatalogue();
}

Task<std::vector<std::string>> RemoteContent::FindUpdates() {
    co_await Later();
    co_return std::vector<std::string>();
}

Task<std::vector<std::string>> RemoteContent::Update(std::vector<std::string> /*catalogues*/) { return FindUpdates(); }

Task<std::int64_t> RemoteContent::SizeToDownload(std::string label) {
    co_await Later();
    Expect(label);
    co_return 0;
}

std::shared_ptr<const Download> RemoteContent::StartDownload(std::string label) {
    const auto download = std::make_shared<Download>();
    download->end = Deliver(download, std::move(label));
    return download;
}

}    // namespace engine
