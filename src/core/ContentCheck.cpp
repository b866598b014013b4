/*
 * Runs the registered checks over the content and logs what is wrong and where. Static Source and
 * Rule objects enter their steps in two lists, and Run takes the sources first, because the rules
 * look up the names that these make known. A rule can hand a record to CheckValue, which walks
 * through nested records, lists and dictionaries together with CheckFields, while Lacks and Judge
 * decide about the single field. Findings end in Fault, which counts them and adds a line number
 * where one can be found.
 */
#include "core/ContentCheck.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/FileTools.h"
#include "core/Format.h"
#include "core/JsonPlace.h"
#include "core/Log.h"
#include "core/Nearest.h"

namespace rovane {

using Steps = std::vector<ContentCheck::Step>;

// Functions, since rooms add their steps before any order among static objects holds.
static Steps& Sources() {
    static Steps steps;
    return steps;
}
static Steps& Rules() {
    static Steps steps;
    return steps;
}

ContentCheck::Source::Source(Step step) {
    Sources().push_back(step);
}
ContentCheck::Rule::Rule(Step step) {
    Rules().push_back(step);
}

static const ContentCheck::Rule namesInTheCode([](ContentCheck& check) {
    for (const CodeName* each = CodeName::first; each; each = each->next)
        check.Expect("the program's code", each->kind, each->name);
});

int ContentCheck::Run() {
    for (const Steps* steps : {&Sources(), &Rules()}) {
        for (const Step step : *steps) {
            // A step that throws costs one fault and its own remainder; the steps after it still
            // run.
            try {
                step(*this);
            } catch (const std::exception& error) {
                Fault(folder, error.what());
            }
        }
    }
    return faults;
}

std::string ContentCheck::ReadFile(const std::string& path) {
    const std::optional<std::string> text = rovane::ReadFile(folder + "/" + path);
    if (!text) Fault(folder + "/" + path, "is missing");
    return text.value_or("");
}

/// The line of a mistake in a template or scene, where an object's id stands for its place: "'GoBtn': there
/// is no component 'Buton'".
static int FindLineOfObject(const std::string& text, const std::string& what) {
    std::size_t place = 0;
    for (std::size_t start = what.find('\''); start != what.npos;) {
        const std::size_t end = what.find('\'', start + 1);
        if (end == what.npos) break;
        const std::string word = what.substr(start + 1, end - start - 1);
        const bool isId = start == 0;
        const std::size_t found = text.find((isId ? "\"id\": \"" : "\"") + word + "\"", place);
        if (found == text.npos) break;
        place = found;
        start = isId ? what.find('\'', end + 1) : what.npos;
    }
    return int(std::count(text.begin(), text.begin() + std::ptrdiff_t(place), '\n')) + 1;
}

/// "tables/Weapon.json: BOW_RARE1.EffectName" gets its line: "tables/Weapon.json:12: BOW_RARE1.EffectName".
std::string ContentCheck::AddLine(const std::string& where, const std::string& what) const {
    const std::size_t end = where.find(".json");
    if (end == where.npos) return where;
    const std::string file = where.substr(0, end + 5), rest = where.substr(end + 5);
    // Callers name files with or without the folder, so it is put in front just where it is
    // lacking.
    const std::optional<std::string> text =
        rovane::ReadFile(file.starts_with(folder + "/") ? file : folder + "/" + file);
    if (!text) return where;
    // The path inside the file stands behind the file name or, when `where` is a file alone, at
    // the start of the message up to its first ": ".
    const std::string path = rest.starts_with(": ") ? rest.substr(2) : what.substr(0, what.find(": "));
    const int line = path.starts_with('\'') ? FindLineOfObject(*text, what) : FindJsonLine(*text, path);
    return line > 0 ? file + ":" + std::to_string(line) + rest : where;
}

void ContentCheck::Fault(const std::string& where, const std::string& what) {
    ++faults;
    Log::Error(AddLine(where, what) + ": " + what);
}

std::string ContentCheck::DescribeUnknown(Names kind, const std::string& name) const {
    // Indexed by Names, so a new kind needs its word at the same position. `known` takes its size
    // from Scene, which therefore has to stay the last kind.
    static constexpr const char* kinds[] = {"name", "sprite", "text", "sound", "template", "scene"};
    Nearest nearest(name);
    for (const std::string& each : known[int(kind)]) nearest.Consider(each);
    return std::string("there is no ") + kinds[int(kind)] + " '" + name + "'" + nearest.Hint();
}

void ContentCheck::Expect(const std::string& where, Names kind, const std::string& name) {
    if (!name.empty() && !Knows(kind, name)) Fault(where, DescribeUnknown(kind, name));
}

std::string ContentCheck::FindUnknown(Names kind, const Type& type, const void* value) const {
    if (type.kind == Type::Kind::Text) {
        const std::string& name = *static_cast<const std::string*>(value);
        return name.empty() || Knows(kind, name) ? "" : DescribeUnknown(kind, name);
    }
    // Lists are searched item by item, a Dict by its values and not its keys. The first unknown
    // name ends the search, so a field with two of them gives one fault per run.
    if (type.kind != Type::Kind::List && type.kind != Type::Kind::Dict) return "";
    for (int i = 0; i < type.count(value); ++i)
        if (std::string unknown = FindUnknown(kind, type.item(), type.at(value, i)); !unknown.empty())
            return unknown;
    return "";
}

static double NumberIn(const FieldInfo& field, const void* record) {
    const void* value = field.In(record);
    switch (field.type->kind) {
        case Type::Kind::Int: return *static_cast<const int*>(value);
        case Type::Kind::Long: return double(*static_cast<const std::int64_t*>(value));
        case Type::Kind::Float: return *static_cast<const float*>(value);
        case Type::Kind::Double: return *static_cast<const double*>(value);
        // A kind that is no number answers the lower bound, which passes the test in Judge.
        default: return field.low;
    }
}

std::string ContentCheck::Judge(const FieldInfo& field, const void* record) const {
    if (field.low < field.high) {
        const double number = NumberIn(field, record);
        // Written as a negation so that NaN, for which both comparisons are false, counts as out
        // of range.
        if (!(number >= field.low && number <= field.high))
            return Format("{0} is not from {1} to {2}", float(number), float(field.low), float(field.high));
    }
    return field.naming == Names::Nothing ? "" : FindUnknown(field.naming, *field.type, field.In(record));
}

bool ContentCheck::Lacks(const FieldInfo& field, const void* record) {
    const Type& type = *field.type;
    const void* value = field.In(record);
    switch (type.kind) {
        case Type::Kind::Text: return static_cast<const std::string*>(value)->empty();
        case Type::Kind::Reference: return !type.getReference(value);
        case Type::Kind::Shared:
        case Type::Kind::Asset: return type.isNone(value);
        case Type::Kind::List:
        case Type::Kind::Dict: return type.count(value) == 0;
        // Numbers and other remaining kinds count as present whatever their value, so marking them
        // as needed demands nothing.
        default: return false;
    }
}

void ContentCheck::CheckValue(const std::string& where, const Type& type, const void* value) {
    switch (type.kind) {
        case Type::Kind::Record: return CheckFields(where, type.record(), value);
        case Type::Kind::Shared:
            if (!type.isNone(value)) CheckFields(where, type.record(), type.get(value));
            return;
        case Type::Kind::List:
            for (int i = 0; i < type.count(value); ++i)
                CheckValue(where + "[" + std::to_string(i) + "]", type.item(), type.at(value, i));
            return;
        case Type::Kind::Dict:
            for (int i = 0; i < type.count(value); ++i)
                CheckValue(where + "." + std::string(type.keyAt(value, i)), type.item(), type.at(value, i));
            return;
        // References and assets end the walk here; what they lead to is not checked through this
        // field.
        default: return;
    }
}

void ContentCheck::CheckFields(const std::string& where, const ClassInfo& info, const void* record) {
    for (const FieldInfo& field : info.Fields()) {
        // Right behind a file name the field follows ": ", deeper down a dot, as in
        // "tables/Weapon.json: BOW_RARE1.EffectName". AddLine splits the file from the path by
        // this form.
        const std::string place = where + (where.ends_with(".json") ? ": " : ".") + field.name;
        if (field.isNeeded && Lacks(field, record)) Fault(place, "is missing");
        // A lacking field is not reported a second time here, since Judge finds no fault in an
        // empty text or list.
        if (const std::string fault = Judge(field, record); !fault.empty()) Fault(place, fault);
        CheckValue(place, *field.type, field.In(record));
    }
}

}  // namespace rovane
