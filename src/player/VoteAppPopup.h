#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class InputField;
class Panel;
class ScrollView;
class Slider;
class Sprite;

/// Asks the player once how many stars the game is worth. All of them lead to its page in the store, fewer to
/// a field for what should be better.
class VoteAppPopup final : public SinglePopup<VoteAppPopup> {
public:
    static constexpr const char* LogEntry = "VOTE_APP";  // of players who have been asked

    static void Create();

    void OnValueVoteChange();
    void OnBtnVoteClick();
    void OnBtnFeedBackClick();
    void OnFeedBackChange();
    void OnBackBtnClick() override { Close(); }
    void Close() override;

    static void Describe(Class<VoteAppPopup>& c);

private:
    int GetRating() const;

    Ref<Object> grpVote;
    Ref<Panel> grpFeedBack;
    Ref<Slider> voteSlider;
    List<Ref<Sprite>> voteStars;
    Ref<InputField> inputFeedBack;
    Ref<ScrollView> scrollView;  // of what is typed
};

}  // namespace rovane
