#include <gmock/gmock.h>

#include <filesystem>
#include <string>

/// The tests of all rooms of the game are one program, since each room would link all others. It runs those
/// of the room whose name it was called by: test_base is a link to it.
int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    const std::string name = std::filesystem::path(words[0]).filename();
    const std::string folder = "tests/" + name.substr(name.find('_') + 1) + "/";
    const testing::UnitTest& tests = *testing::UnitTest::GetInstance();
    if (name != "test_game" && testing::GTEST_FLAG(filter) == "*") {
        std::string filter;
        for (int i = 0; i < tests.total_test_suite_count(); ++i) {
            const testing::TestSuite& suite = *tests.GetTestSuite(i);
            const std::string file = suite.GetTestInfo(0)->file();
            if (file.find(folder) != file.npos) filter += std::string(suite.name()) + ".*:";
        }
        testing::GTEST_FLAG(filter) = filter.empty() ? "none" : filter;
    }
    return RUN_ALL_TESTS();
}
