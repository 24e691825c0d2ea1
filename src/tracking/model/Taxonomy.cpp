#include "tracking/model/Taxonomy.h"

#include <bit>
#include <vector>

#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Track {

std::string Taxonomy::ToString() const {
    std::vector<std::string> levels;
    if (Kingdom) levels.push_back("Kingdom = " + *Kingdom);
    if (Phylum) levels.push_back("Phylum = " + *Phylum);
    if (Class) levels.push_back("Class = " + *Class);
    if (Family) levels.push_back("Family = " + *Family);
    if (Genus) levels.push_back("Genus = " + *Genus);
    return engine::Join(levels, ", ");
}

std::int32_t Taxonomy::GetHashCode() const {
    std::uint32_t hash = 0;
    for (const OptionalText* level : {&Kingdom, &Phylum, &Class, &Family, &Genus})
        if (*level) hash ^= std::rotl(static_cast<std::uint32_t>(std::hash<std::string>()(**level)), 2);
    return static_cast<std::int32_t>(hash);
}

}    // namespace Vantor::Orvik::Services::Track
