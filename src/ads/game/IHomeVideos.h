#pragma once

namespace Tessaro {

// The videos that the home screen and the watch-ad popup offer for chips. AdmobModelList holds the next one.
struct IHomeVideos {
    virtual ~IHomeVideos() = default;
    virtual void AskForNext() = 0;    // retries until it is answered; waits for the end of a running claim
};

}    // namespace Tessaro
