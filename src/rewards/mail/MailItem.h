#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class PhanThuongItem;
struct MailData;

/// A row of the mail screen.
class MailItem final : public Component {
public:
    void SetMail(const Shared<MailData>& mail);

    void OnItemClick();  // takes the present
    void ReadClick();
    void ReadMailQuaTang();  // the row itself: all that it says

    static void Describe(Class<MailItem>& c);

private:
    bool Touch();
    void ShowGift();
    void ShowMessage();

    Ref<Label> TimeLabel;  // until it is removed
    Ref<Label> TitleLabel;
    Ref<Label> ContentLabel;
    Ref<PhanThuongItem> PTItem;
    Ref<Object> MailIcon;
    Ref<Object> ReceiveBtn;
    Ref<Object> ReadBtn;
    Shared<MailData> mMailData;
    std::string strDetail;
};

}  // namespace rovane
