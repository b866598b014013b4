#pragma once

#include "core/Class.h"

namespace rovane {

/// Which packs a server has: their versions, and what each one builds on.
class BundleManifest {
public:
    explicit BundleManifest(std::string_view text);  // throws Json::Error

    bool Has(const std::string& name) const { return bundles.Has(name); }
    std::string GetHash(const std::string& name) const;  // empty: no such pack
    /// All that it builds on, directly or not.
    List<std::string> GetAllDependencies(const std::string& name) const;
    List<std::string> GetNamesWithVariant() const;  // "bundle_env.hd"

private:
    struct Entry {
        std::string hash;
        List<std::string> needs;
        static void Describe(Class<Entry>& c);
    };
    Dict<Entry> bundles;
};

}  // namespace rovane
