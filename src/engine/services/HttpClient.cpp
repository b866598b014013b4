/*
 * Takes requests from Start to their end in steps driven by Update. Start queues a Transfer; Ask
 * ends it at once from a store, a fault, a missing network or the server function, or else hands
 * it to libcurl. Receive pushes libcurl on, and its callbacks gather the answer on the same
 * thread. A Transfer only notes how it ended; HandOut later copies that into the request and calls
 * onDone, so results reach the game at one point of the frame.
 */
#include "engine/services/HttpClient.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

#include "core/Format.h"
#include "core/Log.h"
#include "core/Time.h"
#include "engine/services/Device.h"

namespace rovane {

using Clock = std::chrono::steady_clock;

/// One sending of a request.
class HttpClient::Transfer {
public:
    explicit Transfer(Shared<HttpRequest> request, int number)
        : request(std::move(request)), number(number) {}
    // libcurl keeps pointers to this object and its message buffer, so it must stay at one
    // address; the client's list therefore holds it by unique_ptr.
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    // The easy handle must leave the multi handle before it is cleaned up, and the lists go last
    // because libcurl uses them without a copy. A transfer that never began has only null pointers
    // here, which the calls accept.
    ~Transfer() {
        if (multi) curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
        curl_slist_free_all(routes);
    }

    void Begin(CURLM* client, const std::vector<std::string>& reroutes);
    void End(CURLcode result);
    // Measures the time since the last progress, not since the start: with a timeout of 30 a
    // download may take minutes as long as bytes keep coming.
    bool IsStuck() const {
        return Clock::now() - lastProgress > std::chrono::duration<float>(request->timeout);
    }
    void End(std::string reason = "") {
        hasEnded = true;
        failure = std::move(reason);
    }

    const Shared<HttpRequest> request;
    const int number;
    bool isAsked = false;
    bool hasEnded = false;
    // Stays 0 unless the server function answered, so a transfer over the net is due as soon as it
    // has ended.
    float endsAt = 0;  // earliest, by `Time::Real`
    // Empty means that an answer arrived; HandOut decides by this alone.
    std::string failure;
    HttpAnswer answer;

private:
    void SetBody();
    void SetHeaders();
    static std::size_t OnBody(char* bytes, std::size_t, std::size_t count, void* transfer);
    static std::size_t OnHeader(char* bytes, std::size_t, std::size_t count, void* transfer);
    static int OnProgress(void* transfer, curl_off_t size, curl_off_t down, curl_off_t, curl_off_t up);

    CURLM* multi = nullptr;
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    curl_slist* routes = nullptr;
    char message[CURL_ERROR_SIZE] = "";
    Clock::time_point lastProgress = Clock::now();
    curl_off_t moved = 0;
};

void HttpClient::Transfer::Begin(CURLM* client, const std::vector<std::string>& reroutes) {
    easy = curl_easy_init();
    // The value passes through C varargs in its own type, hence the 1L and the casts to curl_off_t
    // below. libcurl copies texts given to it, so the temporary proxy list may vanish after the
    // call.
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_ERRORBUFFER, message);
    set(CURLOPT_URL, request->address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(request->sizeLimit));
    set(CURLOPT_WRITEFUNCTION, &OnBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_HEADERFUNCTION, &OnHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
    set(CURLOPT_XFERINFODATA, this);
    // A proxy of this machine cannot reach the service that runs beside the game.
    const char* direct = std::getenv("no_proxy");
    set(CURLOPT_NOPROXY, (std::string("localhost,127.0.0.1,::1,") + (direct ? direct : "")).c_str());
    for (const std::string& route : reroutes) routes = curl_slist_append(routes, route.c_str());
    set(CURLOPT_CONNECT_TO, routes);
    SetBody();
    SetHeaders();
    // Set only now, so the destructor removes the handle only if it got this far.
    multi = client;
    curl_multi_add_handle(multi, easy);
}

void HttpClient::Transfer::SetBody() {
    if (request->method != "POST") {
        // A form is not sent on: whom the first server names need not see the player's token.
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        if (request->method != "HEAD") return;
        curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
        // Zero lifts the limit set in Begin; otherwise asking for the size of a big file would
        // fail.
        curl_easy_setopt(easy, CURLOPT_MAXFILESIZE_LARGE, curl_off_t(0));  // the size is what is asked
        return;
    }
    std::string form;
    // Escapes one key or value, so that its own "&" and "=" cannot be taken for separators: key "a
    // b" with value "1&2" becomes "a%20b=1%262".
    const auto add = [&](const std::string& text) {
        char* escaped = curl_easy_escape(easy, text.data(), int(text.size()));
        form += escaped;
        curl_free(escaped);
    };
    for (const auto& [key, value] : request->form) {
        if (!form.empty()) form += '&';
        add(key);
        form += '=';
        add(value);
    }
    // The size has to come before the copy, since libcurl uses it to know how much to copy.
    // Setting the fields also makes the request a POST, even with an empty form.
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(form.size()));
    curl_easy_setopt(easy, CURLOPT_COPYPOSTFIELDS, form.c_str());
}

