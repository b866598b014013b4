/*
 * Writes the packs of a content plan as zip archives with checksums and manifests, and finds files
 * that are newer than their packs. `WritePacks` builds each archive in memory with a `ZipWriter`,
 * while `Needs` collects the paths named in its JSON files. Once all packs are through, it writes
 * a manifest for each server but "packaged", with the hash and the needs of its packs.
 * `FindUnpacked` goes by the same plan and the same places on disk, but compares only times.
 */
#include "engine/resources/Packer.h"

#include <zip.h>
#include <zlib.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>

#include "core/FileTools.h"
#include "core/Json.h"
#include "core/bytes/Digests.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/PackPlan.h"

namespace rovane {

namespace {

// Call `Add` for each file, then `Finish` once; the destructor throws away an archive that was not
// finished.
class ZipWriter {
public:
    ZipWriter() {
        zip_error_init(&error);
        buffer = zip_source_buffer_create(nullptr, 0, 0, &error);
        if (!buffer) Fail();
        zip_source_keep(buffer);  // closing the archive lets go of it, and the bytes are read after that
        archive = zip_open_from_source(buffer, ZIP_TRUNCATE, &error);
        if (!archive) Fail();
    }
    ~ZipWriter() {
        if (archive) zip_discard(archive);
        if (buffer) zip_source_free(buffer);
        zip_error_fini(&error);
    }

    // libzip does not copy the bytes here and reads them only in `zip_close`, so the file must
    // live until `Finish` is through.
    void Add(const PackedFile& file) {
        zip_source_t* source = zip_source_buffer(archive, file.bytes.data(), file.bytes.size(), 0);
        const zip_int64_t entry =
            source ? zip_file_add(archive, file.name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        // After a successful add the archive owns the source; after a failed one it is still ours
        // to free.
        if (entry < 0 && source) zip_source_free(source);
        if (entry < 0 || zip_file_set_dostime(archive, zip_uint64_t(entry), 0, firstDay, 0) != 0)
            throw std::runtime_error(file.name + ": " + zip_strerror(archive));
    }

    std::string Finish() {
        if (zip_close(archive) != 0) throw std::runtime_error(zip_strerror(archive));
        // `zip_close` has freed the archive, so the destructor must not discard it again.
        archive = nullptr;
        zip_stat_t status;
        if (zip_source_stat(buffer, &status) != 0 || zip_source_open(buffer) != 0) Fail();
        std::string bytes(status.size, '\0');
        const zip_int64_t read = zip_source_read(buffer, bytes.data(), bytes.size());
        zip_source_close(buffer);
        if (read != zip_int64_t(bytes.size())) Fail();
        return bytes;
    }

private:
    [[noreturn]] void Fail() { throw std::runtime_error(zip_error_strerror(&error)); }

    // A DOS date has the day in the low five bits, the month above it, then the years since 1980.
    // A date that changes would change the MD5 of a pack whose files are the same.
    static constexpr zip_uint16_t firstDay = 1 << 5 | 1;  // 1 January 1980: the time of packing must not show
    zip_error_t error;
    zip_source_t* buffer = nullptr;
    zip_t* archive = nullptr;
};

/// Finds out which packs build on which others, by the resource paths that their files name.
class Needs {
public:
    // Packs may share a path, so each path has a set of owners, given by their positions in
    // `plan.packs`.
    explicit Needs(const PackPlan& plan) : plan(plan), direct(plan.packs.size()) {
        for (std::size_t i = 0; i < plan.packs.size(); ++i)
            for (const std::string& file : plan.packs[i].files) owners[std::string(PathOf(file))].insert(i);
    }

    void Read(std::size_t pack, std::string_view json) {
        const Json::Document document(json);
        Read(pack, document.Root());
    }

    /// All that a pack builds on, directly or not.
    std::set<std::size_t> Of(std::size_t pack) const {
        // With 0 needing 1, and 1 needing 0 and 2, `Of(0)` gives {1, 2}: `found` stops circles,
        // and the pack itself is left out.
        std::set<std::size_t> found;
        std::vector<std::size_t> open{pack};
        while (!open.empty()) {
            const std::size_t next = open.back();
            open.pop_back();
            for (std::size_t need : direct[next])
                if (need != pack && found.insert(need).second) open.push_back(need);
        }
        return found;
    }

private:
    void Read(std::size_t pack, Json::Node root) {
        std::vector<Json::Node> open{root};
        while (!open.empty()) {
            const Json::Node node = open.back();
            open.pop_back();
            for (int i = 0; i < node.Count(); ++i) open.push_back(node.IsArray() ? node[i] : node.ValueAt(i));
            // Only whole text values count, not keys or a path within a longer text.
            if (!node.IsText()) continue;
            const auto found = owners.find(std::string(node.Text()));
            if (found == owners.end()) continue;
            // Owners on other servers are passed over, as a manifest lists only the packs of its
            // own server.
            for (std::size_t owner : found->second)
                if (owner != pack && plan.packs[owner].server == plan.packs[pack].server)
                    direct[pack].insert(owner);
        }
    }

