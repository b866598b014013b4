#pragma once

#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "core/Class.h"

namespace rovane {

/// Finds mistakes in the content before the game runs (`rovane --check`). Each room brings what only it
/// knows:
///
///     static const ContentCheck::Source sprites([](ContentCheck& check) {
///         for (const std::string& name : AllSpriteNames()) check.Know(Names::Sprite, name);
///     });
///     static const ContentCheck::Rule weapons([](ContentCheck& check) {
///         const std::string text = check.ReadFile("tables/Weapon.json");
///         ...
///         check.CheckRecord("tables/Weapon.json: " + code, weapon);
///     });
class ContentCheck {
public:
    using Step = void (*)(ContentCheck&);
    /// Runs before all rules and says which names exist.
    struct Source {
        explicit Source(Step step);
    };
    struct Rule {
        explicit Rule(Step step);
    };

    explicit ContentCheck(std::string folder);
    /// Runs every step; each fault is one line in the log. Answers their number.
    int Run();

    const std::string& Folder() const { return folder; }
    /// A file below the folder; a missing one is a fault and reads as empty.
    std::string ReadFile(const std::string& path);

    void Fault(const std::string& where, const std::string& what);
    void Know(Names kind, std::string name);
    bool Knows(Names kind, std::string_view name) const;
    /// A fault unless the name exists; an empty one names nothing.
    void Expect(const std::string& where, Names kind, std::string_view name);

    /// What the description of a record demands: needed fields, ranges and names, through all it holds.
    template <class T>
    void CheckRecord(const std::string& where, const T& record) {
        CheckValue(where, TypeFor<T>::Get(), &record);
    }
    void CheckValue(const std::string& where, const Type& type, const void* value);
    void CheckFields(const std::string& where, const ClassInfo& info, const void* record);

private:
    std::string folder;
    int faults = 0;
    std::vector<std::unordered_set<std::string>> known;  // by Names
};

}  // namespace rovane
