/*
 * Registers a content rule that compares the names in both lists of ContentDownload with the packs
 * planned for the checked folder, and reports each name that no plan has. A pack added to either
 * list must therefore be planned as well.
 */
#include <algorithm>

#include "app/content/ContentDownload.h"
#include "core/ContentCheck.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/PackPlan.h"

namespace rovane {

/// What the start asks for must be planned.
static const ContentCheck::Rule packs([](ContentCheck& check) {
    const PackPlan plan(*ContentFiles::OfFolder(check.Folder()));
    const auto isPlanned = [&](const std::string& name) {
        return std::ranges::find(plan.packs, name, &PackPlan::Pack::name) != plan.packs.end();
    };
    constexpr std::string_view scenes = "scenes/";
    for (const List<std::string>* list :
         {&ContentDownload::LocalBundles(), &ContentDownload::RemoteBundles()})
        for (const std::string& name : *list) {
            if (isPlanned(name)) continue;
            // The prefix is cut from the message: "scenes/c1l0" gives "there is no scene 'c1l0'".
            check.Fault("packs.json", name.starts_with(scenes)
                                          ? "there is no scene '" + name.substr(scenes.size()) + "'"
                                          : "there is no pack '" + name + "'");
        }
});

}  // namespace rovane
