#pragma once

#include "core/DateTime.h"
#include "ui/popups/PopupBase.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;
class PhanThuongItem;
class Widget;
struct PhanThuong;

/// Asks before gems are spent on time, and shows what they would finish.
class GemInstantPopup final : public PopupBase {
public:
    static inline Ref<GemInstantPopup> instance;  // the one that began last

    /// `pt`, and what yes and no do, may be none.
    static Ref<GemInstantPopup> Create(const std::string& message, const Shared<PhanThuong>& pt,
                                       const Action& yesAction, const Action& noAction, int gemCount);
    /// Something else cannot begin before this is finished: offers to finish it at once, when the player has
    /// the gems.
    static void OfferToFinish(const std::string& message, const Shared<PhanThuong>& pt, DateTime end,
                              const Action& finish);
    static void DestroyPopup();

    void SetInfo(const std::string& message, const Shared<PhanThuong>& pt, const Action& yesAction,
                 const Action& noAction, int gemCount);
    void OnYesClick();
    void OnNoClick();
    void OnBackBtnClick() override { Close(); }
    void Close() override;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<GemInstantPopup>& c);

private:
    void Answer(const Action& action);

    Ref<PhanThuongItem> PTAvatar;
    Ref<Label> MessageLabel;
    Ref<Label> gemLabel;
    Ref<Widget> gem;
    Action yes, no;
    DateTime end;  // of the work that it offers to finish
};

}  // namespace rovane
