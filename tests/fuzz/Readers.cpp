/*
 * Makes the readers that the fuzzer feeds, each a set of well-formed seeds and a function that
 * takes one text through the code under test. Seeds come from the content folder, from a running
 * service or from encoders, so that variations start close to real input. Most readers catch
 * std::exception, since refusing a text that way is allowed; what escapes ends the process and
 * counts as a break. Several need the game's host and tables and call BeginGame first.
 */
#include <SDL_image.h>

#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/bytes/Base64.h"
#include "core/bytes/StringCompressor.h"
#include "data/GameConfig.h"
#include "engine/Engine.h"
#include "engine/render/Texture.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/Packer.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "fuzz/Reader.h"
#include "net/Send.h"
#include "profile/Session.h"
#include "service/AnyRequest.h"
#include "service/Endpoint.h"
#include "service/Service.h"

namespace rovane {

namespace {

struct Silence final : Log::Listener {
    void OnLog(Log::Level, std::string_view) override {}
};
Silence silence;

/// The game's side, for the rest of the program.
void BeginGame() {
    // Statics, so the host and its scope last until the program ends, also for the functions that
    // the readers return.
    static Host host(&silence);
    static HostScope scope(host);
    Single<GameConfig>().LoadAll(GameConfig::ReadTables("content/tables"));
}

/// "/Login {...}": whom it is for, and the text.
std::pair<std::string_view, std::string_view> Split(std::string_view text) {
    // "/Login {}" gives "/Login" and "{}". Without a blank the gap is the size of the text, and
    // the second part is empty instead of out of range. Both are views and last as long as the
    // text does.
    const std::size_t gap = std::min(text.find(' '), text.size());
    return {text.substr(0, gap), text.substr(std::min(gap + 1, text.size()))};
}

// The list of requests expands into one comparison for each that has an answer, and the match
// decides the type to read. An unknown endpoint gives null, which callers must check.
Shared<HTTPResponseBase> ReadReplyOf(std::string_view endpoint, std::string_view text) {
#define REQUEST(Name, Carried, Answer, sections) \
    if (endpoint == Requests::Name.name) return ReadReply<Answer>(text);
#define FIRST_REQUEST REQUEST
#define UNREAD_REQUEST(Name, Carried)
#include "profile/messages/Requests.inc"
    return nullptr;
}

/// A service with one player, and requests of his: "/Endpoint {...}".
struct Player {
    Player() {
        Service::Settings settings;
        // A fixed seed, so that the service's own chance does not vary the seeds from run to run.
        settings.seed = 1;
        settings.profile = LateProfile();
        service.emplace(settings, &silence);
        reply = service->Answer("/Login", R"({"LoginType": 1, "DeviceID": "tent"})").text;
        const auto login = Json::Read<HTTPLoginResponse>(reply);
        // Puts the id and the token of the login into his record, from which AnyRequest then makes
        // requests in his name.
        login.uInfo->GID = login.GID;
        login.uInfo->AccessToken = login.AccessToken;
        const AnyRequest any(*login.uInfo);
        for (const Endpoint& endpoint : AllEndpoints())
            for (int i = 0; i < 3; ++i) requests.push_back(std::string(endpoint.name) + " " + any.Make());
    }
    std::string Ask(std::string_view request) {
        const auto [endpoint, text] = Split(request);
        return service->Answer(endpoint, text).text;
    }
    std::optional<Service> service;
    std::string reply;
    std::vector<std::string> requests;
};

}  // namespace

Reader MakeRequestReader() {
    BeginGame();
    // The function shares ownership of the player and asks the same service for each text, so what
    // one request changes is there for the next. Nothing is caught here: an exception out of
    // Answer is a break.
    const auto player = New<Player>();
    return {player->requests, [player](std::string_view request) { player->Ask(request); }};
}

/// "/Endpoint {...}" again, since each reads a record of its own.
Reader MakeReplyReader() {
    BeginGame();
    Player player;
    std::vector<std::string> replies;
    for (const std::string& request : player.requests) {
        const std::string reply = player.Ask(request);
        // Keeps the replies that carry ErrorCode 1; the others would add little to read.
        if (reply.find(R"("ErrorCode":1)") == reply.npos) continue;
        replies.push_back(std::string(Split(request).first) + " " + reply);
        // Repeated after each kept reply, so that half of the seeds or more hold the full login
        // record.
        replies.push_back("/Login " + player.reply);  // all that there is of him
    }
    return {replies, [](std::string_view text) {
                const auto [endpoint, reply] = Split(text);
                try {
                    const Shared<HTTPResponseBase> record = ReadReplyOf(endpoint, reply);
                    UserInfo& user = User();
                    if (record) user.MergeFromServer(record->uInfo, false);
                    // Merging may accept values that do harm only when used, so these calls walk
                    // through the merged user. The user is the global one and carries over from
                    // text to text.
                    user.GetDefaultFormation();
                    user.GetFormationRarityScore();
                    user.GetDailyActivity();
                    user.CountNewDailyMissions();
                    user.HasCraftableWeapon();
                    user.HasUpgradableVehicle();
                } catch (const std::exception&) {
                }
            }};
}

Reader MakeCompactTextReader() {
    const auto pack = [](const std::string& text) {
        // The seeds are the bytes beneath the Base64. The reader encodes them again, so a change
        // lands in the compressed data and is not turned away as bad Base64.
        return *Base64::Decode(StringCompressor::Compress(text));
    };
    // The blanks stand for a text that is far longer unpacked than packed.
    return {{pack(*ReadFile("content/tables/Shop.json")), pack("{}"), pack(std::string(100'000, ' '))},
            [](std::string_view bytes) {
                try {
                    Json::Document(StringCompressor::Decompress(Base64::Encode(bytes)));
                } catch (const std::exception&) {
                }
            }};
}

Reader MakePackReader() {
    const std::string table = *ReadFile("content/tables/Shop.json");
    return {{MakePack({{"texts/a.json", table}, {"scenes/b.json", "{}"}})}, [](std::string_view bytes) {
                try {
                    const auto files = ContentFiles::OfZipBytes(std::string(bytes), "pack");
                    // Opening the pack is not enough: the contents of its files are read one by
                    // one.
                    for (int i = 0; i < int(files->GetNames().size()); ++i) files->Read(i);
                } catch (const std::exception&) {
                }
            }};
}

/// A PNG and a JPEG, as banners and notices come from any server.
Reader MakePictureReader() {
    SDL_Surface* const picture = SDL_CreateRGBSurfaceWithFormat(0, 40, 24, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(picture, nullptr, 0x804020FF);
    const auto write = [picture](const auto& save) {
        // 65536 bytes are ample for 40 by 24 pixels, which take 3840 even uncompressed.
        std::string bytes(1 << 16, '\0');
        SDL_RWops* const file = SDL_RWFromMem(bytes.data(), int(bytes.size()));
        save(picture, file);
        // The position after saving is the length of the picture. It has to be asked for before
        // the file is closed, and the 0 given to both save functions leaves the closing to this
        // one.
        bytes.resize(std::size_t(SDL_RWtell(file)));
        SDL_RWclose(file);
        return bytes;
    };
    const std::string png = write([](SDL_Surface* from, SDL_RWops* to) { IMG_SavePNG_RW(from, to, 0); });
    const std::string jpeg = write([](SDL_Surface* from, SDL_RWops* to) { IMG_SaveJPG_RW(from, to, 0, 80); });
    SDL_FreeSurface(picture);
    // Seeds that cannot be decoded would let the variations test little but the refusal.
    if (!Texture::Decode(png) || !Texture::Decode(jpeg)) throw std::logic_error("the seeds are no pictures");
    return {{png, jpeg}, [](std::string_view bytes) { Texture::Decode(bytes); }};
}

Reader MakeSceneReader() {
    BeginGame();
    static Engine engine;
    // Lets the scenes find the content that they refer to.
    Resources::OpenSources("content");
    std::vector<std::string> seeds;
    for (const char* file : {"scenes/Start", "scenes/Gallery", "templates/GUI/Popup/OKPopup",
                             "templates/GUI/Screens/ExampleScreen"})
        seeds.push_back(*ReadFile(std::string("content/") + file + ".json"));
    return {seeds, [](std::string_view text) {
                try {
                    for (const Ref<Object>& root : ReadObjects({"scene", text})) Destroy(root);
                } catch (const std::exception&) {
                }
                // Stands after the try, so it runs for a refused text as well and finishes the
                // removal of destroyed objects before the next one. No time passes in it, and its
                // exceptions are not caught.
                engine.Frame(0);
            }};
}

/// "NAME {...}"
Reader MakeTableReader() {
    BeginGame();
    const Dict<std::string> tables = GameConfig::ReadTables("content/tables");
    std::vector<std::string> seeds;
    for (const auto& [name, text] : tables) seeds.push_back(name + " " + text);
    return {seeds, [tables](std::string_view text) {
                const auto [wanted, table] = Split(text);
                Dict<std::string> changed = Dict<std::string>::Empty();
                // One table is replaced and the others stay whole, because LoadAll takes them
                // together. If the name itself was changed and matches none, all of them load as
                // they are.
                for (const auto& [name, content] : tables)
                    changed.Set(name, name == wanted ? std::string(table) : content);
                try {
                    // A new GameConfig for each text, so the one that BeginGame has loaded stays
                    // untouched.
                    GameConfig().LoadAll(changed);
                } catch (const std::exception&) {
                }
            }};
}

}  // namespace rovane
