/*
 * Gets a pack from disk or from the server, checks it and opens it. `AnswerFromStore` fills
 * `bytes` from an earlier download if their MD5 still fits; `OnAnswer` tests the bytes against
 * hash and checksum, stores them if they are new, then hands them to `OpenContent`.
 */
#include "engine/resources/PackRequest.h"

#include <zlib.h>

#include <filesystem>

#include "core/Host.h"
#include "core/bytes/Digests.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/OpenContent.h"
#include "engine/services/Files.h"

namespace rovane {

namespace {

// Guards the store: `Find` compares the endings of names, and an empty hash would fit every file.
bool IsHash(std::string_view text) {
    return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

/// Earlier downloads, as files named after the address that they came from and their hash. So a mirror's
/// pack serves for its twin, and a new version drives out the old one.
class PackStore {
public:
    PackStore() : folder(Files::GetDataFolder() + "/packs/") {}

    /// The whole path, or nothing.
    std::string Find(const std::string& hash) const {
        for (const std::string& name : List())
            if (name.ends_with(hash)) return folder + name;
        return "";
    }

    // The name begins with the MD5 of the address, by which older versions from there are found
    // and deleted before the new one is written.
    bool Add(const std::string& address, const std::string& hash, std::string_view bytes) const {
        const std::string source = Md5Hasher::ComputeMd5Hex(address);
        for (const std::string& name : List())
            if (name.starts_with(source)) Files::Delete(folder + name);
        return Files::Write(folder + source + "-" + hash, bytes);
    }

private:
    std::vector<std::string> List() const {
        std::vector<std::string> names;
        std::error_code error;
        // A folder that does not exist yet sets the error and gives an empty list, not an
        // exception.
        for (std::filesystem::directory_iterator each(folder, error), end; !error && each != end;
             each.increment(error))
            names.push_back(each->path().filename().string());
        return names;
    }

    std::string folder;
};

}  // namespace

PackRequest::PackRequest(const std::string& from, const std::string& hash, std::uint32_t checksum)
    : hash(hash), checksum(checksum) {
    address = from;
}

bool PackRequest::IsStored(const std::string&, const std::string& hash) {
    return IsHash(hash) && !PackStore().Find(hash).empty();
}

bool PackRequest::AnswerFromStore() {
    const std::string file = IsHash(hash) ? PackStore().Find(hash) : "";
    if (file.empty()) return false;
    bytes = Files::ReadText(file).value_or("");
    if (Md5Hasher::ComputeMd5Hex(bytes) == hash) return true;
    // Left in place, it would still make `IsStored` true, as that looks at names alone.
    Files::Delete(file);  // damaged since
    return false;
}

void PackRequest::OnAnswer() {
    pack = nullptr;
    if (!hash.empty() && Md5Hasher::ComputeMd5Hex(bytes) != hash) return Fail("the pack has another hash");
    const auto found = crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    if (checksum != 0 && found != checksum) return Fail("the pack has another checksum");
    // Must come before the opening, which moves the bytes away. `IsStored` spares writing again
    // what the store already has.
    if (IsHash(hash) && !IsStored(address, hash)) PackStore().Add(address, hash, bytes);
    try {
        pack = Single<OpenContent>().Open(
            ContentFiles::OfZipBytes(std::move(bytes), address.substr(address.rfind('/') + 1)));
    } catch (const std::exception& error) {
        Fail(error.what());
    }
    bytes.clear();
}

}  // namespace rovane
