#include "base/BulletinBoardPopup.h"
#include "data/player/MailData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "ui/UiScene.h"

namespace rovane {

TEST(BulletinBoard, puts_the_news_below_each_other) {
    UiScene scene;
    const DateTime day = DateTime::At(2025, 1, 2);
    const std::string longText(600, 'w');
    BulletinBoardPopup::Create({{"First", day, longText}, {"Second", day, "Short."}, {"Third", day, "End."}});
    scene.Frame();
    ASSERT_TRUE(BulletinBoardPopup::instance);
    const Ref<ScrollView> board = BulletinBoardPopup::instance->GetObject().GetInChildren<ScrollView>();
    float above = 1;
    int shown = 0;
    for (const Ref<Object>& each : board->GetObject().Children()) {
        if (!each->IsActiveSelf()) continue;
        EXPECT_LT(each->GetLocalPosition().y, above);
        above = each->GetLocalPosition().y;
        ++shown;
    }
    EXPECT_EQ(shown, 3 + 3 + 2) << "headings, texts, and lines between them";
    scene.PressBack();
    EXPECT_FALSE(BulletinBoardPopup::instance);
}

}  // namespace rovane
