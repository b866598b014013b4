#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class ScrollView;
class Widget;
struct BulletinMessage;

/// The heading of one piece of news.
class BulletinTitleItem final : public Component {
public:
    Ref<Label> lblTitle, lblTime;
    static void Describe(Class<BulletinTitleItem>& c);
};

/// The news that came with the login, one below the other.
class BulletinBoardPopup final : public SinglePopup<BulletinBoardPopup> {
public:
    static void Create(const List<BulletinMessage>& messages);

    void SetInfo(const List<BulletinMessage>& messages);
    void OnBackBtnClick() override { Close(); }

    void OnCreate() override;
    static void Describe(Class<BulletinBoardPopup>& c);

private:
    Ref<Object> Append(const Ref<Object>& sample);
    void MoveOn(const Ref<Object>& shown);

    Ref<BulletinTitleItem> titleSample;
    Ref<Label> lblContentSample;
    Ref<Widget> lineSample;
    Ref<ScrollView> scrollView;
    float place = 0;  // of the next one
};

}  // namespace rovane
