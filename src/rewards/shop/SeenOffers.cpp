/*
 * Remembers in Saved which offers the player has looked at. The daily and the progress offer are
 * known by their end time, the special ones by name. Either of the first two is new only while its
 * flag in ShopInfo is set and its time differs from the saved one.
 */
#include "rewards/shop/SeenOffers.h"

#include "core/Saved.h"
#include "data/player/ShopInfo.h"

namespace rovane {

constexpr const char* Seen = "SpecialOffer";  // names, each with a ";" behind it
// When those end that were seen last: the next ones end later.
constexpr const char* SeenDaily = "DailyOffer";
constexpr const char* SeenProgress = "ProcessOffer";

bool IsDailyOfferNew(const ShopInfo& shop) {
    return shop.NewDailyOffer && Saved::GetText(SeenDaily) != shop.DailyOfferTime.ToText();
}

bool IsProgressOfferNew(const ShopInfo& shop) {
    return shop.NewProcessOffer && Saved::GetText(SeenProgress) != shop.ProcessOfferTime.ToText();
}

void MarkDailyOfferSeen(ShopInfo& shop) {
    shop.NewDailyOffer = false;
    Saved::SetText(SeenDaily, shop.DailyOfferTime.ToText());
}

List<std::string> GetUnseenOffers(const ShopInfo& shop) {
    // The leading ";" lets the first name match like the rest. Searching with ";" on both sides
    // keeps B from being found in "AB;".
    const std::string seen = ";" + Saved::GetText(Seen);
    List<std::string> names = List<std::string>::Empty();
    for (const Shared<ShopConfig::SpecialOfferConfig>& offer : shop.ListSpecialOffer) {
        if (!offer || !offer->OfferData || offer->OfferData->CodeName.empty()) continue;
        const std::string& name = offer->OfferData->CodeName;
        if (seen.find(";" + name + ";") == std::string::npos && !names.Contains(name)) names.Add(name);
    }
    return names;
}

void MarkOffersSeen(ShopInfo& shop) {
    shop.NewProcessOffer = false;
    Saved::SetText(SeenProgress, shop.ProcessOfferTime.ToText());
    std::string seen = Saved::GetText(Seen);
    // GetUnseenOffers reads the saved text, so it has to run before the new text is stored.
    for (const std::string& name : GetUnseenOffers(shop)) seen += name + ";";
    Saved::SetText(Seen, seen);
}

}  // namespace rovane
