/*
 * Checks whether an advert can be shown, and shows it as a card on the canvas. Show hands back a
 * showing in either case, and the outcome is told through it.
 */
#include "engine/services/Adverts.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/services/AdvertCard.h"
#include "engine/services/Device.h"
#include "engine/services/Platform.h"
#include "engine/widgets/UiRoot.h"

namespace rovane::Adverts {

bool IsReady(std::string_view placement) {
    return Single<Platform>().hasAdverts && Device::IsOnline() && !placement.empty();
}

Shared<Showing> Show(std::string_view placement) {
    const Shared<Showing> showing = New<Showing>();
    const Ref<UiRoot> canvas = Scenes::Find<UiRoot>();
    const Ref<Object> card = Resources::Load<Object>("Platform/AdvertCard"_template);
    if (!IsReady(placement) || !canvas || !card) {
        // With no card to do it, the showing is delivered here, before the caller has it.
        showing->Deliver();
        return showing;
    }
    Instantiate(card, &canvas->GetObject())->Get<AdvertCard>()->Play(showing);
    return showing;
}

bool IsShown() {
    return bool(Scenes::Find<AdvertCard>());
}

}  // namespace rovane::Adverts
