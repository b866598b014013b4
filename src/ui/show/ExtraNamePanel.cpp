/*
 * Moves a line that is wider than its panel back and forth, with a pause at both ends. Scroll
 * moves a target offset with growing speed; OnLateFrame lets the panel's real clip offset glide
 * after it. A line that fits leaves the target alone.
 */
#include "ui/show/ExtraNamePanel.h"

#include <algorithm>
#include <utility>

#include "core/Time.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"

namespace rovane {

void ExtraNamePanel::OnStart() {
    mClipOffset = ClipingPanel->clipOffset;
    // The edges are measured only here; GetBounds relies on them later.
    const ClipRegion view = ClipingPanel->GetFinalClip();
    mLeftPos = view.center.x - view.size.x / 2;
    mRightPos = view.center.x + view.size.x / 2;
}

void ExtraNamePanel::OnLateFrame() {
    const float length = NameLabel->GetPrintedSize().x, room = ClipingPanel->GetFinalClip().size.x;
    if (length > room) Scroll(length, room);
    Vec2& offset = ClipingPanel->clipOffset;
    // Covers part of the remaining way: 0.4 of it at 0.02 seconds a frame. The limit of 1 keeps a
    // slow frame from overshooting.
    offset += (mClipOffset - offset) * std::min(1.0f, 20 * Time::Delta());
    // Horizontally the panel moves against its clip offset, so the frame seems to stand still
    // while the text passes.
    ClipingPanel->GetObject().SetLocalPosition({-offset.x, offset.y, 0});
}

/// Where the offset turns back.
static std::pair<float, float> GetBounds(const Label& label, float length, float room, float left,
                                         float right) {
    const float place = label.GetObject().GetLocalPosition().x;
    switch (label.pivot) {
        case Pivot::Left:
        case Pivot::TopLeft:
        case Pivot::BottomLeft: return {place - left, place + length - right};
        case Pivot::Right:
        case Pivot::TopRight:
        case Pivot::BottomRight: return {place - length - left, place - right};
        // Centred, the same line goes from -30 to 30.
        default: return {(room - length) / 2, (length - room) / 2};
    }
}

void ExtraNamePanel::Scroll(float length, float room) {
    if (mTimeCount > 0) {
        mTimeCount -= Time::Delta();
        return;
    }
    mSpeed = std::min(MaxSpeed, mSpeed + Accel * Time::Delta());
    mClipOffset.x += float(mDir) * mSpeed * Time::Delta();
    const auto [low, high] = GetBounds(*NameLabel, length, room, mLeftPos, mRightPos);
    if (mClipOffset.x >= low && mClipOffset.x <= high) return;
    mDir = mClipOffset.x < low ? 1 : -1;
    // std::clamp needs low <= high, which holds because Scroll runs only for length > room, as
    // long as the frame keeps its width from OnStart.
    mClipOffset.x = std::clamp(mClipOffset.x, low, high);
    mTimeCount = PausingTime;
    mSpeed = 0;
}

void ExtraNamePanel::Reset() {
    // Target and panel are set together, so the new line does not glide in from the old offset.
    mClipOffset = ClipingPanel->clipOffset = Vec2(0);
    ClipingPanel->GetObject().SetLocalPosition(Vec3(0));
    mDir = 1;
    mSpeed = 0;
    mTimeCount = PausingTime;
}

void ExtraNamePanel::Describe(Class<ExtraNamePanel>& c) {
    FIELD(NameLabel).Needed();
    FIELD(ClipingPanel).Needed();
    FIELD(MaxSpeed).Range(1, 1000);
    FIELD(Accel).Range(1, 1000);
    FIELD(PausingTime).Range(0, 10);
}
COMPONENT(ExtraNamePanel);

}  // namespace rovane
