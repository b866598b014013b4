#pragma once

#include "core/Json.h"
#include "engine/resources/References.h"

namespace rovane {

class EventBase;
struct BoundCall;
struct CallArgument;
struct EventKind;
struct OpenContent;

/// Throws Json::Error when there is no such layer.
int FindLayer(std::string_view name);

/// Reads what only files of objects can hold: references, resource paths, colours, angles, layers, calls.
class FieldReader final : public Json::Reader {
public:
    FieldReader(const AssetFile& file, const References& references);
    /// A field of a component, by name.
    void ReadMember(const ClassInfo& info, void* record, std::string_view name, Json::Node node);

private:
    bool ReadSpecial(const Type& type, void* value, Json::Node node) override;
    void OnRead(const FieldInfo& field, const void* record) override;
    void OnSkipped(const ClassInfo& info, std::string_view key) override;
    [[noreturn]] void FailForField(const ClassInfo& info, std::string_view name) const;

    void ReadReference(const Type& type, void* value, std::string_view text);  // "@id" or "@id/Class"
    void ReadPath(const Type& type, void* value, std::string_view path);       // an asset or template
    void ReadCalls(const EventKind& kind, EventBase& event, Json::Node node);
    BoundCall ReadCall(const EventKind& kind, Json::Node node);
    CallArgument ReadArgument(const Type& wanted, Json::Node node);

    /// Adds the place to what a search throws.
    template <class F>
    auto Try(F search) const {
        try {
            return search();
        } catch (const Json::Error& error) {
            Fail(error.what());
        }
    }

    const AssetFile& file;
    const References& references;
    const OpenContent& content;
};

}  // namespace rovane
