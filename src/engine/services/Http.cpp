/*
 * Checks web addresses and holds the request's side of sending: starting and canceling go to the
 * shared HttpClient, which fills in the answer later.
 */
#include "engine/services/Http.h"

#include <strings.h>

#include <algorithm>

#include "core/Host.h"
#include "engine/services/HttpClient.h"

namespace rovane {

static bool StartsWith(std::string_view text, std::string_view start) {
    return text.size() >= start.size() && strncasecmp(text.data(), start.data(), start.size()) == 0;
}

bool IsWebAddress(std::string_view text) {
    // Shuts out spaces, line breaks and other control characters. As unsigned char, bytes from 128
    // on pass.
    return (StartsWith(text, "http://") || StartsWith(text, "https://")) &&
           std::all_of(text.begin(), text.end(),
                       [](unsigned char letter) { return letter > 32 && letter != 127; });
}

void HttpRequest::Send() {
    Single<HttpClient>().Start(Self(this));
}

void HttpRequest::Cancel() {
    if (state != State::UnderWay) return;
    Single<HttpClient>().Cancel(*this);
    // Sets the error and drops partial data. The transfer is already gone by now, so onDone is not
    // called.
    Fail("canceled");
    state = State::Done;
}

std::string HttpRequest::GetHeader(std::string_view name) const {
    // Equal length plus an equal start makes this a whole comparison without regard to case.
    for (const auto& [key, value] : answerHeaders)
        if (key.size() == name.size() && StartsWith(key, name)) return value;
    return "";
}

void HttpRequest::Fail(std::string reason) {
    hasError = true;
    error = std::move(reason);
    status = 0;
    bytes.clear();  // half a body must not pass for a whole one
    answerHeaders = nullptr;
}

}  // namespace rovane
