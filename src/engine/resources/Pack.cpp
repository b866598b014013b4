/*
 * Finds the files of one content pack by name and reads each into an asset when it is first asked
 * for. The constructor chains the entries in two maps, by path and by last segment. A lookup walks
 * one chain to the first entry whose folder suits the kind; then `Read` fills that entry and hands
 * out a pointer to its value. Opening does its work at once and adds the pack to `OpenContent`,
 * yet a `PackOpen` shows the result only from the next frame on.
 */
#include "engine/resources/Pack.h"

#include <functional>
#include <unordered_map>

#include "core/Host.h"
#include "core/Log.h"
#include "core/Time.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/OpenContent.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Which file a name leads to, and what has been read from it.
struct Pack::Index {
    struct Entry {
        int file;
        std::string_view folder;  // "templates"
        int nextOfPath = -1, nextOfName = -1;
        bool isRead = false;  // from the moment its reading begins
        bool isBroken = false;
        Value asset = {};
    };
    using Chains = std::unordered_map<std::string_view, int>;

    Index(Shared<ContentFiles> given, const std::vector<std::string>& names) : files(std::move(given)) {
        // Walked backwards, so that the first of several files with one name is found first.
        entries.reserve(names.size());
        for (std::size_t i = names.size(); i-- > 0;) {
            // Each name must be one that `files` has, since the position found is used unchecked.
            const int file = files->Find(names[i]);
            const std::string_view name = files->GetNames()[std::size_t(file)];
            const std::string_view path = PathOf(name), last = path.substr(path.rfind('/') + 1);
            const int place = int(entries.size());
            const std::string_view folder = name.substr(0, name.find('/'));
            entries.push_back({file, folder, Chain(byPath, path, place), Chain(byName, last, place)});
        }
    }

    // Puts an entry at the head of its key's chain and returns the former head as its successor,
    // -1 for none. With files A and B of one key, B comes in at place 0 with next -1, then A at
    // place 1 with next 0, so a search meets A first.
    static int Chain(Chains& chains, std::string_view key, int place) {
        const auto [head, isNew] = chains.try_emplace(key, place);
        return isNew ? -1 : std::exchange(head->second, place);
    }

    const void* Read(Entry* entry, const AssetKind& kind, const Pack* pack) {
        if (!entry) return nullptr;
        if (!entry->isRead) {
            // Set before the reading, with a value of the right type in place, so that a template
            // that leads back to itself gets this same slot and not an endless recursion.
            entry->isRead = true;
            entry->asset = Value(kind.type());
            const std::string place = files->GetPlace(entry->file);
            try {
                const std::string bytes = files->Read(entry->file);
                kind.read({place, bytes, pack}, entry->asset.Data());
            } catch (const std::exception& error) {
                // The entry still counts as read, so the fault is reported once and not at each
                // request, until `ForgetBroken` clears both marks.
                entry->isBroken = true;
                Single<OpenContent>().Report(place, error.what());
            }
        }
        return entry->asset.Data();
    }

    static bool Fits(const Entry& entry, const AssetKind& kind) {
        for (const char* folder : kind.folders)
            if (entry.folder == folder) return true;
        return false;
    }

    Entry* Find(const Chains& chains, int Entry::* next, std::string_view key, const AssetKind& kind) {
        const auto head = chains.find(key);
        for (int i = head == chains.end() ? -1 : head->second; i >= 0; i = entries[std::size_t(i)].*next)
            if (Fits(entries[std::size_t(i)], kind)) return &entries[std::size_t(i)];
        return nullptr;
    }

    // The map keys and the folders are views into the names held here, so this member stands first
    // and is destroyed last.
    Shared<ContentFiles> files;
    std::vector<Entry> entries;
    Chains byPath, byName;
};

Pack::Pack(Shared<ContentFiles> files, const std::vector<std::string>& names)
    : index(New<Index>(std::move(files), names)) {}

void Pack::Unload(bool alsoObjects) {
    for (Index::Entry& entry : index->entries) {
        if (!alsoObjects || entry.asset.GetType() != &TypeFor<Ref<Object>>::Get()) continue;
        if (const Ref<Object> original = entry.asset.As<Ref<Object>>()) Destroy(original);
    }
    index = New<Index>(index->files, std::vector<std::string>());
    // If the list held the last reference, erasing it ends this pack, so no member may be touched
    // afterwards.
    std::vector<Shared<Pack>>& open = Single<OpenContent>().packs;
    for (std::size_t i = 0; i < open.size(); ++i)
        if (open[i].Get() == this) return void(open.erase(open.begin() + std::ptrdiff_t(i)));
}

const void* Pack::Find(const AssetKind& kind, std::string_view name) const {
    Index::Entry* entry = index->Find(index->byPath, &Index::Entry::nextOfPath, name, kind);
    if (!entry) {
        // Without a '/' `rfind` gives npos, and adding 1 wraps to 0: the whole name.
        const std::string_view last = name.substr(name.rfind('/') + 1);
        entry = index->Find(index->byName, &Index::Entry::nextOfName, last, kind);
    }
    return index->Read(entry, kind, this);
}

const void* Pack::FindExactly(const AssetKind& kind, std::string_view path) const {
    return index->Read(index->Find(index->byPath, &Index::Entry::nextOfPath, path, kind), kind, this);
}

// Reads no file. The last file comes first, as the constructor filled the entries backwards.
std::vector<std::string_view> Pack::GetPaths(const AssetKind& kind) const {
    std::vector<std::string_view> paths;
    for (const Index::Entry& entry : index->entries)
        if (Index::Fits(entry, kind))
            paths.push_back(PathOf(index->files->GetNames()[std::size_t(entry.file)]));
    return paths;
}

void Pack::ForgetBroken() {
    for (Index::Entry& entry : index->entries)
        if (entry.isBroken) entry.isRead = entry.isBroken = false;
}

// The reading is passed as a function so that its errors, too, end in the log and a `PackOpen`
// without a pack.
static Shared<PackOpen> OpenPack(const std::function<Shared<ContentFiles>()>& read) {
    try {
        return New<PackOpen>(Single<OpenContent>().Open(read()));
    } catch (const std::exception& error) {
        Log::Error(error.what());
        return New<PackOpen>(nullptr);
    }
}

Shared<PackOpen> Pack::Open(const std::string& file) {
    return OpenPack([&] { return ContentFiles::OfZip(file); });
}

Shared<PackOpen> Pack::OpenBytes(std::string bytes, const std::string& name) {
    return OpenPack([&] { return ContentFiles::OfZipBytes(std::move(bytes), name); });
}

PackLoad::PackLoad() : start(Time::Frame()) {}

bool PackLoad::IsDone() const {
    return Time::Frame() != start;
}

}  // namespace rovane
