/*
 * Runs a card that fills in for an advert: it counts up to its duration, then reports a result and
 * destroys its object; a skip or being disabled reports sooner.
 */
#include "engine/services/AdvertCard.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/services/Platform.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"

namespace rovane {

void AdvertCard::OnFrame() {
    elapsed += Time::UnscaledDelta();
    if (road) road->value = std::min(elapsed / duration, 1.0f);
    // With a duration of 5 and 3.2 seconds gone, 1.8 are left and 2 is shown.
    if (countdown) countdown->text = L("GUI_AdvertReward"_text, std::max(0, Ceil(duration - elapsed)));
    if (elapsed < duration) return;
    const auto told = std::exchange(Single<Platform>().nextAdvert, {});
    End(told.value_or(Adverts::Result::Finished));
}

void AdvertCard::OnSkipClick() {
    End(Adverts::Result::Skipped);
}

void AdvertCard::OnDisable() {
    End(Adverts::Result::Failed);  // the scene ended under it
}

void AdvertCard::End(Adverts::Result result) {
    if (!showing) return;
    // Emptied first, since Destroy leads to OnDisable and back here, where nothing must be
    // reported a second time.
    const Shared<Adverts::Showing> ended = std::exchange(showing, nullptr);
    ended->result = result;
    ended->Deliver();
    Destroy(&GetObject());
}

void AdvertCard::Describe(Class<AdvertCard>& c) {
    FIELD(duration).Range(0.1, 60);
    FIELD(countdown);
    FIELD(road);
    METHOD(OnSkipClick);
}
COMPONENT(AdvertCard);

}  // namespace rovane
