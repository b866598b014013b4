/*
 * Builds a pack in which one table has lost its second half, and a manifest that gives this pack's
 * MD5 in place of the sound one's. The constructor prepares both, and Spoil puts them into the
 * answers for their two addresses.
 */
#include "app/BrokenTable.h"

#include <stdexcept>

#include "core/CodeName.h"
#include "core/FileTools.h"
#include "core/bytes/Digests.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/Packer.h"

namespace rovane {

constexpr const char *TablePack = "bundle_configs"_text, *Manifest = "config";

static std::vector<PackedFile> Unpack(const std::string& file) {
    const Shared<ContentFiles> files = ContentFiles::OfZip(file);
    std::vector<PackedFile> content;
    for (const std::string& name : files->GetNames())
        content.push_back({name, files->Read(files->Find(name))});
    return content;
}

BrokenTable::BrokenTable(const std::string& folder, const std::string& table) {
    std::vector<PackedFile> tables = Unpack(folder + TablePack), lists = Unpack(folder + Manifest);
    bool isFound = false;
    for (PackedFile& file : tables) {
        if (file.name != "tables/" + table + ".json") continue;
        file.bytes.resize(file.bytes.size() / 2);
        isFound = true;
    }
    // Otherwise a mistyped name would leave every table whole, and a test would wait for a failure
    // that never comes.
    if (!isFound) throw std::runtime_error("there is no table " + table);
    pack = MakePack(tables);

    const std::string sound = Md5Hasher::ComputeMd5Hex(ReadFile(folder + TablePack).value());
    // Both hashes have 32 hex digits, so the list keeps its length. Lists without the old hash
    // stay as they are.
    for (PackedFile& list : lists)
        if (const std::size_t at = list.bytes.find(sound); at != list.bytes.npos)
            list.bytes.replace(at, sound.size(), Md5Hasher::ComputeMd5Hex(pack));
    manifest = MakePack(lists);
}

void BrokenTable::Spoil(std::string_view address, std::string& bytes) const {
    const std::string folder = "/config/Android/";
    if (address.ends_with(folder + TablePack)) bytes = pack;
    if (address.ends_with(folder + Manifest)) bytes = manifest;
}

}  // namespace rovane
