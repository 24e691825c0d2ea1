#pragma once
#include <memory>
#include <string>

#include "core_runtime/storage/PreferencesBase.h"
#include "engine/base/date_time.h"
#include "payments/models/PurchasableItem.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP {

struct CachedCatalog {
    PurchasableItemList Items = {};
    engine::DateTime CatalogTimestamp = {};

    bool IsUsable() const;    // it has an item
    std::string ToString() const;
};

enum class CatalogSerializerError { Unknown = -1, NoCacheFound = -2 };
const engine::EnumNames& NamesOf(CatalogSerializerError);

// Keeps the catalogue, so items and prices can be shown before the network answers.
class CatalogSerializerBase {
public:
    using Loaded = Core::Util::Result<CachedCatalog, CatalogSerializerError>;

    virtual ~CatalogSerializerBase() = default;
    virtual Loaded Load() = 0;
    virtual PlainResult Save(const CachedCatalog& catalog) = 0;
};

// Keeps the catalogue as one JSON document.
class JsonCatalogSerializerCommon : public CatalogSerializerBase {
public:
    Loaded Load() override;
    PlainResult Save(const CachedCatalog& catalog) override;

protected:
    virtual bool IsCatalogPresent() = 0;
    virtual std::string ReadCatalog() = 0;                         // may throw
    virtual void WriteCatalog(const std::string& contents) = 0;    // may throw
};

class FileCatalogSerializer : public JsonCatalogSerializerCommon {
public:
    explicit FileCatalogSerializer(std::string filePath) : _filePath(std::move(filePath)) {}

private:
    bool IsCatalogPresent() override;
    std::string ReadCatalog() override;
    void WriteCatalog(const std::string& contents) override;

    const std::string _filePath;
};

class PrefsCatalogSerializer : public JsonCatalogSerializerCommon {
public:
    PrefsCatalogSerializer(std::shared_ptr<Core::Util::PreferencesBase> prefs, std::string prefsKey)
        : _prefsKey(std::move(prefsKey)), _prefs(std::move(prefs)) {}

private:
    bool IsCatalogPresent() override { return _prefs->HasKey(_prefsKey); }
    std::string ReadCatalog() override { return _prefs->GetString(_prefsKey); }
    void WriteCatalog(const std::string& contents) override;

    const std::string _prefsKey;
    const std::shared_ptr<Core::Util::PreferencesBase> _prefs;
};

}    // namespace Vantor::Payments::IAP
