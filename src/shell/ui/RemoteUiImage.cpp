/*
 * Shows a downloaded picture in a raw image of the interface. The row's index is stored before the
 * base class starts to load, so SetTextureWithIndex can drop an answer meant for an earlier row.
 */
#include "shell/ui/RemoteUiImage.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void RemoteUiImage::Describe(engine::Fields& fields) { fields.Link("image", image); }

void RemoteUiImage::KeepOriginal() {
    // The optional tells "not kept yet" from a kept null texture.
    if (image && !_originalTexture) _originalTexture = image->GetTexture();
}

void RemoteUiImage::SetImageUrlWithIndex(std::string url, int index) {
    _index = index;
    RemoteImage::SetImageUrlWithIndex(std::move(url), index);
}

void RemoteUiImage::SetTexture(const TexturePtr& texture) {
    KeepOriginal();
    if (image) image->SetTexture(texture);
}

void RemoteUiImage::SetTextureWithIndex(const TexturePtr& texture, int index) {
    if (index == _index) SetTexture(texture);
}

void RemoteUiImage::ResetTexture() {
    // Fills _originalTexture whenever there is an image, so it can be dereferenced below.
    KeepOriginal();
    if (image) image->SetTexture(*_originalTexture);
}

}    // namespace Tessaro
