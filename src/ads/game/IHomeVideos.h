#pragma once

namespace Tessaro {

// The videos that the home screen and the watch-ad popup offer for chips. AdmobModelList holds the next one.
struct IHomeVideos {
    virtual ~IHomeVideos() = default;
    virtual void AskForNext() = 0;    // until an answer comes, and not before the last one is paid
};

}    // namespace Tessaro