void HttpClient::Transfer::SetHeaders() {
    headers = curl_slist_append(headers, "Expect:");  // else a large form waits a second for a "go on"
    for (const auto& [name, value] : request->headers)
        headers = curl_slist_append(headers, (name + ": " + value).c_str());
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
}

void HttpClient::Transfer::End(CURLcode result) {
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    answer.status = int(status);
    if (result == CURLE_OK) return End();
    // Checked before libcurl's own text, because OnBody stops an oversized body by refusing bytes,
    // which libcurl would report as a mere write error.
    if (std::int64_t(answer.bytes.size()) > request->sizeLimit || result == CURLE_FILESIZE_EXCEEDED)
        return End(Format("more than {0} bytes", request->sizeLimit));
    End(std::string(*message ? message : curl_easy_strerror(result)));
}

std::size_t HttpClient::Transfer::OnBody(char* bytes, std::size_t, std::size_t count, void* transfer) {
    auto& self = *static_cast<Transfer*>(transfer);
    self.answer.bytes.append(bytes, count);
    // Any number other than count makes libcurl abort. The bytes are appended first so that End
    // can see the limit was passed; a body of exactly the limit is accepted.
    return std::int64_t(self.answer.bytes.size()) > self.request->sizeLimit ? 0 : count;
}

std::size_t HttpClient::Transfer::OnHeader(char* bytes, std::size_t, std::size_t count, void* transfer) {
    auto& self = *static_cast<Transfer*>(transfer);
    self.lastProgress = Clock::now();
    std::string_view line(bytes, count);
    if (line.starts_with("HTTP/")) self.answer.headers = nullptr;  // of the page that a redirect led to
    const std::size_t colon = line.find(':');
    // The status line and the blank line after the headers usually come here without a colon and
    // are passed over.
    if (colon == line.npos) return count;
    // "Content-Type: text/html\r\n" gives "text/html". For "X:\r\n" the last character kept is the
    // colon at 1 while from is 2, so the value is empty.
    const std::size_t from = line.find_first_not_of(" \t", colon + 1), to = line.find_last_not_of(" \t\r\n");
    self.answer.headers.Set(std::string(line.substr(0, colon)),
                            std::string(from <= to ? line.substr(from, to - from + 1) : ""));
    return count;
}

int HttpClient::Transfer::OnProgress(void* transfer, curl_off_t size, curl_off_t down, curl_off_t,
                                     curl_off_t up) {
    auto& self = *static_cast<Transfer*>(transfer);
    // libcurl also calls this while nothing moves, so only a changed byte count may reset the
    // clock that IsStuck reads.
    if (self.moved != down + up) self.lastProgress = Clock::now();
    self.moved = down + up;
    self.request->received = down;
    self.request->progress = size > 0 ? float(double(down) / double(size)) : 0;
    // Anything but zero would abort the transfer.
    return 0;
}

HttpClient::HttpClient() = default;

HttpClient::~HttpClient() {
    // Transfers take their handles out of multi as they go, so they must go first.
    transfers.clear();
    curl_multi_cleanup(multi);
}

void HttpClient::Serve(Server answers) {
    server = std::move(answers);
}

void HttpClient::Start(Shared<HttpRequest> request) {
    // A request sent again while under way loses its earlier sending, so at most one transfer
    // belongs to it.
    Cancel(*request);
    request->state = HttpRequest::State::UnderWay;
    request->hasError = false;
    request->error.clear();
    request->status = 0;
    request->bytes.clear();
    request->progress = 0;
    request->received = 0;
    transfers.push_back(std::make_unique<Transfer>(std::move(request), ++count));
}

void HttpClient::Cancel(const HttpRequest& request) {
    std::erase_if(transfers, [&](const auto& transfer) { return transfer->request.Get() == &request; });
}

/// What would make the request another one than it looks, or reach something else than a web server.
static std::string FindFault(const HttpRequest& request) {
    if (!IsWebAddress(request.address)) return "no http or https address";
    if (request.method != "GET" && request.method != "HEAD" && request.method != "POST")
        return "unknown method " + request.method;
    for (const auto& [name, value] : request.headers)
        if ((name + value).find_first_of("\r\n") != std::string::npos) return "line break in a header";
    return "";
}

