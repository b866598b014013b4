/*
 * Stands in for web servers by answering the platform's HTTP requests from a map of addresses to
 * bytes. `Offer` fills the map with packs and a manifest that gives each pack's hash and needs;
 * `Answer` notes every request and looks up its address. Tests steer it through the public fields:
 * they alter or remove packs in `files`, set `delay` and read `asked`.
 */
#pragma once

#include <map>

#include "core/Json.h"
#include "core/bytes/Digests.h"
#include "engine/resources/Packer.h"
#include "engine/services/Platform.h"

namespace rovane {

/// Servers of packs in memory, each at an address of its own.
class PackServer {
public:
    explicit PackServer(Platform& platform) {
        platform.Serve([this](const HttpRequest& request) { return Answer(request); });
    }
    // The platform's handler points to this very object; a copy would never be asked.
    PackServer(const PackServer&) = delete;

    struct Bundle {
        std::string name;
        std::vector<PackedFile> content;
        std::vector<std::string> needs = {};
    };
    /// All that this server has, with its manifest.
    void Offer(const std::string& address, const std::string& manifest, const std::vector<Bundle>& bundles) {
        // A second call with the same address and manifest name replaces the manifest, which then
        // lists only the new bundles. Packs from before stay in `files` under their addresses.
        std::string list;
        for (const Bundle& bundle : bundles) {
            std::vector<PackedFile> content = bundle.content;
            content.push_back({"pack.json", "{}"});
            const std::string bytes = MakePack(content);
            files[address + "Android/" + bundle.name] = bytes;
            std::string needs;
            for (const std::string& need : bundle.needs)
                needs += (needs.empty() ? "" : ",") + Json::Quote(need);
            // The hash is taken from the finished pack, so bytes changed in `files` later no
            // longer fit the manifest. An entry looks like "yard":{"hash":"...","needs":["tree"]}.
            list += (list.empty() ? "" : ",") + Json::Quote(bundle.name) +
                    ":{\"hash\":" + Json::Quote(Md5Hasher::ComputeMd5Hex(bytes)) + ",\"needs\":[" + needs +
                    "]}";
        }
        files[address + "Android/" + manifest] =
            MakePack({{"texts/AssetBundleManifest.json", "{" + list + "}"}});
    }

    std::map<std::string, std::string> files;  // by address
    std::vector<std::string> asked;            // "GET http://..."
    float delay = 0;                           // seconds for each answer
    int underWay = 0;                          // answers that are being waited for

private:
    HttpAnswer Answer(const HttpRequest& request) {
        asked.push_back(request.method + " " + request.address);
        HttpAnswer answer;
        answer.delay = delay;
        const auto found = files.find(request.address);
        // The comma sets the status and then returns the same answer, so a 404 comes after the
        // delay too.
        if (found == files.end()) return answer.status = 404, answer;
        answer.headers.Set("Content-Length", std::to_string(found->second.size()));
        // A HEAD request learns the size from the header and gets no content.
        if (request.method != "HEAD") answer.bytes = found->second;
        return answer;
    }
};

}  // namespace rovane
