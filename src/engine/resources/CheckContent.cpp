/*
 * Runs a check over one content folder and counts the faults. CheckContent hangs a ContentCheck
 * into the shared OpenContent, opens the folder's sources and then lets the check run. The static
 * Source objects tell the check which names exist: paths of assets and keys of English texts. The
 * static Rule objects load assets or walk the files and report what is wrong, mostly by way of the
 * same readers that serve the running program. Those readers look at OpenContent's check pointer,
 * so it has to be set before anything is opened.
 */
#include "engine/resources/CheckContent.h"

#include <map>
#include <set>

#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/OpenContent.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SceneFile.h"
#include "engine/resources/TextAsset.h"
#include "engine/scene/Scenes.h"

namespace rovane {

namespace {

// The list is a copy, so putting the built-in pack in front leaves the one in OpenContent as it
// is.
std::vector<Shared<Pack>> AllPacks() {
    const OpenContent& content = Single<OpenContent>();
    std::vector<Shared<Pack>> all = content.packs;
    all.insert(all.begin(), content.builtIn);
    return all;
}

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so "Start" comes back whole while
// "GUI/Start" gives "Start".
std::string_view LastOf(std::string_view path) {
    return path.substr(path.rfind('/') + 1);
}

void KnowPaths(ContentCheck& check, Names names, const char* const folder) {
    // Good for listing paths only: it has neither a type nor a function that reads. It points to
    // the parameter, so it must not outlive this call.
    const AssetKind kind{{&folder, 1}, nullptr, nullptr};
    for (const Shared<Pack>& pack : AllPacks()) {
        for (std::string_view path : pack->GetPaths(kind)) {
            // Both forms count as known, "GUI/Start" as well as "Start".
            check.Know(names, path);
            check.Know(names, LastOf(path));
        }
    }
}

const ContentCheck::Source files([](ContentCheck& check) {
    KnowPaths(check, Names::Template, "templates");
    KnowPaths(check, Names::Scene, "scenes");
    KnowPaths(check, Names::Sound, "sounds");
});

const ContentCheck::Rule names([](ContentCheck& check) {
    const Shared<ContentFiles> all = ContentFiles::OfFolder(check.Folder());
    std::set<std::string> seen;
    for (const std::string& name : all->GetNames()) {
        if (!IsSafeName(name)) check.Fault(name, "only letters, digits, _ - . / in names");
        // The top folder stays and the extension goes: "sounds/hit.ogg" and "sounds/hit.wav" both
        // become "sounds/hit" and clash, while "scenes/hit.json" does not.
        const std::string found = name.substr(0, name.find('/') + 1) + std::string(PathOf(name));
        if (!seen.insert(found).second) check.Fault(name, "another file answers to '" + found + "', too");
    }
});

const ContentCheck::Rule templates([](ContentCheck&) { CheckEach(AssetKindOf<Object>()); });

const ContentCheck::Rule scenes([](ContentCheck& check) {
    for (const Shared<Pack>& pack : AllPacks()) {
        for (std::string_view path : pack->GetPaths(AssetKindOf<SceneFile>())) {
            std::vector<Ref<Object>> roots;
            if (!ReadScene(std::string(path), roots)) continue;
            // The scene was built only to see whether it can be, so its objects go again at once.
            for (const Ref<Object>& root : roots) Destroy(root);
            const Shared<SceneFile> file = pack->Load<SceneFile>(path);
            const Json::Document document(file->text);
            if (document.Root()["scene"].Text() != LastOf(path))
                check.Fault(file->path, "\"scene\" is not the name of its file");
        }
    }
});

// --- texts

using TextTable = std::map<std::string, std::string>;

void ReadTexts(ContentCheck& check, const std::string& place, const std::string& json,
               std::map<std::string, TextTable>& languages) {
    const Json::Document document(json);
    const Json::Node texts = document.Root()["texts"];
    // Files of the same language share one table, so a key that stands twice is found across files
    // too. The first text is kept.
    TextTable& table = languages[std::string(document.Root()["language"].Text())];
    for (int i = 0; i < texts.Count(); ++i)
        if (!table.emplace(texts.KeyAt(i), texts.ValueAt(i).Text()).second)
            check.Fault(place, "'" + std::string(texts.KeyAt(i)) + "' stands twice in this language");
}

/// "{0} of {1:00}" gives "01".
std::set<char> PlaceholdersIn(const std::string& text) {
    std::set<char> found;
    // Only the first character after a brace counts, so a translation may format "{1:00}" as
    // "{1}". A brace at the very end has nothing after it and is passed over.
    for (std::size_t i = 1; i < text.size(); ++i)
        if (text[i - 1] == '{') found.insert(text[i]);
    return found;
}

void Compare(ContentCheck& check, const std::string& language, const TextTable& table,
             const TextTable& english) {
    // The comparison runs both ways: first for what the language lacks, then for what it has
    // beyond the English texts.
    for (const auto& [key, text] : english) {
        const auto found = table.find(key);
        if (found == table.end())
            check.Fault(language, "has no text '" + key + "'");
        else if (PlaceholdersIn(found->second) != PlaceholdersIn(text))
            check.Fault(language, "'" + key + "' has other placeholders than the English text");
    }
    for (const auto& [key, text] : table)
        if (!english.contains(key)) check.Fault(language, "'" + key + "' has no English text");
}

const ContentCheck::Source texts([](ContentCheck& check) {
    std::map<std::string, TextTable> languages;
    const Shared<ContentFiles> all = ContentFiles::OfFolder(check.Folder());
    for (int i = 0; i < int(all->GetNames().size()); ++i) {
        const std::string& name = all->GetNames()[std::size_t(i)];
        if (!name.starts_with("texts/") || !name.ends_with(".json")) continue;  // some are read as they are
        // A broken file becomes a fault of its own and the remaining ones are still read.
        try {
            ReadTexts(check, all->GetPlace(i), all->Read(i), languages);
        } catch (const std::exception& error) {
            check.Fault(all->GetPlace(i), error.what());
        }
    }
    // Creates an empty table when no file is in English; each text of the other languages is then
    // reported as having no English one.
    const TextTable& english = languages["English"];
    for (const auto& [key, text] : english) check.Know(Names::Text, key);
    for (const auto& [language, table] : languages) Compare(check, language, table, english);
});

}  // namespace

void CheckEach(const AssetKind& kind) {
    for (const Shared<Pack>& pack : AllPacks())
        for (std::string_view path : pack->GetPaths(kind)) pack->FindExactly(kind, path);
}

int CheckContent(const std::string& folder) {
    ContentCheck check(folder);
    OpenContent& content = Single<OpenContent>();
    // Stands before OpenSources so that files read while opening are judged as well. It points to
    // a local, hence the reset before returning.
    content.check = &check;
    Resources::OpenSources(folder);
    const int faults = check.Run();
    content.check = nullptr;
    Log::Info(faults == 1 ? "1 fault" : std::to_string(faults) + " faults");
    return faults;
}

void ReadObjectFiles(ContentCheck& check,
                     const std::function<void(const std::string& place, Json::Node)>& rule) {
    const Shared<ContentFiles> all = ContentFiles::OfFolder(check.Folder());
    for (int i = 0; i < int(all->GetNames().size()); ++i) {
        const std::string& name = all->GetNames()[std::size_t(i)];
        if (!name.starts_with("templates/") && !name.starts_with("scenes/")) continue;
        // The try covers the rule as well: a Json::Error it throws is dropped without a word, so a
        // rule has to report through the check.
        try {
            const Json::Document document(all->Read(i));
            rule(all->GetPlace(i), document.Root());
        } catch (const Json::Error&) {
        }
    }
}

}  // namespace rovane
