/*
 * Keeps small typed values in the current Host and mirrors them in one JSON file. The setters go
 * through Set, which marks the store as changed, and the getters go through Find, which checks the
 * kind. Open replaces what is in memory with the file's values, and Flush writes the store back
 * when it is marked. Values set before Open are dropped by it, so it has to come first.
 */
#include "core/Saved.h"

#include <cstdio>

#include "core/FileTools.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/HostParts.h"
#include "core/Json.h"

namespace rovane::Saved {

using SavedValue = HostParts::SavedValue;

static auto& Store() {
    return Host::Current().Parts().saved;
}

static const SavedValue* Find(std::string_view key, SavedValue::Kind kind) {
    const int place = Store().values.IndexOf(key);
    if (place < 0) return nullptr;
    const SavedValue& value = Store().values.At(place).value;
    return value.kind == kind ? &value : nullptr;
}

static void Set(std::string_view key, const SavedValue& value) {
    auto& store = Store();
    const int place = store.values.IndexOf(key);
    // Setting an equal value leaves the mark alone, so it gives Flush no reason to write.
    if (place >= 0 && store.values.At(place).value == value) return;
    store.values.Set(std::string(key), value);
    store.hasChanged = true;
}

int GetInt(std::string_view key, int otherwise) {
    const SavedValue* value = Find(key, SavedValue::Int);
    return value ? value->integer : otherwise;
}

float GetFloat(std::string_view key, float otherwise) {
    const SavedValue* value = Find(key, SavedValue::Float);
    return value ? value->number : otherwise;
}

std::string GetText(std::string_view key, std::string_view otherwise) {
    const SavedValue* value = Find(key, SavedValue::Text);
    return value ? value->text : std::string(otherwise);
}

void SetInt(std::string_view key, int value) {
    Set(key, {SavedValue::Int, value, 0, {}});
}
void SetFloat(std::string_view key, float value) {
    Set(key, {SavedValue::Float, 0, value, {}});
}
void SetText(std::string_view key, std::string_view value) {
    Set(key, {SavedValue::Text, 0, 0, std::string(value)});
}

// Asks for the key alone: after SetText it is true, though GetInt still returns its fallback.
bool Has(std::string_view key) {
    return Store().values.Has(key);
}

void Delete(std::string_view key) {
    if (Store().values.Remove(key)) Store().hasChanged = true;
}

static void ReadValues(std::string_view text) {
    const Json::Document document(text);
    const Json::Node root = document.Root();
    if (!root.IsObject()) throw Json::Error("no object");
    // Values of other kinds, such as true or a nested object, are skipped, and the next write of
    // the file drops them.
    for (int i = 0; i < root.Count(); ++i) {
        const Json::Node value = root.ValueAt(i);
        if (value.GetKind() == Json::Node::Kind::Integer)
            SetInt(root.KeyAt(i), int(value.Integer()));
        else if (value.GetKind() == Json::Node::Kind::Number)
            SetFloat(root.KeyAt(i), float(value.Number()));
        else if (value.IsText())
            SetText(root.KeyAt(i), value.Text());
    }
}

void Open(const std::string& file) {
    auto& store = Store();
    store.file = file;
    store.values = nullptr;
    const std::optional<std::string> text = ReadFile(file);
    try {
        if (text) ReadValues(*text);
    } catch (const Json::Error& error) {
        const std::string aside = file + ".broken";
        std::rename(file.c_str(), aside.c_str());
        Log::Error(Format("{0}: {1}; it is kept as {2}, and all saved values start anew", file, error.what(),
                          aside));
    }
    // Reading went through the setters, which marked the store as changed although it came from
    // the file. Without this the next Flush would write the same values again.
    store.hasChanged = false;
}

bool Flush() {
    auto& store = Store();
    // Without a file there is nothing to do, which counts as success.
    if (store.file.empty() || !store.hasChanged) return true;
    std::string text = "{";
    for (const auto& entry : store.values) {
        // Before the first entry the text is just the opening bracket, of length 1, so that entry
        // gets no comma.
        text += (text.size() > 1 ? ",\n" : "\n") + Json::Quote(entry.key) + ": ";
        const SavedValue& value = entry.value;
        text += value.kind == SavedValue::Int     ? std::to_string(value.integer)
                : value.kind == SavedValue::Float ? Json::Write(value.number)
                                                  : Json::Quote(value.text);
    }
    text += "\n}\n";
    const bool isWritten = ReplaceFile(store.file, text);
    if (!isWritten && !store.hasFailed)
        Log::Error("cannot write " + store.file);  // it is tried again and again
    // A success clears this, so the next series of failures is logged once again.
    store.hasFailed = !isWritten;
    store.hasChanged = !isWritten;
    return isWritten;
}

}  // namespace rovane::Saved
