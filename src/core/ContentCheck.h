#pragma once

#include <string>
#include <string_view>
#include <unordered_set>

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
///         check.CheckValue("tables/Weapon.json: " + code, TypeFor<WeaponCfg>::Get(), &weapon);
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

    explicit ContentCheck(std::string folder) : folder(std::move(folder)) {}
    /// Runs every step; each fault is one error in the log. Answers their number.
    int Run();

    const std::string& Folder() const { return folder; }
    /// A file below the folder; a missing one is a fault and reads as empty.
    std::string ReadFile(const std::string& path);

    void Fault(const std::string& where, const std::string& what);
    void Know(Names kind, std::string_view name) { known[int(kind)].emplace(name); }
    bool Knows(Names kind, const std::string& name) const { return known[int(kind)].contains(name); }
    /// A fault unless the name exists; an empty one names nothing.
    void Expect(const std::string& where, Names kind, const std::string& name);

    /// What the description of a record demands: needed fields, ranges and names, through all it holds.
    void CheckValue(const std::string& where, const Type& type, const void* value);
    void CheckFields(const std::string& where, const ClassInfo& info, const void* record);

    /// What is wrong with the value of one field, or nothing.
    std::string Judge(const FieldInfo& field, const void* record) const;
    /// Whether a needed field is none or empty.
    static bool Lacks(const FieldInfo& field, const void* record);

private:
    std::string FindUnknown(Names kind, const Type& type, const void* value) const;
    std::string AddLine(const std::string& where, const std::string& what) const;
    std::string DescribeUnknown(Names kind, const std::string& name) const;

    std::string folder;
    int faults = 0;
    std::unordered_set<std::string> known[int(Names::Scene) + 1];
};

}  // namespace rovane
