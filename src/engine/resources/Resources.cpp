/*
 * Keeps the open content and answers lookups in it. OpenFolder plans the packs of a folder, puts
 * the built-in one in place and, for sources, opens the planned others too; Reload runs it again
 * in the same mode, which it tells by whether `sources` is set. OpenContent::Find goes through
 * several packs, while Resources::Find sees the built-in one alone. Errors pass through Report, to
 * the content check if there is one and otherwise to the log.
 */
#include "engine/resources/Resources.h"

#include "core/ContentCheck.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Nearest.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/OpenContent.h"
#include "engine/resources/PackPlan.h"

namespace rovane {

Shared<Pack> OpenContent::Open(const Shared<ContentFiles>& files) {
    packs.push_back(New<Pack>(files, files->GetNames()));
    // What failed for lack of something in this pack gets another chance.
    if (builtIn) builtIn->ForgetBroken();
    for (const Shared<Pack>& pack : packs) pack->ForgetBroken();
    return packs.back();
}

// The first match wins: the pack of the asking file, then the built-in one, then the others in the
// order in which they were opened.
const void* OpenContent::Find(const AssetKind& kind, std::string_view path, const Pack* own) const {
    const void* found = own ? own->FindExactly(kind, path) : nullptr;
    if (!found && builtIn) found = builtIn->FindExactly(kind, path);
    for (std::size_t i = 0; !found && i < packs.size(); ++i) found = packs[i]->FindExactly(kind, path);
    return found;
}

const void* AssetFile::Find(const AssetKind& kind, std::string_view name) const {
    return Single<OpenContent>().Find(kind, name, pack);
}

// Walks outwards from the innermost file that is being read; null when none of them belongs to
// this asset.
const ReadingFile* OpenContent::FindReading(const void* asset) const {
    const ReadingFile* each = reading;
    while (each && each->asset != asset) each = each->outer;
    return each;
}

std::string OpenContent::Missing(const AssetKind& kind, std::string_view path) const {
    Nearest nearest(path);
    const auto consider = [&](const Shared<Pack>& pack) {
        for (std::string_view known : pack->GetPaths(kind)) nearest.Consider(known);
    };
    if (builtIn) consider(builtIn);
    for (const Shared<Pack>& pack : packs) consider(pack);
    std::string folders;
    for (const char* folder : kind.folders) folders += (folders.empty() ? "" : " or ") + std::string(folder);
    return "there is no '" + std::string(path) + "' in " + folders + nearest.Hint();
}

void OpenContent::Report(const std::string& place, std::string_view reason) const {
    while (!reason.empty()) {
        const std::string_view line = reason.substr(0, reason.find('\n'));
        // Takes the line break along; the last line has none, hence the minimum. "a\nb" loses two
        // characters, then one.
        reason.remove_prefix(std::min(line.size() + 1, reason.size()));
        if (check)
            check->Fault(place, std::string(line));
        else
            Log::Error(place + ": " + std::string(line));
    }
}

namespace Resources {

static void OpenFolder(const std::string& folder, bool alsoPacks) {
    OpenContent& content = Single<OpenContent>();
    content.folder = folder;
    content.sources = alsoPacks ? Dict<Shared<Pack>>::Empty() : nullptr;
    try {
        const Shared<ContentFiles> files = ContentFiles::OfFolder(folder);
        const PackPlan plan(*files);
        // A plan that cannot be read throws before this, so the previous built-in pack stays in
        // use.
        content.builtIn = New<Pack>(files, plan.builtIn);
        if (!alsoPacks) return;
        content.packs.clear();
        for (const PackPlan::Pack& pack : plan.packs) {
            content.packs.push_back(New<Pack>(files, pack.files));
            // The same pack is held twice: in `packs` for lookups in order, here by its name.
            content.sources.Set(pack.name, content.packs.back());
        }
    } catch (const std::exception& error) {
        content.Report(folder, error.what());
    }
}

void SetFolder(const std::string& folder) {
    OpenFolder(folder, false);
}

void OpenSources(const std::string& folder) {
    OpenFolder(folder, true);
}

void Reload() {
    const OpenContent& content = Single<OpenContent>();
    OpenFolder(std::string(content.folder), bool(content.sources));
}

const void* Find(const AssetKind& kind, std::string_view path) {
    const Shared<Pack>& builtIn = Single<OpenContent>().builtIn;
    return builtIn ? builtIn->FindExactly(kind, path) : nullptr;
}

}  // namespace Resources

}  // namespace rovane
