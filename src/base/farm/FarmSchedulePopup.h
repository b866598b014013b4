#pragma once

#include "core/DateTime.h"
#include "core/List.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class PhanThuongItem;

/// A later period of the day, and the item that its harvest brings.
class FarmScheduleItem final : public Component {
public:
    Ref<Label> lblTime;
    Ref<PhanThuongItem> item;
    Ref<Label> lblName;

    static void Describe(Class<FarmScheduleItem>& c);
};

/// The day is cut into periods. In each the farm of a chapter brings another item besides the food; this
/// popup lists them from the present one on.
class FarmSchedulePopup final : public SinglePopup<FarmSchedulePopup> {
public:
    static void Create(const std::string& chapterName);

    void SetCurrent(const std::string& chapName, DateTime now);
    void OnBackBtnClick() override { Close(); }

    void OnFrame() override;
    static void Describe(Class<FarmSchedulePopup>& c);

private:
    void UpdateTimeLeft();

    Ref<Label> lblCurrent;  // whether it is still to be had
    Ref<Label> lblCurrentLeftTime;
    Ref<PhanThuongItem> currentItem;
    Ref<Label> lblCurrentItemName;
    Ref<Object> scrollView;  // the rows stand below it
    std::string chapterName;
    DateTime timeToNextPT;
    Ticker updateInterval{.period = 0.5f, .isUnscaled = true};
};

}  // namespace rovane
