/*
 * Stacks the news in a scroll view by copying hidden samples: a title with its date, the content,
 * and a line between two messages. SetInfo goes through the messages; Append puts a copy at the
 * height held in place, and MoveOn then lowers place by that copy's size. Each Append needs its
 * MoveOn before the next one, or two copies would overlap.
 */
#include "base/BulletinBoardPopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/player/MailData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "ui/tools/SentText.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(ShowBulletin, &BulletinBoardPopup::Create);

void BulletinBoardPopup::Create(const List<BulletinMessage>& messages) {
    if (const Ref<BulletinBoardPopup> popup = Open()) popup->SetInfo(messages);
}

void BulletinBoardPopup::OnCreate() {
    PopupBase::OnCreate();
    titleSample->GetObject().SetActive(false);
    lblContentSample->GetObject().SetActive(false);
    lineSample->GetObject().SetActive(false);
}

Ref<Object> BulletinBoardPopup::Append(const Ref<Object>& sample) {
    const Ref<Object> copy = Instantiate(sample, &scrollView->GetObject());
    copy->SetLocalPosition({sample->GetLocalPosition().x, place, 0});
    copy->SetLocalScale(Vec3(1));
    // OnCreate switched the samples off, so a copy has to be switched on to be seen.
    copy->SetActive(true);
    return copy;
}

void BulletinBoardPopup::MoveOn(const Ref<Object>& shown) {
    constexpr float gap = 6;
    // A copy 40 high at place 0 puts the next one at -46.
    place -= Widget::FrameOf(*shown)->GetSize().y + gap;
}

static std::string ToLongDate(DateTime time) {
    const std::string text = time.ToText();  // MM/dd/yyyy
    // For a text that starts with 03/07 this passes 7, as stoi drops the zero, and the words under
    // Month_03.
    return L("GUI_LongDate"_text, std::stoi(text.substr(3, 2)), L("Month_" + text.substr(0, 2)),
             text.substr(6, 4));
}

void BulletinBoardPopup::SetInfo(const List<BulletinMessage>& messages) {
    for (int i = 0; i < messages.Count(); ++i) {
        const Ref<Object> title = Append(&titleSample->GetObject());
        title->Get<BulletinTitleItem>()->lblTitle->text = GetSentText(messages[i].Title);
        title->Get<BulletinTitleItem>()->lblTime->text = ToLongDate(messages[i].Time);
        MoveOn(title);
        const Ref<Object> content = Append(&lblContentSample->GetObject());
        content->Get<Label>()->text = GetSentText(messages[i].Content);
        // Measured after the text is set, so that a height that depends on the text is counted.
        MoveOn(content);
        // Three messages get two lines; none follows the last.
        if (i + 1 < messages.Count()) MoveOn(Append(&lineSample->GetObject()));
    }
    scrollView->ResetPosition();
}

void BulletinTitleItem::Describe(Class<BulletinTitleItem>& c) {
    FIELD(lblTitle).Needed();
    FIELD(lblTime).Needed();
}
COMPONENT(BulletinTitleItem);

void BulletinBoardPopup::Describe(Class<BulletinBoardPopup>& c) {
    c.Base<PopupBase>();
    FIELD(titleSample).Needed();
    FIELD(lblContentSample).Needed();
    FIELD(lineSample).Needed();
    FIELD(scrollView).Needed();
}
COMPONENT(BulletinBoardPopup);

}  // namespace rovane
