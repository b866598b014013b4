#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class Sprite;
struct HTTPResponseEndBattle;

/// What an arena battle has brought: points won or lost, or a new rank.
class NewRankPopup final : public SinglePopup<NewRankPopup> {
public:
    static void Create(const HTTPResponseEndBattle& response);

    void Set(const HTTPResponseEndBattle& response);
    void OnCloseClick() { Close(); }
    void OnBackBtnClick() override { Close(); }

    static void Describe(Class<NewRankPopup>& c);

private:
    void ShowNewRank(const HTTPResponseEndBattle& response);

    Ref<Label> TitleLabel;
    Ref<Sprite> SpriteIcon;
    Ref<Label> NameLabel;
    Ref<Label> RPRankUpLabel;
    Ref<Label> RPLabel;
    Ref<Object> NewRankGrp;
    Ref<Object> ResultGrp;
};

}  // namespace rovane
