/*
 * Reads a JSON object that maps pack names to a hash and a list of needed packs, and answers
 * lookups from it.
 */
#include "app/bundles/BundleManifest.h"

#include "core/Json.h"

namespace rovane {

BundleManifest::BundleManifest(std::string_view text) : bundles(Json::Read<Dict<Entry>>(text)) {}

std::string BundleManifest::GetHash(const std::string& name) const {
    return bundles.Find(name).hash;
}

List<std::string> BundleManifest::GetAllDependencies(const std::string& name) const {
    // Handed out as listed, with no walk through the entries, so the manifest itself must name the
    // indirect needs too.
    return bundles.Find(name).needs;
}

List<std::string> BundleManifest::GetNamesWithVariant() const {
    List<std::string> names = List<std::string>::Empty();
    for (const auto& [name, entry] : bundles)
        if (name.find('.') != name.npos) names.Add(name);
    return names;
}

void BundleManifest::Entry::Describe(Class<Entry>& c) {
    FIELD(hash);
    FIELD(needs);
}

}  // namespace rovane
