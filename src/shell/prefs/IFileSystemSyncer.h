#pragma once

namespace Tessaro {

// For systems that keep written files back until they are told.
class IFileSystemSyncer {
public:
    virtual ~IFileSystemSyncer() = default;
    virtual void Sync() = 0;
};

class EmptyFileSystemSyncer : public IFileSystemSyncer {
public:
    void Sync() override {}
};

}    // namespace Tessaro
