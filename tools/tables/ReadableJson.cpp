/*
 * Turns a value into JSON text in two passes. Make walks the value by its Type and builds a tree
 * of Parts, while MakeRecord drops members that read the same in a freshly made record.
 * Part::Print then lays the tree out, on one line where it fits and otherwise one space deeper for
 * each level.
 */
#include "ReadableJson.h"

#include <charconv>
#include <vector>

#include "core/Json.h"

namespace rovane {

namespace {

constexpr std::size_t LineWidth = 110;

/// A value as text, before it is laid out.
struct Part {
    std::string text;  // of a plain value; else how it opens: { or [
    std::vector<Part> items;
    std::string key;  // of a member

    bool IsPlain() const { return text != "{" && text != "["; }
    std::string Head() const { return key.empty() ? "" : Json::Quote(key) + ": "; }
    std::string OnOneLine() const;
    void Print(std::string& out, std::size_t indent) const;
};

std::string Part::OnOneLine() const {
    std::string line = Head() + text;
    if (IsPlain()) return line;
    for (const Part& item : items) line += (&item == items.data() ? "" : ", ") + item.OnOneLine();
    return line + (text == "{" ? "}" : "]");
}

void Part::Print(std::string& out, std::size_t indent) const {
    out += std::string(indent, ' ');
    const std::string line = OnOneLine();
    // The strict limit keeps a column for the comma that the caller may add: at most 109
    // characters here, 110 with it.
    if (IsPlain() || items.empty() || indent + line.size() < LineWidth) {
        out += line;
        return;
    }
    out += Head() + text + "\n";
    const bool isRow =
        items[0].IsPlain() && items[0].key.empty();  // numbers and names go in lines, not columns
    std::size_t used = 0;
    for (const Part& item : items) {
        const std::string comma = &item == &items.back() ? "" : ",";
        if (!isRow) {
            item.Print(out, indent + 1);
            out += comma + "\n";
            continue;
        }
        const std::string next = item.OnOneLine() + comma;
        if (used > 0 && used + next.size() > LineWidth) out += "\n", used = 0;
        out += used > 0 ? " " : std::string(indent + 1, ' ');
        out += next;
        // Counts the column reached, with 0 for a line not begun. At indent 2 a first item of 5
        // characters gives 5 + 1 + 2 = 8, and one of 4 after it 8 + 4 + 1 = 13.
        used += next.size() + 1 + (used > 0 ? 0 : indent);
    }
    if (isRow) out += "\n";
    out += std::string(indent, ' ') + (text == "{" ? "}" : "]");
}

std::string WriteNumber(float number) {
    char digits[64];
    const auto end = std::to_chars(digits, std::end(digits), number, std::chars_format::fixed);
    return {digits, end.ptr};
}

Part Make(const Type& type, const void* value);

Part MakeRecord(const ClassInfo& info, const void* record, const void* initial) {
    Part part{"{", {}, ""};
    for (const FieldInfo& field : info.Fields()) {
        if (field.name[0] == '_') continue;  // an older spelling of another member
        Part member = Make(*field.type, field.In(record));
        // Comparing texts covers nested members too. The key is set only afterwards, or OnOneLine
        // would put it in front of one side alone.
        if (member.OnOneLine() == Make(*field.type, field.In(initial)).OnOneLine()) continue;
        member.key = field.name;
        part.items.push_back(std::move(member));
    }
    return part;
}

Part Make(const Type& type, const void* value) {
    switch (type.kind) {
        case Type::Kind::Enum: {
            int number;
            // Reads as many bytes as an int has, so enumerations must have that size.
            __builtin_memcpy(&number, value, sizeof number);
            return {Json::Quote(type.enumeration().NameOf(number)), {}, ""};
        }
        case Type::Kind::Float: return {WriteNumber(*static_cast<const float*>(value)), {}, ""};
        case Type::Kind::Record: {
            const Value fresh(type);
            return MakeRecord(type.record(), value, fresh.Data());
        }
        case Type::Kind::Shared: {
            if (type.isNone(value)) return {"null", {}, ""};
            const Value fresh(type);
            return MakeRecord(type.record(), type.get(value), type.make(fresh.Data()));
        }
        case Type::Kind::List:
        case Type::Kind::Dict: {
            if (type.isNone(value)) return {"null", {}, ""};
            Part part{type.keyAt ? "{" : "[", {}, ""};
            // Each entry is written, even one that shows as {}, since leaving it out would shift a
            // list or lose a key.
            for (int i = 0; i < type.count(value); ++i) {
                part.items.push_back(Make(type.item(), type.at(value, i)));
                if (type.keyAt) part.items.back().key = type.keyAt(value, i);
            }
            return part;
        }
        default: return {Json::WriteValue(type, value), {}, ""};
    }
}

}  // namespace

std::string WriteReadable(const Type& type, const void* value) {
    std::string text;
    Make(type, value).Print(text, 0);
    return text + "\n";
}

}  // namespace rovane
