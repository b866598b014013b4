#include "engine/resources/CheckContent.h"

namespace rovane {

/// Whoever calls for a talk that is in no table gets a silent battle, which then waits for its end.
static void FindLostTalks(ContentCheck& check, const std::string& place, Json::Node node, Json::Node talks) {
    const Json::Node components = node["components"];
    for (int i = 0; i < components.Count(); ++i) {
        const std::string_view talk = components[i]["set"]["JSONConversation"].Text();
        if (!talk.empty() && !talks[talk])
            check.Fault(place, "'" + std::string(node["id"].Text()) + "': Conversation has no '" +
                                   std::string(talk) + "'");
    }
    for (const char* key : {"objects", "children"})
        for (int i = 0; i < node[key].Count(); ++i) FindLostTalks(check, place, node[key][i], talks);
}

static const ContentCheck::Rule talks([](ContentCheck& check) {
    const Json::Document table(check.ReadFile("tables/Conversation.json"));
    ReadObjectFiles(check, [&](const std::string& place, Json::Node root) {
        FindLostTalks(check, place, root, table.Root());
    });
});

}  // namespace rovane
