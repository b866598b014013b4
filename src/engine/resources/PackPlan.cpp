/*
 * Sorts content files into packs by the patterns of the plan. The plan's JSON becomes a flat list
 * of claims, one for each pattern; each file in a folder then goes to the first claim that fits,
 * and what the star stood for fills in the pack's name.
 */
#include "engine/resources/PackPlan.h"

#include <algorithm>

#include "core/Json.h"
#include "engine/resources/ContentFiles.h"

namespace rovane {

namespace {

/// What the "*" stood for, when the pattern fits.
std::optional<std::string> Match(std::string_view pattern, std::string_view file) {
    // A folder pattern is compared literally, so a '*' in it stands for itself and the star's
    // value is empty.
    if (pattern.ends_with('/'))
        return file.starts_with(pattern) ? std::optional(std::string()) : std::nullopt;
    const std::size_t star = pattern.find('*');
    if (star == pattern.npos) return file == pattern ? std::optional(std::string()) : std::nullopt;
    const std::string_view before = pattern.substr(0, star), after = pattern.substr(star + 1);
    if (file.size() < before.size() + after.size() || !file.starts_with(before) || !file.ends_with(after))
        return {};
    return std::string(file.substr(star, file.size() - before.size() - after.size()));
}

std::string FillStar(std::string name, std::string_view value) {
    const std::size_t star = name.find('*');
    if (star == name.npos) return name;
    std::string lower(value);
    std::transform(lower.begin(), lower.end(), lower.begin(),
                   [](char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter; });
    return name.replace(star, 1, lower);
}

struct Claim {
    std::string server, pack, pattern;  // no server: built in
};

std::vector<Claim> ReadClaims(std::string_view json) {
    std::vector<Claim> claims;
    const auto read = [&](Json::Node patterns, const std::string& server, const std::string& pack) {
        if (!patterns.IsArray()) throw Json::Error(server + " " + pack + ": no list of patterns");
        // The empty pattern fits no file; the claim just carries the pack's name on to the plan.
        if (patterns.Count() == 0) claims.push_back({server, pack, ""});  // a pack without files is one, too
        for (int i = 0; i < patterns.Count(); ++i)
            claims.push_back({server, pack, std::string(patterns[i].Text())});
    };
    const Json::Document document(json);
    const Json::Node root = document.Root();
    for (int i = 0; i < root.Count(); ++i) {
        const std::string server(root.KeyAt(i));
        if (server == "built in") {
            read(root.ValueAt(i), "", "");
            continue;
        }
        const Json::Node packs = root.ValueAt(i);
        if (!packs.IsObject()) throw Json::Error(server + ": no packs");
        for (int j = 0; j < packs.Count(); ++j) read(packs.ValueAt(j), server, std::string(packs.KeyAt(j)));
    }
    return claims;
}

}  // namespace

PackPlan::PackPlan(const ContentFiles& files) {
    const int plan = files.Find("packs.json");
    std::vector<Claim> claims;
    if (plan >= 0) claims = ReadClaims(files.Read(plan));

    // Server and name together make a pack. The reference is good only until the next call, which
    // may grow `packs` and move its elements.
    const auto packOf = [&](const std::string& server, const std::string& name) -> Pack& {
        for (Pack& pack : packs)
            if (pack.server == server && pack.name == name) return pack;
        return packs.emplace_back(Pack{server, name, {}});
    };
    // Start-up asks for every pack, also for one that nothing stands in yet.
    for (const Claim& claim : claims)
        if (!claim.server.empty() && claim.pack.find('*') == claim.pack.npos)
            packOf(claim.server, claim.pack);

    for (const std::string& file : files.GetNames()) {
        if (file.find('/') == file.npos) continue;  // pages for people, and the plan itself
        std::vector<std::string>* goal = &builtIn;
        // The order of claims decides: a built-in claim that fits first ends the search with the
        // goal unchanged, so a broader pattern after it can't take the file.
        for (const Claim& claim : claims) {
            const std::optional<std::string> star = Match(claim.pattern, file);
            if (!star) continue;
            if (!claim.server.empty()) goal = &packOf(claim.server, FillStar(claim.pack, *star)).files;
            break;
        }
        goal->push_back(file);
    }
}

}  // namespace rovane