void HttpClient::Ask(Transfer& transfer) {
    transfer.isAsked = true;
    HttpRequest& request = *transfer.request;
    // Comes before the checks for address and network, so a stored answer also works offline. The
    // status stays at the 200 that HttpAnswer starts with, which HandOut treats as success.
    if (request.AnswerFromStore()) {
        transfer.answer.bytes = std::move(request.bytes);
        return transfer.End();
    }
    if (const std::string fault = FindFault(request); !fault.empty()) return transfer.End(fault);
    if (!Device::IsOnline()) return transfer.End("no network");
    if (!server) {
        if (!multi) multi = curl_multi_init();
        return transfer.Begin(multi, routes);
    }
    transfer.answer = server(request);
    // A late answer fails at the timeout, not at its delay: with a delay of 40 and a timeout of 30
    // the request ends after 30 seconds as "timed out".
    transfer.endsAt = Time::Real() + std::min(transfer.answer.delay, request.timeout);
    if (transfer.answer.delay > request.timeout) return transfer.End("timed out");
    if (transfer.answer.status == 0) return transfer.End("no answer");
    if (std::int64_t(transfer.answer.bytes.size()) > request.sizeLimit)
        return transfer.End(Format("more than {0} bytes", request.sizeLimit));
    transfer.End();
}

void HttpClient::Receive() {
    int running = 0;
    // Does not wait; it moves what is ready and runs the callbacks above.
    curl_multi_perform(multi, &running);
    int left = 0;
    while (const CURLMsg* news = curl_multi_info_read(multi, &left)) {
        if (news->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(news->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->End(news->data.result);
    }
    for (const auto& transfer : transfers)
        if (!transfer->hasEnded && transfer->IsStuck()) transfer->End("timed out");
}

void HttpClient::Update() {
    const int last = count;  // what answers cause now is not done before the next frame
    // Goes by index and reads the size each time, since the server function may start further
    // requests and so grow the list.
    for (std::size_t i = 0; i < transfers.size(); ++i)
        if (!transfers[i]->isAsked) Ask(*transfers[i]);

    const auto isUnderWay = [](const auto& transfer) { return !transfer->hasEnded; };
    // Whatever has not ended by now was given to libcurl, so multi exists inside the loop. Without
    // held frames it runs once; with them it polls for up to 10 ms at a time until all have ended.
    while (std::any_of(transfers.begin(), transfers.end(), isUnderWay)) {
        Receive();
        if (!holdsFrames) break;
        curl_multi_poll(multi, nullptr, 0, 10, nullptr);
    }

    const auto isDue = [&](const auto& transfer) {
        return transfer->hasEnded && transfer->number <= last && transfer->endsAt <= Time::Real();
    };
    // Searches from the front after each answer, because onDone may start or cancel requests and
    // change the list. Among those due, the earliest sent goes first.
    for (;;) {
        const auto found = std::find_if(transfers.begin(), transfers.end(), isDue);
        if (found == transfers.end()) break;
        // Taken out of the list before HandOut, so that onDone can send the same request again
        // without touching this transfer.
        const std::unique_ptr<Transfer> transfer = std::move(*found);
        transfers.erase(found);
        HandOut(*transfer);
    }
}

void HttpClient::HandOut(Transfer& transfer) {
    const Shared<HttpRequest> request = transfer.request;
    if (!transfer.failure.empty()) {
        request->Fail(transfer.failure);
    } else {
        request->status = transfer.answer.status;
        request->bytes = std::move(transfer.answer.bytes);
        request->answerHeaders = transfer.answer.headers;
        request->received = std::int64_t(request->bytes.size());
        request->progress = 1;
        // Such an answer keeps its bytes and does not set hasError, but OnAnswer is skipped.
        if (request->status >= 400)
            request->error = Format("HTTP status {0}", request->status);
        else
            request->OnAnswer();
    }
    // Set before onDone, so that a request sent again from there stays UnderWay.
    request->state = HttpRequest::State::Done;
    if (!request->onDone) return;
    const auto onDone = request->onDone;  // it may be replaced by what it calls
    // One failing callback must not keep the other answers of this frame from being handed out.
    try {
        onDone(request);
    } catch (const std::exception& error) {
        // Without what follows "?": it may hold a token.
        Log::Error(Format("Request {0}: {1}", request->address.substr(0, request->address.find('?')),
                          std::string(error.what())));
    }
}

}  // namespace rovane
