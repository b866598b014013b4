#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "core/Dict.h"
#include "engine/resources/Pack.h"

namespace rovane {

class ContentCheck;
struct TemplateShape;

/// A template while it is being read; that may lead to others.
struct ReadingFile {
    const ReadingFile* outer;
    void* asset;           // where it will be held
    bool isBuilt = false;  // all objects and components stand; fields may still be missing
};

/// All content that can be named at the moment: `Single<OpenContent>()`.
struct OpenContent {
    Shared<Pack> builtIn;
    std::vector<Shared<Pack>> packs;  // in the order of their opening
    std::string folder;               // of the built-in content
    Dict<Shared<Pack>> sources;       // all packs by name, when they are read there, too; else none
    ContentCheck* check = nullptr;    // while it runs it hears of faults in place of the log

    const ReadingFile* reading = nullptr;
    std::unordered_map<Ref<Object>, Shared<TemplateShape>> shapes;  // of all templates

    /// Files can name what it holds from now on.
    Shared<Pack> Open(const Shared<ContentFiles>& files);

    /// For a name in a file: first in the file's own pack, then built in, then in all open packs.
    const void* Find(const AssetKind& kind, std::string_view path, const Pack* own) const;
    const ReadingFile* FindReading(const void* asset) const;
    /// "there is no 'x' in sounds; nearest is 'y'"
    std::string Missing(const AssetKind& kind, std::string_view path) const;
    /// Each line of the reason is a fault of its own.
    void Report(const std::string& place, std::string_view reason) const;
};

}  // namespace rovane
