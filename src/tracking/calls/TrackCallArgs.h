#pragma once
#include "tracking/calls/TrackApi.h"
#include "tracking/calls/TrackUtils.h"

namespace Vantor::Orvik::Services::Track {

// The arguments of any call with its kind and its writer, so factory, transport and queue need one operation for all
// calls. It refers to the record it was made from.
class TrackCallArgs {
public:
#define FROM_RECORD(Name, Write)          \
    TrackCallArgs(const Name##Args& args) \
        : _api(TrackApi::Log##Name), _args(&args), _write(WriteBy<Name##Args, TrackUtils::Write>) {}
    TRACK_CALLS(FROM_RECORD)
#undef FROM_RECORD

    const TrackApi& Api() const { return _api; }
    bool Write(JsonFragment& json) const { return _write(json, _args); }

    // The record; it must be the one of Api().
    template <class Args> const Args& As() const { return *static_cast<const Args*>(_args); }

private:
    template <class Args, auto write> static bool WriteBy(JsonFragment& json, const void* args) {
        return write(json, *static_cast<const Args*>(args));
    }

    const TrackApi& _api;
    const void* _args;
    bool (*_write)(JsonFragment&, const void*);
};

}    // namespace Vantor::Orvik::Services::Track
