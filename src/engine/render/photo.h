#pragma once
#include <memory>
#include <string>

#include "engine/async/cancellation.h"
#include "engine/async/task.h"
#include "engine/render/texture.h"

namespace engine {

// Unpacks an untrusted JPEG or PNG. The pool unpacks one at a time, as each may take seconds and 200 MB, and leaves out
// cancelled ones. Fails as Texture::FromBytes does. Main thread only.
Task<std::shared_ptr<Texture>> UnpackPhoto(const Bytes& bytes, std::string name,
                                           const CancellationToken& unwanted = {});

}    // namespace engine
