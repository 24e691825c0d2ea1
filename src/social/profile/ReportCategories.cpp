#include "social/profile/ReportCategories.h"

#include <numeric>

#include "shell/utils/Util.h"

namespace Tessaro {

void ReportCategories::SetType(bool isFull) {
    constexpr int offensiveName = 1, offensivePicture = 2;
    _ids = {offensiveName, offensivePicture};
    if (!isFull) return;
    _ids.resize(MaxComplaintType + 1);
    std::iota(_ids.begin(), _ids.end(), 0);
}

std::vector<std::string> ReportCategories::GetAllCategoryValues() const {
    std::vector<std::string> texts;
    for (const int id : _ids) texts.push_back(Util::Localized("complaint_" + std::to_string(id)));
    return texts;
}

}    // namespace Tessaro
