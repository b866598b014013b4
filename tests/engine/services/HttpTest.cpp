/*
 * Checks the HTTP client against a real server that each test starts on its own thread. Make
 * builds a request to it, Send hands it over, and Frame moves the time on by a thirtieth of a
 * second and lets the client deliver answers and call onDone. Because frames are held until
 * answers are there, one Frame after Send is enough and no test has to sleep. The handlers cover
 * an echo and several ways in which an answer can go wrong.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "core/TestHost.h"
#include "core/Time.h"
#include "engine/services/HttpClient.h"
#include "engine/services/Platform.h"

namespace rovane {

/// A real server on the loopback address, and frames that wait for its answers.
class Http : public testing::Test {
protected:
    void SetUp() override {
        Single<HttpClient>().HoldFrames(true);
        server.Post("/echo", [this](const httplib::Request& request, httplib::Response& response) {
            ++asked;
            response.set_header("Kind", "echo");
            response.set_content(request.body, "text/plain");
        });
        server.Get("/long", [](const httplib::Request&, httplib::Response& response) {
            response.set_content(std::string(5000, 'x'), "text/plain");
        });
        server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
            // Chunks announce no total length, so the client can notice the size only by counting
            // what arrives.
            response.set_chunked_content_provider("text/plain", [](std::size_t, httplib::DataSink& sink) {
                const std::string more(1000, 'x');
                return sink.write(more.data(), more.size());
            });
        });
        server.Get("/broken", [](const httplib::Request&, httplib::Response& response) {
            // Promises 3000 bytes, sends 4 and then gives up, which leaves the client 2996 short.
            response.set_content_provider(3000, "text/plain",
                                          [](std::size_t sent, std::size_t, httplib::DataSink& sink) {
                                              if (sent) return false;
                                              return sink.write("half", 4);
                                          });
        });
        server.Get("/silent", [this](const httplib::Request&, httplib::Response&) {
            while (!isOver) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        });
        server.Get("/away", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("file:///etc/hostname");
        });
        // The system picks a free port, so test runs side by side do not collide; Make needs the
        // number for its addresses.
        port = server.bind_to_any_port("127.0.0.1");
        server.set_keep_alive_max_count(1);  // or its end waits for idle connections
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    void TearDown() override {
        // Must come before the join: the handler of "/silent" loops until this is set, and the
        // server cannot finish while it does.
        isOver = true;
        server.stop();
        thread.join();
    }

    Shared<HttpRequest> Make(const std::string& path) {
        const Shared<HttpRequest> request = New<HttpRequest>();
        request->address = "http://127.0.0.1:" + std::to_string(port) + path;
        return request;
    }
    void Frame() {
        Time::BeginFrame(1.0f / 30);
        Single<HttpClient>().Update();
    }

    TestHost host;
    // Raised on a thread of the server and read by the test, hence atomic.
    std::atomic<int> asked = 0;

private:
    httplib::Server server;
    std::thread thread;
    std::atomic<bool> isOver = false;
    int port = 0;
};

TEST_F(Http, a_form_is_escaped_and_answered_in_the_next_frame_without_any_holder) {
    Shared<HttpRequest> request = Make("/echo");
    request->method = "POST";
    request->form.Set("data", "a+b/c=%2F &");
    std::string text, kind;
    request->onDone = [&](const Shared<HttpRequest>& done) {
        text = done->text;
        kind = done->GetHeader("kind");
    };
    request->Send();
    EXPECT_FALSE(request->IsDone());
    // Drops the test's only reference, so the client itself must keep the request alive until
    // onDone was called.
    request = nullptr;
    Frame();
    // Each reserved character is escaped once: + to %2B, / to %2F, = to %3D, a space to %20 and &
    // to %26. The % of the given "%2F" becomes %25, which makes it "%252F".
    EXPECT_EQ(text, "data=a%2Bb%2Fc%3D%252F%20%26");
    // The server sent "Kind": header names are found whatever their case.
    EXPECT_EQ(kind, "echo");
}

TEST_F(Http, the_same_request_can_be_sent_again_after_a_failure) {
    const Shared<HttpRequest> request = Make("/echo");
    request->method = "POST";
    request->form.Set("data", "1");
    int calls = 0;
    request->onDone = [&](const Shared<HttpRequest>& done) {
        // Sends from inside the callback, so the client must be done with the request's old state
        // before it calls onDone.
        if (++calls == 1) done->Send();  // what a "try again" button does
    };
    Single<Platform>().device.isOnline = false;
    request->Send();
    Frame();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(asked, 0);
    Single<Platform>().device.isOnline = true;
    // The second Send was made while still offline, yet it succeeds, since the device is online by
    // the time of this frame.
    Frame();
    EXPECT_FALSE(request->HasError());
    EXPECT_EQ(request->text, "data=1");
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(asked, 1);
}

TEST_F(Http, what_is_no_whole_answer_is_an_error_and_leaves_no_body) {
    // Pairs a path with a part of the expected error text. The 5000 bytes of "/long" exceed the
    // limit of 4000, and "/away" redirects to a file address, which must not be followed.
    const struct {
        const char* path;
        const char* error;
    } cases[] = {{"/broken", "2996 bytes"},
                 {"/silent", "timed out"},
                 {"/long", "more than 4000 bytes"},
                 {"/endless", "more than 4000 bytes"},
                 {"/away", "Protocol \"file\""}};
    for (const auto& each : cases) {
        const Shared<HttpRequest> request = Make(each.path);
        // Meant for "/silent", and kept short because the frame waits that long for it.
        request->timeout = 0.1f;
        request->sizeLimit = 4000;
        request->Send();
        Frame();
        EXPECT_TRUE(request->IsDone() && request->HasError()) << each.path;
        EXPECT_THAT(request->error, testing::HasSubstr(each.error));
        // Even where the server had begun a proper answer, neither its status nor the bytes
        // received so far are kept.
        EXPECT_EQ(request->status, 0);
        EXPECT_EQ(request->text, "");
    }
}

TEST_F(Http, the_size_of_what_is_too_large_can_be_asked) {
    const Shared<HttpRequest> request = Make("/long");
    request->method = "HEAD";
    request->sizeLimit = 4000;
    request->Send();
    Frame();
    EXPECT_EQ(request->error, "");
    // An answer to HEAD has no body that could exceed the limit, but its header still names the
    // full 5000 bytes.
    EXPECT_EQ(request->GetHeader("content-length"), "5000");
}

TEST_F(Http, a_bad_status_is_an_answer_with_an_error_text) {
    const Shared<HttpRequest> request = Make("/nowhere");
    request->Send();
    Frame();
    // HasError tells only that no answer came. A 404 is an answer, so callers have to look at
    // status or error as well.
    EXPECT_FALSE(request->HasError());
    EXPECT_EQ(request->status, 404);
    EXPECT_NE(request->error, "");
}

TEST_F(Http, only_web_addresses_and_plain_headers_go_out) {
    const Shared<HttpRequest> file = Make("");
    file->address = "file:///etc/hostname";
    const Shared<HttpRequest> header = Make("/long");
    // The line break inside the value would start a second header line in the request, so the
    // request must be refused.
    header->headers.Set("Accept", "text/plain\r\nHost: elsewhere");
    for (const Shared<HttpRequest>& request : {file, header}) {
        request->Send();
        Frame();
        EXPECT_TRUE(request->HasError()) << request->address;
    }
}

TEST_F(Http, a_canceled_request_calls_nobody) {
    const Shared<HttpRequest> request = Make("/long");
    request->onDone = [](const Shared<HttpRequest>&) { ADD_FAILURE(); };
    request->Send();
    request->Cancel();
    // Canceling ends the request at once; the frame after it shows that the answer no longer gets
    // to the callback.
    EXPECT_TRUE(request->IsDone());
    Frame();
}

TEST_F(Http, answers_given_in_place_of_the_net_take_the_time_that_they_ask_for) {
    Single<Platform>().Serve([](const HttpRequest& request) {
        HttpAnswer answer;
        answer.bytes = request.form.Find("data");
        // At 30 frames a second, half a second takes 15 frames. After 1 and 10 frames, about 0.37
        // seconds, the late request has passed its timeout of 0.2 while "/slow" is still out; 10
        // more bring it to 0.7 seconds and the answer is in.
        answer.delay = request.address.ends_with("/slow") ? 0.5f : 0;
        return answer;
    });
    std::string order;
    for (const char* path : {"/slow", "/quick"}) {
        const Shared<HttpRequest> request = Make(path);
        request->form.Set("data", path);
        request->onDone = [&](const Shared<HttpRequest>& done) { order += done->text; };
        request->Send();
    }
    const Shared<HttpRequest> late = Make("/slow");
    late->timeout = 0.2f;
    late->Send();
    Frame();
    EXPECT_EQ(order, "/quick");
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_TRUE(late->HasError());
    EXPECT_EQ(order, "/quick");
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_EQ(order, "/quick/slow");
}

}  // namespace rovane
