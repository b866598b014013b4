/*
 * Keeps faults in the order they were set: Set reads a command into a new entry, and Take gives
 * the first entry whose text occurs in the address.
 */
#include "service/Faults.h"

#include <cstdlib>

namespace rovane {

bool Faults::Set(std::string_view command) {
    // Takes the space after the word along. At the last word there is none, and command ends up
    // empty.
    const auto takeWord = [&command] {
        const std::string word(command.substr(0, command.find(' ')));
        command.remove_prefix(std::min(word.size() + 1, command.size()));
        return word;
    };
    const std::string word = takeWord();
    if (word == "on" && command.empty()) {
        faults.clear();
        return true;
    }

    static constexpr std::pair<std::string_view, Kind> kinds[] = {
        {"drop", Kind::Drop}, {"double", Kind::Double}, {"delay", Kind::Delay}, {"spoil", Kind::Spoil},
        {"cut", Kind::Cut},   {"fail", Kind::Fail},     {"off", Kind::Off}};
    for (const auto& [name, kind] : kinds) {
        if (word != name) continue;
        Fault fault{kind, takeWord()};
        if (kind == Kind::Delay) fault.seconds = std::strtof(takeWord().c_str(), nullptr);
        // Text that is no number reads as 0 and is refused, as are words left over.
        if (!command.empty() || (fault.address.empty() && kind != Kind::Off) ||
            (kind == Kind::Delay && !(fault.seconds > 0)))
            return false;
        faults.push_back(fault);
        return true;
    }
    return false;
}

Faults::Fault Faults::Take(std::string_view address) {
    for (auto each = faults.begin(); each != faults.end(); ++each) {
        if (address.find(each->address) == address.npos) continue;
        const Fault fault = *each;
        // A bare "off" has an empty address, which every request contains; it stays until "on".
        if (fault.kind != Kind::Off) faults.erase(each);
        return fault;
    }
    return {};
}

}  // namespace rovane
