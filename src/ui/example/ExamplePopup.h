#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class Sprite;
struct VPTTData;

/// The popup to copy: one thing out of the bag, and a button that uses it up.
class ExamplePopup final : public SinglePopup<ExamplePopup> {
public:
    static Ref<ExamplePopup> Create(const Shared<VPTTData>& item);

    void OnUseBtnClick();
    void OnBackBtnClick() override { Close(); }  // the cross and the back key

    static void Describe(Class<ExamplePopup>& c);

private:
    Ref<Label> NameLabel;
    Ref<Label> DescriptionLabel;
    Ref<Sprite> ItemSprite;
    std::string code;
};

}  // namespace rovane
