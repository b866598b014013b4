#include "core/ContentCheck.h"

#include "core/FileTools.h"
#include "core/Format.h"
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

int ContentCheck::Run() {
    for (const Steps* steps : {&Sources(), &Rules()}) {
        for (const Step step : *steps) {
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

void ContentCheck::Fault(const std::string& where, const std::string& what) {
    ++faults;
    Log::Error(where + ": " + what);
}

std::string ContentCheck::DescribeUnknown(Names kind, const std::string& name) const {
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
        default: return field.low;
    }
}

std::string ContentCheck::Judge(const FieldInfo& field, const void* record) const {
    if (field.low < field.high) {
        const double number = NumberIn(field, record);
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
        default: return;
    }
}

void ContentCheck::CheckFields(const std::string& where, const ClassInfo& info, const void* record) {
    for (const FieldInfo& field : info.Fields()) {
        const std::string place = where + "." + field.name;
        if (field.isNeeded && Lacks(field, record)) Fault(place, "is missing");
        if (const std::string fault = Judge(field, record); !fault.empty()) Fault(place, fault);
        CheckValue(place, *field.type, field.In(record));
    }
}

}  // namespace rovane
