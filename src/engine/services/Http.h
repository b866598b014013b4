#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "core/Dict.h"
#include "core/Shared.h"

namespace rovane {

/// What a web server says; tests and scripted runs can say it in its place.
struct HttpAnswer {
    int status = 200;  // 0: no answer arrives
    std::string bytes;
    Dict<std::string> headers;
    float delay = 0;  // seconds until it arrives
};

/// http and https only, with nothing in it that would end an address.
bool IsWebAddress(std::string_view text);

/// One request to a web server, made by `New<HttpRequest>()`. Under way it needs no holder. Its end is
/// seen in a later frame, never in the one that sent it; `co_await` it, or set `onDone`.
class HttpRequest : public SelfShared {
public:
    HttpRequest() = default;
    HttpRequest(const HttpRequest&) = delete;
    HttpRequest& operator=(const HttpRequest&) = delete;
    virtual ~HttpRequest() = default;

    std::string method = "GET";  // also HEAD and POST
    std::string address;         // http and https only
    Dict<std::string> headers;
    Dict<std::string> form;             // what a POST sends, URL-encoded here
    float timeout = 30;                 // seconds without any progress
    std::int64_t sizeLimit = 64 << 20;  // a longer body is an error

    /// Also called after a failure. Gets the request, so that it need not hold itself.
    std::function<void(const Shared<HttpRequest>&)> onDone;

    /// May be called again, also after a failure: the same request goes out once more.
    void Send();
    /// Ends it without a call of `onDone`.
    void Cancel();

    bool IsDone() const { return state == State::Done; }
    /// No whole answer arrived. A status from 400 on is an answer, though `error` names it too.
    bool HasError() const { return hasError; }
    std::string error;
    int status = 0;  // 0: no answer
    std::string bytes;
    const std::string& text = bytes;
    float progress = 0;                                  // 0 to 1; 0 while the size is unknown
    std::int64_t received = 0;                           // bytes of the body so far
    std::string GetHeader(std::string_view name) const;  // of the answer, in any letter case

protected:
    /// For requests that may know the answer already: true when `bytes` holds it, and nothing is sent.
    virtual bool AnswerFromStore() { return false; }
    /// Looks at a whole answer before anybody else does. Calls `Fail` when it is not what was asked for.
    virtual void OnAnswer() {}
    void Fail(std::string reason);

private:
    friend class HttpClient;
    enum class State : unsigned char { New, UnderWay, Done };
    State state = State::New;
    bool hasError = false;
    Dict<std::string> answerHeaders;
};

}  // namespace rovane
