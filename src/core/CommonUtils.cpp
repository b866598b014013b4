/*
 * Compares distances, draws distinct numbers and keeps single records in text files. SaveText and
 * LoadText both build the start of a line with HeadOf, which is how a record of another type is
 * noticed; the record follows as JSON, escaped for XML or compressed.
 */
#include "core/CommonUtils.h"

#include <algorithm>

#include "core/FileTools.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/bytes/StringCompressor.h"

namespace rovane::CommonUtils {

bool IsOutOfRange(Vec3 a, Vec3 b, float range) {
    return !IsInRange(a, b, range, true);
}

bool IsInRange(Vec3 a, Vec3 b, float range, bool ignoreHeight) {
    if (ignoreHeight) a.y = b.y;
    // Comparing squares saves the root; a point exactly at `range` is within.
    return Dot(b - a, b - a) <= range * range;
}

List<int> PickDistinctRandom(int n, int count) {
    auto picked = List<int>::Empty();
    while (picked.Count() < std::min(n, count)) {
        // With 1 already taken from 0 to 3, a draw of 1 becomes 2 and a draw of 2 becomes 3.
        int pick = Random::Int(0, n - picked.Count());
        // The draw counts only what is left: step over the taken numbers up to it.
        for (int j = 0; j <= pick; ++j) pick += picked.Contains(j);
        picked.Add(pick);
    }
    return picked;
}

// --- single records in files, one a line

static std::string Replace(std::string text, std::string_view from, std::string_view to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

static std::string EscapeXml(std::string_view text) {
    // The ampersand goes first, or the one in a fresh "&lt;" would be escaped again.
    return Replace(Replace(std::string(text), "&", "&amp;"), "<", "&lt;");
}

static std::string UnescapeXml(std::string_view text) {
    // The reverse order of EscapeXml: "&amp;lt;" has to become "&lt;" and not "<".
    return Replace(Replace(std::string(text), "&lt;", "<"), "&amp;", "&");
}

static std::string HeadOf(const Type& type, bool asXml) {
    return asXml ? "<record type=\"" + EscapeXml(type.name) + "\">" : std::string(type.name) + " ";
}

constexpr std::string_view XmlEnd = "</record>";

void SaveText(const std::string& file, const Type& type, const void* value, bool asXml, bool append) {
    const std::string json = Json::WriteValue(type, value);
    // Appending rewrites the whole file with the new line at its end; a file that cannot be read
    // counts as empty.
    std::string text = append ? ReadFile(file).value_or("") : "";
    text += HeadOf(type, asXml);
    text += asXml ? EscapeXml(json) + std::string(XmlEnd) : StringCompressor::Compress(json);
    if (!ReplaceFile(file, text + "\n")) throw std::runtime_error("cannot write " + file);
}

void LoadText(const std::string& file, const Type& type, void* value, bool asXml) {
    const std::optional<std::string> text = ReadFile(file);
    if (!text) throw std::runtime_error("cannot read " + file);
    std::string_view line = std::string_view(*text).substr(0, text->find('\n'));
    const std::string head = HeadOf(type, asXml);
    if (!line.starts_with(head) || (asXml && !line.ends_with(XmlEnd)))
        throw std::runtime_error(file + " holds no " + std::string(type.name));
    line.remove_prefix(head.size());
    if (asXml) line.remove_suffix(XmlEnd.size());
    Json::ReadInto(type, value, asXml ? UnescapeXml(line) : std::string(line));
}

}  // namespace rovane::CommonUtils
