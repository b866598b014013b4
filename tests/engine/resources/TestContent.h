/*
 * Lets tests supply content from memory: a map of file names to texts becomes a pack that loads
 * then find as the built-in one.
 */
#pragma once

#include <map>

#include "core/Host.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/OpenContent.h"

namespace rovane {

/// Content files in memory.
class TestFiles final : public ContentFiles {
public:
    explicit TestFiles(const std::map<std::string, std::string>& files) {
        for (const auto& [name, text] : files) {
            names.push_back(name);
            texts.push_back(text);
        }
    }
    // The index counts in names, which the constructor fills in step with texts.
    std::string Read(int index) const override { return texts[std::size_t(index)]; }

private:
    std::vector<std::string> texts;
};

/// In place of what was built in before.
inline void BuildIn(const std::map<std::string, std::string>& files) {
    const Shared<ContentFiles> all = New<TestFiles>(files);
    Single<OpenContent>().builtIn = New<Pack>(all, all->GetNames());
}

}  // namespace rovane
