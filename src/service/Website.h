#pragma once

#include "service/Faults.h"
#include "service/Service.h"

namespace rovane {

/// All that the game finds under the service's addresses: the endpoints below /Data.asmx, the content packs
/// below /config/ and /rovane_pub/, pictures below /pictures/. Who brings requests here, over the net or from
/// inside the game's own program, does not matter.
class Website {
public:
    /// Stands at the root, and tells who answers there.
    static constexpr std::string_view Greeting = "Rovane's web service\n";

    struct Files {
        std::string packs;     // the folder that `pack` writes
        std::string pictures;  // the folder that `map_pictures` writes
    };
    Website(Service& service, Files files) : service(service), files(std::move(files)) {}

    struct Answer {
        int status = 200;  // 0: it is lost on its way
        std::string bytes;
        std::string type;
        float delay = 0;          // seconds
        std::int64_t state = -1;  // see HttpHeader; -1: no word of the service
    };
    /// `data`: that field of the form which a POST sends. `caller`: the address of another machine that asks.
    /// For the others see HttpHeader.
    Answer Ask(std::string_view address, std::string_view data, std::string_view number = {},
               std::string_view awaited = {}, std::string_view caller = {});

    /// For tests, as `answer service TEXT` in a scripted run. Faults.h has what disturbs answers; there are,
    /// too:
    /// - profile FILE: what new players have (JSON, see NewPlayer.h)
    /// - news FILE: what the board shows to those who have not signed in since, a list of BulletinMessage
    /// - tutorial on|off: whether they begin with it
    /// - clock SECONDS: the service's clock is that much ahead of the machine's
    /// - sign out: nobody's token is valid any more
    ///
    /// Says what is wrong with it, or "".
    std::string Change(std::string_view text);

private:
    Answer AskEndpoint(std::string_view name, std::string_view data, std::string_view number,
                       std::string_view awaited);
    Answer FindFile(std::string_view path) const;

    Service& service;
    Files files;
    Faults faults;
};

}  // namespace rovane
