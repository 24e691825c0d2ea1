#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/RemoteImage.h"
#include "social/models/TournamentMatchMakeModel.h"

namespace Tessaro {

// A player's card: picture, level and name, and the best crown won.
class TournamentPlayerView : public engine::Component {
public:
    virtual void Fill(const TournamentMatchMakePlayer& player);

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> nameText, levelText;
    engine::Ref<RemoteImage> picture;    // optional
    engine::Ref<engine::Image> frame;
    engine::SpritePtr defaultFrame, silverFrame, goldFrame;
    engine::Ref<engine::Node> silverCrown, goldCrown;
};

}    // namespace Tessaro
