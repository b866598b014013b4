#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class ExpandableWrapList;
class GUIFollow3D;
class Label;
class WrapList;

/// Fills the lists of the gallery: a long one, one of pages, and one whose rows unfold.
class ListGallery final : public Component {
public:
    int peopleCount = 10'000;
    List<std::string> people;    // names; the long list goes through them again and again
    List<std::string> goods;     // sprites, as often as the pages ask
    List<std::string> missions;  // "title|what it is about"
    int goodsCount = 100;

    void ShowPeople(int every);  // 1: all of them, 7: each seventh
    /// Canvas units between the followed object and what stays over it, as both are seen.
    float GetDrift() const;

    void OnStart() override;
    static void Describe(Class<ListGallery>& c);

private:
    void ShowGoods();
    void ShowMissions();

    Ref<WrapList> PeopleList;
    Ref<WrapList> GoodsList;
    Ref<ExpandableWrapList> MissionList;
    Ref<Label> PagingLabel;
    Ref<Label> CountLabel;
    Ref<GUIFollow3D> Follower;
};

}  // namespace rovane
