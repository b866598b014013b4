#pragma once

#include <algorithm>

#include "engine/services/Platform.h"
#include "profile/messages/HTTPMessage.h"

namespace rovane {

/// A web service that says what the test wants.
class ScriptedService {
public:
    explicit ScriptedService(Platform& platform) {
        platform.Serve([this](const HttpRequest& request) {
            asked.push_back(request.address.substr(request.address.rfind('/')));
            bodies.push_back(request.form.Find("data"));
            numbers.push_back(request.headers.Find(HttpHeader::Number));
            const Reply& reply = answers[std::min(asked.size(), answers.size()) - 1];
            HttpAnswer answer;
            answer.status = reply.status;
            answer.bytes = reply.body;
            answer.delay = reply.delay;
            if (reply.state >= 0) answer.headers.Set(HttpHeader::State, std::to_string(reply.state));
            return answer;
        });
    }
    ScriptedService(const ScriptedService&) = delete;

    struct Reply {
        std::string body = "";
        int status = 200;  // 0: none arrives
        float delay = 0;
        std::int64_t state = 0;  // -1: it is somebody else who answers
    };
    /// One after the other, from now on; the last one again and again.
    void Answer(std::vector<Reply> next) {
        answers = std::move(next);
        asked.clear();
        bodies.clear();
        numbers.clear();
    }

    std::vector<Reply> answers{{}};
    std::vector<std::string> asked, bodies, numbers;
};

}  // namespace rovane
