#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class ScrollView;
class WrapList;

/// Brings a WrapList of pages to rest on a whole page. On the ScrollView's object or below it.
class WrapListCenterOnChild final : public Component {
public:
    float springStrength = 8;
    float MultiPageMomentum = 0.3f;  // a flick above it goes over several pages; 0: never
    int MultiPageAmmount = 10;       // so many
    Event<> onFinished;              // the view has come to rest
    Event<int> onCenter;             // the page that was chosen; -1: there is no such page

    void Recenter();
    void CenterOn(int page);
    int CenteredPage() const { return centeredPage; }  // -1: none
    void OnDragFinished();

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    static void Describe(Class<WrapListCenterOnChild>& c);

private:
    bool FindList();

    Ref<ScrollView> scrollView;
    Ref<WrapList> wrapList;
    int centeredPage = -1;
};

}  // namespace rovane
