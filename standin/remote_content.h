/*
 * Plays a content server from memory. Questions about updates and sizes are answered later on the
 * main thread, while a download stays open until Finish or Fail ends it. StartDownload must come
 * first for a label: Progress, Finish and Fail look it up with at(), which throws otherwise.
 */
#pragma once
#include <map>
#include <stdexcept>
#include <string>

#include "engine/assets/remote_content.h"

namespace standin {

// A server with content of any size. Downloads go on, fail and end when a test says so.
class RemoteContent : public engine::RemoteContent {
public:
    std::map<std::string, std::int64_t> sizes;    // bytes still to download, by label; other labels are unknown
    std::vector<std::string> updates;             // catalogues that have a newer version
    std::vector<std::string> started;

    engine::Task<std::vector<std::string>> FindUpdates() override { return Answer(updates); }
    engine::Task<std::vector<std::string>> Update(std::vector<std::string> catalogues) override {
        // An updated catalogue is no longer offered by FindUpdates.
        for (const std::string& catalogue : catalogues) std::erase(updates, catalogue);
        return Answer(std::move(catalogues));
    }
    engine::Task<std::int64_t> SizeToDownload(std::string label) override {
        const auto size = sizes.find(label);
        // Size 0 is a known label with nothing left to load; a label without an entry makes the
        // task fail.
        return size == sizes.end() ? Answer<std::int64_t>({}, "unknown: " + label) : Answer(size->second);
    }
    std::shared_ptr<const engine::Download> StartDownload(std::string label) override {
        started.push_back(label);
        Running& running = _running[label];
        // Starting a label again replaces its entry, so later calls reach the newest download
        // only.
        running = {std::make_shared<engine::Download>(), {}};
        running.download->end = running.end.Task();
        return running.download;
    }

    void Progress(const std::string& label, float fraction) { _running.at(label).download->fraction = fraction; }
    void Finish(const std::string& label) {
        // Size and fraction are set before the task completes, so whoever waits for it sees a
        // finished download.
        sizes[label] = 0;
        Progress(label, 1);
        _running.at(label).end.SetResult();
    }
    void Fail(const std::string& label, const std::string& reason = "no connection") {
        _running.at(label).end.SetError(std::make_exception_ptr(std::runtime_error(reason)));
    }

private:
    struct Running {
        std::shared_ptr<engine::Download> download;
        engine::TaskSource<> end;
    };
    // An empty error means success, so a failure needs a text.
    template <class T> static engine::Task<T> Answer(T answer, const std::string& error = {}) {
        engine::TaskSource<T> source;
        engine::mainThread.Post([source, answer, error] {
            if (error.empty()) source.SetResult(answer);
            else source.SetError(std::make_exception_ptr(std::runtime_error(error)));
        });
        return source.Task();
    }

    std::map<std::string, Running> _running;
};

}    // namespace standin
