#include "core/Nearest.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace rovane {

/// How many letters must be changed, added or taken away.
static int Distance(std::string_view a, std::string_view b) {
    std::vector<int> row(b.size() + 1);
    for (std::size_t j = 0; j <= b.size(); ++j) row[j] = int(j);
    for (std::size_t i = 1; i <= a.size(); ++i) {
        int diagonal = row[0];
        row[0] = int(i);
        for (std::size_t j = 1; j <= b.size(); ++j) {
            const int here = std::min({row[j] + 1, row[j - 1] + 1, diagonal + (a[i - 1] != b[j - 1])});
            diagonal = row[j];
            row[j] = here;
        }
    }
    return row[b.size()];
}

void Nearest::Consider(std::string_view candidate) {
    // What shares less than half of its letters is no help.
    const int worst = int(std::max(wanted.size(), candidate.size())) / 2;
    const int gap = std::abs(int(wanted.size()) - int(candidate.size()));
    if (gap > worst || (least >= 0 && gap >= least)) return;
    const int distance = Distance(wanted, candidate);
    if (distance > worst || (least >= 0 && distance >= least)) return;
    least = distance;
    nearest = candidate;
}

}  // namespace rovane
