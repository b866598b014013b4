#pragma once

#include <string>

namespace rovane {

struct UserInfo;

/// Nothing when that is no step of the table, like the words for a tutorial that is over.
void OpenTutorial(const std::string& step);
/// The open step is done, and the next one opens if the table says so.
void FinishOpenTutorial(const UserInfo& user);

}  // namespace rovane
