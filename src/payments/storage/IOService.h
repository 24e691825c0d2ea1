#pragma once
#include <memory>
#include <string>

#include "core_runtime/results/Result.h"
#include "core_runtime/storage/PreferencesBase.h"

namespace Vantor::Payments::IAP::Impl {

// Stores texts by name.
class IOServiceBase {
public:
    using Loaded = Core::Util::Result<std::string, std::string>;

    virtual ~IOServiceBase() = default;

    virtual void Dispose() {}
    virtual bool SaveString(const std::string& id, const std::string& obj, const std::string& extensionName) = 0;
    virtual bool Exists(const std::string& id, const std::string& extensionName) const = 0;
    virtual void Delete(const std::string& id, const std::string& extensionName) = 0;
    virtual Loaded LoadString(const std::string& id,
                              const std::string& extensionName) const = 0;    // empty is a failure
    virtual std::string GenerateStorageId(const std::string& id, const std::string& extensionName) const = 0;
};

// In a folder below the data directory. A save that fails leaves the old file.
class FileIOService : public IOServiceBase {
public:
    explicit FileIOService(const std::string& filePath);
    static constexpr bool IsSupported() { return false; }    // the purchaser keeps its records in the preferences

    bool SaveString(const std::string& id, const std::string& obj, const std::string& extensionName) override;
    bool Exists(const std::string& id, const std::string& extensionName) const override;
    void Delete(const std::string& id, const std::string& extensionName) override;
    Loaded LoadString(const std::string& id, const std::string& extensionName) const override;
    std::string GenerateStorageId(const std::string& id, const std::string& extensionName) const override;

private:
    std::string _filePath;    // empty without a data directory: nothing is kept then
};

class PreferencesIOService : public IOServiceBase {
public:
    PreferencesIOService(std::string prefsPrefix, std::shared_ptr<Core::Util::PreferencesBase> prefs)
        : _prefs(std::move(prefs)), _prefsPrefix(std::move(prefsPrefix)) {}
    static constexpr bool IsSupported() { return true; }

    bool SaveString(const std::string& id, const std::string& obj, const std::string& extensionName) override;
    bool Exists(const std::string& id, const std::string& extensionName) const override;
    void Delete(const std::string& id, const std::string& extensionName) override;
    Loaded LoadString(const std::string& id, const std::string& extensionName) const override;
    std::string GenerateStorageId(const std::string& id, const std::string& extensionName) const override;

private:
    const std::shared_ptr<Core::Util::PreferencesBase> _prefs;
    const std::string _prefsPrefix;
};

// Whole files, told to the storage profiler. Both throw engine::FileError.
std::string ReadWholeFile(const std::string& path);
void ReplaceWholeFile(const std::string& path, const std::string& text);    // makes its folder

}    // namespace Vantor::Payments::IAP::Impl
