/*
 * Rebuilds a row of child images from a text. SetText destroys the images of the previous text,
 * makes a new one for each character, and then sets the side margins of the row by the length of
 * the text.
 */
#include "shell/ui/ImageTextView.h"

#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "engine/ui/layout_groups.h"

namespace Tessaro {

void ImageTextView::Describe(engine::Fields& fields) {
    fields.Value("numberSprites", numberSprites);
    fields.Value("comaSprite", comaSprite);
    fields.Value("comaScale", comaScale, engine::Need::Optional);
    fields.Value("increasePerDigit", increasePerDigit, engine::Need::Optional);
}

void ImageTextView::SetText(const std::string& number) {
    for (const auto& digit : DigitImages)
        if (digit) digit->GetNode().Destroy();
    DigitImages.clear();

    for (std::size_t position = 0; position < number.size();) {
        // NextCharacter moves position on, which is why the loop header has no step of its own.
        const char32_t character = engine::NextCharacter(number, position);
        if (character >= '0' && character <= '9') {
            // Throws std::out_of_range if the list has no sprite for this digit.
            InstantiateDigit(numberSprites.at(character - '0'));
            continue;
        }
        engine::Image& mark = InstantiateDigit(comaSprite);
        mark.GetRectangle().SetPivot({0, 0});
        mark.GetNode().SetLocalScale({1, comaScale, 1});
    }
    if (auto* row = GetNode().Get<engine::RowLayout>()) {
        // Separators count as characters too: with increasePerDigit 10, "1,234" gets 10 * (11 - 5)
        // = 60 on either side. A text longer than FitDigitCount gives negative margins.
        engine::Margins margins = row->GetMargins();
        margins.left = margins.right =
            static_cast<float>(increasePerDigit * (FitDigitCount - static_cast<int>(engine::Utf16Length(number))));
        row->SetMargins(margins);
    }
}

engine::Image& ImageTextView::InstantiateDigit(const engine::SpritePtr& sprite) {
    auto& image = *engine::Node::Make("digit", &GetNode())->Add<engine::Image>();
    image.SetSprite(sprite);
    DigitImages.emplace_back(&image);
    return image;
}

}    // namespace Tessaro
