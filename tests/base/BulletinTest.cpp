/*
 * Checks where notices, news and received items stand on the screen and how long they stay there.
 * The popups are created directly on a bare scene, or on a whole home where they have to share the
 * screen with others. Time passes through frames and advances, after which objects are looked up
 * by name and their local height or label text is compared. A larger y is higher up.
 */
#include "base/BulletinBoardPopup.h"
#include "base/DropNotificationPopup.h"
#include "base/DropNotifyRecyclePopup.h"
#include "base/Home.h"
#include "data/PhanThuong.h"
#include "data/player/MailData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "player/tutorial/TutorialPopup.h"
#include "ui/UiScene.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

TEST(BulletinBoard, puts_the_news_below_each_other) {
    UiScene scene;
    const DateTime day = DateTime::At(2025, 1, 2);
    const std::string longText(600, 'w');
    BulletinBoardPopup::Create({{"First", day, longText}, {"Second", day, "Short."}, {"Third", day, "End."}});
    scene.Frame();
    ASSERT_TRUE(BulletinBoardPopup::instance);
    const Ref<ScrollView> board = BulletinBoardPopup::instance->GetObject().GetInChildren<ScrollView>();
    EXPECT_EQ(board->GetObject().GetInChildren<BulletinTitleItem>()->lblTime->text, "2 January 2025");
    // Starts above zero so that the first child passes with a height of 0 or less; from then on
    // each must be strictly lower than the one before.
    float above = 1;
    int shown = 0;
    for (const Ref<Object>& each : board->GetObject().Children()) {
        // Inactive children would spoil both the order and the count.
        if (!each->IsActiveSelf()) continue;
        EXPECT_LT(each->GetLocalPosition().y, above);
        above = each->GetLocalPosition().y;
        ++shown;
    }
    EXPECT_EQ(shown, 3 + 3 + 2) << "headings, texts, and lines between them";
    scene.PressBack();
    EXPECT_FALSE(BulletinBoardPopup::instance);
}

TEST(ReceivedItems, are_listed_for_a_while) {
    UiScene scene;
    DropNotifyRecyclePopup::Create({PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 3, "VP_CaRot"),
                                    PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 1, "VP_Loa1")});
    scene.Advance(1.9f);
    std::string lines;
    for (const Ref<Label>& each : Scenes::Find("lines")->GetAllInChildren<Label>())
        lines += each->text + "; ";
    EXPECT_EQ(lines, "Received 3 Bunch of carrots; Received 1 Bell; ");
    // At 1.9 seconds the lines still stood, at 2.9 they must be gone.
    scene.Advance(1);
    EXPECT_FALSE(Scenes::Find("lines"));
}

TEST(Notice, leaves_the_counters_free_while_the_guide_speaks) {
    UiScene scene;
    constexpr float Counters = 440;
    const auto lesson = New<TutorialData>();
    lesson->Talk = {New<TalkingData>()};
    TutorialPopup::Create("", lesson, true);
    DropNotificationPopup::Create("It is ready.", 2);
    scene.Advance(1);
    EXPECT_LT(Scenes::Find("notice")->GetLocalPosition().y, Counters);
}

TEST(Message, makes_room_for_a_lesson_that_begins_below_it) {
    Home home;
    // Clears whatever coming home has opened, so that the lesson below is the one thing that can
    // move the note.
    PopupManager::Instance()->DestroyAllPopups();
    home.Advance(2);
    MessagePopup::Create("Not yet.");
    home.Advance(0.1f);
    const Ref<Object> note = Scenes::Find("note");
    // The sign of y tells the two places apart, so the later checks mean something only if the
    // note starts below zero.
    ASSERT_LT(note->GetLocalPosition().y, 0);
    NetworkLoadingPopup::Create();
    home.Advance(0.1f);
    EXPECT_LT(note->GetLocalPosition().y, 0) << "a request that is on its way covers nothing";
    NetworkLoadingPopup::DestroyPopup();
    const auto lesson = New<TutorialData>();
    lesson->Talk = {New<TalkingData>()};
    TutorialPopup::Create("", lesson, true);
    home.Advance(0.1f);
    EXPECT_GT(note->GetLocalPosition().y, 0);
}

}  // namespace rovane
