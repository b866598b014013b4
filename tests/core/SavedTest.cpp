/*
 * Checks that values set in `Saved` reach a JSON file on `Flush` and come back through `Open`,
 * with a new `TestHost` standing for the next run of the program. The fixture first removes the
 * file and its `.broken` and `.new` neighbours, so a test finds nothing of an earlier one. Beyond
 * a normal restart, the cases use spoilt content, a folder that does not exist yet and a process
 * killed amid its writes.
 */
#include "core/Saved.h"

#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "core/FileTools.h"
#include "core/TestHost.h"

using namespace rovane;

namespace {

class SavedFile : public testing::Test {
protected:
    void SetUp() override {
        for (const char* end : {"", ".broken", ".new"}) std::remove((file + end).c_str());
    }
    const std::string file = testing::TempDir() + "saved.json";
};

}  // namespace

TEST_F(SavedFile, values_outlive_the_program_with_their_kind) {
    {
        TestHost host;
        Saved::Open(file);
        Saved::SetInt("Music", 1);
        Saved::SetFloat("Volume", 0.1f);
        Saved::SetFloat("Whole", 2);
        Saved::SetText("Name \"x\"", "Nguyễn\n\"A\"");
        Saved::SetInt("ReadTOS", 1);
        Saved::Delete("ReadTOS");
        EXPECT_FALSE(ReadFile(file));
        EXPECT_TRUE(Saved::Flush());
    }
    TestHost host;
    Saved::SetInt("Before", 1);
    Saved::Open(file);
    EXPECT_EQ(Saved::GetInt("Music"), 1);
    EXPECT_EQ(Saved::GetFloat("Volume"), 0.1f);
    EXPECT_EQ(Saved::GetFloat("Whole"), 2);
    EXPECT_EQ(Saved::GetText("Name \"x\""), "Nguyễn\n\"A\"");
    EXPECT_FALSE(Saved::Has("ReadTOS") || Saved::Has("Before"));
    // A value is found under its own kind: a float asked for as an integer gives the default.
    EXPECT_EQ(Saved::GetInt("Volume", 5), 5);
    EXPECT_EQ(Saved::GetText("Music", "none"), "none");

    std::remove(file.c_str());
    Saved::SetInt("Music", 1);  // no change, no writing
    EXPECT_TRUE(Saved::Flush());
    EXPECT_FALSE(ReadFile(file));
}

TEST_F(SavedFile, a_broken_file_is_reported_and_kept_aside) {
    for (const char* content : {"", "{\"Music\": 1", "[1]", "\xFF\xFE"}) {
        EXPECT_TRUE(ReplaceFile(file, content));
        TestHost host;
        host.ExpectError("saved.json.broken");
        Saved::Open(file);
        EXPECT_FALSE(Saved::Has("Music"));
        EXPECT_EQ(ReadFile(file + ".broken"), content);
        Saved::SetInt("Music", 2);
        EXPECT_TRUE(Saved::Flush());
        EXPECT_TRUE(ReadFile(file));
    }
}

TEST_F(SavedFile, what_cannot_be_written_is_reported_and_tried_again) {
    const std::string folder = testing::TempDir() + "later";
    rmdir(folder.c_str());
    TestHost host;
    Saved::Open(folder + "/saved.json");
    Saved::SetInt("Music", 1);
    host.ExpectError("cannot write");  // once
    // The second `Flush` runs because the first returns false. It must fail too but stay silent,
    // since the one announced error is used up by then.
    EXPECT_FALSE(Saved::Flush() || Saved::Flush());
    mkdir(folder.c_str(), 0700);
    EXPECT_TRUE(Saved::Flush());
    EXPECT_TRUE(ReadFile(folder + "/saved.json"));
    std::remove((folder + "/saved.json").c_str());
    rmdir(folder.c_str());
}

TEST_F(SavedFile, a_killed_program_leaves_it_whole) {
    int last = 0;
    for (int round = 1; round <= 10; ++round) {
        int written[2];
        ASSERT_EQ(pipe(written), 0);
        const pid_t child = fork();
        if (child == 0) {
            TestHost host;
            Saved::Open(file);
            for (int i = last + 1;; ++i) {
                Saved::SetInt("Number", i);
                Saved::SetText("Digits", std::string(50'000, char('0' + i % 10)));
                if (!Saved::Flush() || write(written[1], "", 1) != 1) _exit(1);
            }
        }
        // Otherwise the `read` below would block for ever if the child ended early, as the pipe
        // would still have a writer.
        close(written[1]);
        char byte;
        // Waits for 2, 3, 4, 1 and so on finished flushes, so at least one new number is written
        // before the kill, which strikes at varying points.
        for (int i = 0; i < round % 4 + 1; ++i) ASSERT_EQ(read(written[0], &byte, 1), 1);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(written[0]);

        TestHost host;
        Saved::Open(file);
        const int number = Saved::GetInt("Number");
        EXPECT_GT(number, last);
        // Both values must stem from the same flush: number 12 goes with 50,000 times the digit 2.
        EXPECT_EQ(Saved::GetText("Digits"), std::string(50'000, char('0' + number % 10)));
        last = number;
    }
}