    const PackPlan& plan;
    std::map<std::string, std::set<std::size_t>> owners;
    std::vector<std::set<std::size_t>> direct;
};

void WriteFile(const std::string& file, const std::string& bytes) {
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    if (!ReplaceFile(file, bytes, Readers::All)) throw std::runtime_error(file + ": cannot be written");
}

// The writing and the comparing of times must agree on this place. "bundle_zombie" of "rovane_pub"
// lies in "rovane_pub/Android/bundle_zombie" under `out`; a pack's name may also have a "/" and so
// add a folder.
std::string PlaceOf(const PackPlan::Pack& pack, const std::string& out) {
    return out + "/" + pack.server + (pack.server == "packaged" ? "/" : "/Android/") + pack.name;
}

}  // namespace

std::string MakePack(const std::vector<PackedFile>& files) {
    ZipWriter writer;
    for (const PackedFile& file : files) writer.Add(file);
    return writer.Finish();
}

// Returns the number of packs in the plan. A bad name or broken JSON throws midway, and packs
// already written stay.
int WritePacks(const std::string& content, const std::string& out) {
    const Shared<ContentFiles> files = ContentFiles::OfFolder(content);
    const PackPlan plan(*files);
    Needs needs(plan);
    std::map<std::string, Dict<std::string>> hashes;  // by server

    for (std::size_t i = 0; i < plan.packs.size(); ++i) {
        const PackPlan::Pack& pack = plan.packs[i];
        // Also keeps a pack without files from being no archive at all.
        std::vector<PackedFile> packed{{"pack.json", "{\"pack\": " + Json::Quote(pack.name) + "}\n"}};
        for (const std::string& name : pack.files) {
            if (!IsSafeName(name))
                throw std::runtime_error(name + ": only letters, digits, _ - . / in names");
            packed.push_back({name, files->Read(files->Find(name))});
            try {
                if (name.ends_with(".json")) needs.Read(i, packed.back().bytes);
            } catch (const Json::Error& error) {
                throw std::runtime_error(files->GetPlace(files->Find(name)) + ": " + error.what());
            }
        }
        const std::string bytes = MakePack(packed);
        const std::string file = PlaceOf(pack, out);
        WriteFile(file, bytes);
        // No hash is kept for these, so their server gets no manifest below.
        if (pack.server == "packaged") continue;
        const auto checksum = crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), uInt(bytes.size()));
        WriteFile(file + ".manifest", "CRC: " + std::to_string(checksum) + "\n");
        hashes[pack.server].Set(pack.name, Md5Hasher::ComputeMd5Hex(bytes));
    }

    // A pass of its own, since `Of` follows the needs of other packs, which are complete only when
    // all have been read.
    for (const auto& [server, packs] : hashes) {
        std::string manifest;
        for (std::size_t i = 0; i < plan.packs.size(); ++i) {
            if (plan.packs[i].server != server) continue;
            std::string list;
            for (std::size_t need : needs.Of(i))
                list += (list.empty() ? "" : ", ") + Json::Quote(plan.packs[need].name);
            // The first pack brings the opening brace. A server in `hashes` has at least one pack,
            // so the brace added at the end has its partner.
            manifest += (manifest.empty() ? "{" : ",\n ") + Json::Quote(plan.packs[i].name) +
                        ": {\"hash\": \"" + packs.Find(plan.packs[i].name) + "\", \"needs\": [" + list + "]}";
        }
        WriteFile(out + "/" + server + "/Android/" + server,
                  MakePack({{"texts/AssetBundleManifest.json", manifest + "}\n"}}));
    }
    return int(plan.packs.size());
}

// Names the first file found whose pack is missing or older than the file, or gives an empty
// string. Equal times count as packed.
std::string FindUnpacked(const std::string& content, const std::string& out) {
    const Shared<ContentFiles> files = ContentFiles::OfFolder(content);
    for (const PackPlan::Pack& pack : PackPlan(*files).packs) {
        std::error_code missing;
        const auto packed = std::filesystem::last_write_time(PlaceOf(pack, out), missing);
        for (const std::string& name : pack.files)
            if (missing || std::filesystem::last_write_time(content + "/" + name) > packed) return name;
    }
    return "";
}

}  // namespace rovane
