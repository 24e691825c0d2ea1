#pragma once
#include <string>
#include <vector>

#include "engine/ui/image.h"

namespace Tessaro {

// A number in pictures, one for each digit. Its node needs a Row.
class ImageTextView : public engine::Component {
public:
    static constexpr int FitDigitCount = 11;    // the number of digits that fills the row; shorter numbers get margins

    std::vector<engine::Ref<engine::Image>> DigitImages;

    void SetText(const std::string& number);
    engine::Image& InstantiateDigit(const engine::SpritePtr& sprite);

    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SpritePtr> numberSprites;    // ten, from 0 on
    engine::SpritePtr comaSprite;                    // for whatever is no digit
    float comaScale = 1;                             // of its height
    int increasePerDigit = 0;                        // margin for each digit less
};

}    // namespace Tessaro
