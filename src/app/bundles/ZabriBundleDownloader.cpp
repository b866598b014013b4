/*
 * Fetches a pack in up to three requests: a HEAD for its size, the text beside it for a checksum,
 * and the pack itself. The first two are skipped when there is no hash or the pack is stored
 * already. Create only sets the fields, StartDownload runs the routine, and each way out of it
 * passes through End, after which GetError and GetPack hold the outcome.
 */
#include "app/bundles/ZabriBundleDownloader.h"

#include "core/Format.h"
#include "core/Log.h"
#include "core/TextTools.h"
#include "engine/resources/PackRequest.h"
#include "engine/scene/Scenes.h"

namespace rovane {

constexpr std::int64_t ChecksumFrom = 1 << 20;  // bytes; smaller packs are trusted by their hash alone

Ref<ZabriBundleDownloader> ZabriBundleDownloader::Create(const std::string& url, const std::string& hash) {
    const Ref<Object> object = NewObject("ZabriBundleDownloader");
    Scenes::Keep(object);
    const Ref<ZabriBundleDownloader> made = object->Add<ZabriBundleDownloader>();
    made->Url = url;
    made->hash = hash;
    return made;
}

void ZabriBundleDownloader::StartDownload() {
    isStarted = true;
    Run(DownloadRoutine());
}

template <class Request>
static Shared<Request> Send(const Shared<Request>& request) {
    // Lets a cache on the way answer with something up to 3600 seconds old, which is one hour.
    request->headers.Set("Cache-Control", "max-age=3600");
    request->Send();
    return request;
}

static Shared<HttpRequest> Ask(const char* method, const std::string& address) {
    const Shared<HttpRequest> request = New<HttpRequest>();
    request->method = method;
    request->address = address;
    return Send(request);
}

/// From the text beside a pack, which has a line "CRC: 123"; 0 when there is none.
static std::uint32_t ReadChecksum(std::string_view text) {
    constexpr std::string_view mark = "CRC: ";
    // The mark counts only at the start of a line. In "A: 1\nCRC: 123" the search finds the line
    // break at 4, so 4 + 1 + 5 characters go and "123" is left. At the very start there is no line
    // break to skip, and only 5 go.
    const std::size_t at = text.starts_with(mark) ? 0 : text.find("\n" + std::string(mark));
    if (at == text.npos) return 0;
    text.remove_prefix(at + (text[at] == '\n') + mark.size());
    const std::int64_t checksum = ParseCount(text.substr(0, text.find('\n'))).value_or(0);
    // A number that does not fit 32 bits counts as no checksum.
    return checksum > UINT32_MAX ? 0 : std::uint32_t(checksum);
}

Routine ZabriBundleDownloader::DownloadRoutine() {
    std::uint32_t checksum = 0;
    if (!hash.empty() && !PackRequest::IsStored(Url, hash)) {
        const Shared<HttpRequest> size = Ask("HEAD", Url);
        co_await size;
        if (!size->error.empty()) co_return End(size->error);
        TotalBytes = ParseCount(size->GetHeader("Content-Length")).value_or(0);
        if (TotalBytes > ChecksumFrom) {
            const Shared<HttpRequest> note = Ask("GET", Url + ".manifest");
            co_await note;
            // A missing text is no failure: the checksum stays 0 and the pack is fetched all the
            // same.
            if (note->error.empty()) checksum = ReadChecksum(note->text);
        }
        if (checksum != 0) Log::Info(Format("Download bundle {0} crc {1}", Url, checksum));
    }
    request = Send(New<PackRequest>(Url, hash, checksum));
    co_await request;
    pack = request->GetPack();
    // A request may end with neither a pack nor an error, and that must not look like success.
    End(pack || !request->error.empty() ? request->error : "Invalid Bundle");
}

void ZabriBundleDownloader::End(const std::string& error) {
    // Set before isDone, so that whoever sees the end also sees the error.
    Error = error;
    isDone = true;
}

float ZabriBundleDownloader::GetProgress() const {
    return request ? request->progress : 0;
}

std::int64_t ZabriBundleDownloader::GetDownloadedBytes() const {
    return request ? request->received : 0;
}

}  // namespace rovane
