#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class Sprite;

/// Covers a battle until it starts, then fades away.
class WaitGameStartPopup final : public SinglePopup<WaitGameStartPopup> {
public:
    static void Create();

    void OnStart() override;
    void OnFrame() override;
    void OnBackBtnClick() override {}

    static void Describe(Class<WaitGameStartPopup>& c);

private:
    void SetAlpha(float alpha);

    Ref<Label> lblMessage;
    Ref<Sprite> bgSp;
    float timeTween = 0.5f;  // seconds of the fade that are left
};

}  // namespace rovane
