#pragma once
#include <string>
#include <vector>

namespace Tessaro {

// What a player can be reported for, in the order of the form's list.
class ReportCategories {
public:
    static constexpr int MaxComplaintType = 9;

    void SetType(bool isFull);    // not full: only name and picture, which show outside a game too
    int GetCategoryId(int index) const { return _ids.at(index); }
    std::vector<std::string> GetAllCategoryValues() const;
    int Count() const { return static_cast<int>(_ids.size()); }

private:
    std::vector<int> _ids;
};

}    // namespace Tessaro
