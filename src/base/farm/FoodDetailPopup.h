#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class PhanThuongItem;
class Widget;
struct MapData;
struct MapScavengeData;

/// Where more food comes from: the fields at home, and the barn on the world map.
class FoodDetailPopup final : public SinglePopup<FoodDetailPopup> {
public:
    static Ref<FoodDetailPopup> Create(const std::string& vpName);

    void SetGUI(const std::string& vpName);
    void OnFarmClick();
    void OnFarmWaveClick();
    void OnBackBtnClick() override { Close(); }

    static Shared<MapData> GetOneFarmMap();            // a run for food that is still open; or none
    static Shared<MapScavengeData> GetScavengeData();  // a site that is still open; or none

    static void Describe(Class<FoodDetailPopup>& c);

private:
    Ref<PhanThuongItem> avatar;
    Ref<Label> lblName;
    Ref<Widget> farmWave;         // the barn's row
    Ref<Label> lblLockFarmWaves;  // why the barn is closed; empty: it is open
    Ref<Widget> goFarmwaves;      // its arrow
};

/// A tap on food tells where more of it comes from.
class ItemFoodClick final : public Component {
public:
    void OnClickItem();
    static void Describe(Class<ItemFoodClick>& c);
};

}  // namespace rovane
