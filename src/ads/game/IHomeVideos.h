#pragma once

namespace Tessaro {

// The videos that the home screen and the watch-ad popup offer for chips. AdmobModelList holds the next one.
struct IHomeVideos {
    virtual ~IHomeVideos() = default;
    virtual void AskForNext() = 0;    // repeated until an answer comes; a claim under way does it at its end
};

}    // namespace Tessaro
