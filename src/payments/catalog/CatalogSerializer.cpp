#include "payments/catalog/CatalogSerializer.h"

#include <algorithm>

#include "core_runtime/logging/PrintUtil.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/storage/files.h"
#include "payments/models/Reading.h"
#include "payments/storage/IOService.h"

namespace Vantor::Payments::IAP {

const engine::EnumNames& NamesOf(CatalogSerializerError) {
    using enum CatalogSerializerError;
    static const auto names =
        engine::MakeEnumNames<CatalogSerializerError>({{Unknown, "Unknown"}, {NoCacheFound, "NoCacheFound"}});
    return names;
}

bool CachedCatalog::IsUsable() const {
    return std::any_of(Items.begin(), Items.end(), [](const auto& item) { return item != nullptr; });
}

std::string CachedCatalog::ToString() const {
    return engine::Format("[Items={0}, CatalogTimestamp={1}]", Core::Sorvel::PrintUtil::CollectionToString(Items),
                          CatalogTimestamp);
}

static CachedCatalog ParseCachedCatalog(const std::string& text) {
    const auto document = Impl::Read::Parse(text);
    const auto items = document ? Impl::Read::Objects(*document, "catalog") : std::nullopt;
    if (!items) throw engine::FormatError("the cached catalog has no list of items");
    const auto seconds = Core::Util::CollectionsUtil::GetLongOrThrow(*document, "timestamp");
    CachedCatalog catalog{.CatalogTimestamp = Core::Util::TimeUtil::TimestampToDateTime(static_cast<double>(seconds))};
    for (const auto& object : *items)
        if (auto item = PurchasableItem::FromDictionary(object)) catalog.Items.push_back(std::move(item));
    return catalog;
}

CatalogSerializerBase::Loaded JsonCatalogSerializerCommon::Load() {
    try {
        if (!IsCatalogPresent())
            return Loaded::Error(CatalogSerializerError::NoCacheFound, "No cache found for the catalog.");
        return Loaded::Success(ParseCachedCatalog(ReadCatalog()));
    } catch (const std::exception& error) {
        engine::console.Error(std::string("The cached catalogue can't be read: ") + error.what());
        return Loaded::Error(CatalogSerializerError::Unknown, "Exception while loading the catalog.",
                             /*innerError=*/nullptr, std::current_exception());
    }
}

PlainResult JsonCatalogSerializerCommon::Save(const CachedCatalog& catalog) {
    try {
        engine::ValueList items;
        for (const auto& item : catalog.Items)
            if (item) items.emplace_back(item->ToDictionary());
        const auto seconds = Core::Util::TimeUtil::DateTimeToTimestamp(catalog.CatalogTimestamp);
        WriteCatalog(Impl::ToJson(engine::ValueMap{{"timestamp", seconds}, {"catalog", items}}));
        return {};
    } catch (const std::exception&) {
        return Impl::Failed("Exception while trying to save the catalog.", std::current_exception());
    }
}

bool FileCatalogSerializer::IsCatalogPresent() { return engine::files::FileExists(_filePath); }

std::string FileCatalogSerializer::ReadCatalog() { return Impl::ReadWholeFile(_filePath); }

void FileCatalogSerializer::WriteCatalog(const std::string& contents) { Impl::ReplaceWholeFile(_filePath, contents); }

void PrefsCatalogSerializer::WriteCatalog(const std::string& contents) {
    _prefs->SetString(_prefsKey, contents);
    _prefs->Save();
}

}    // namespace Vantor::Payments::IAP
