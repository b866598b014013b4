#pragma once

#include "service/Faults.h"
#include "service/Service.h"

namespace rovane {

/// All that the game finds under the service's addresses: the endpoints below /Data.asmx, the content packs
/// below /config/ and /rovane_pub/, pictures below /pictures/. Who brings requests here, over the net or from
/// inside the game's own program, does not matter.
class Website {
public:
    struct Files {
        std::string packs;     // the folder that `pack` writes
        std::string pictures;  // the folder that `map_pictures` writes
    };
    Website(Service& service, Files files) : service(service), files(std::move(files)) {}

    struct Answer {
        int status = 200;  // 0: it is lost on its way
        std::string bytes;
        std::string type;
        float delay = 0;  // seconds
        Service::Reply reply = {};
    };
    /// `data`: that field of the form which a POST sends.
    Answer Ask(std::string_view address, std::string_view data);
    /// The answer has arrived, or is sure to. An error of the web server counts as none: the game asks again.
    void Confirm(const Answer& answer) {
        if (answer.status == 200) service.Confirm(answer.reply);
    }

    /// For tests, as `answer service TEXT` in a scripted run: Faults.h has those that disturb answers, and
    ///   profile FILE     what new players have (JSON, see NewPlayer.h)
    ///   news FILE        the board shows it to players who have not signed in since: a list of
    ///   BulletinMessage tutorial on|off  whether they begin with it clock SECONDS    the service's clock is
    ///   that much ahead of the machine's sign out         nobody's token is valid any more
    /// Says what is wrong with it, or "".
    std::string Change(std::string_view text);

private:
    Answer AskEndpoint(std::string_view name, std::string_view data);
    Answer FindFile(std::string_view path) const;

    Service& service;
    Files files;
    Faults faults;
};

}  // namespace rovane
