#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

/// Covers the screen while the game waits for its service. There is one for all requests: the first reply
/// takes it away.
class NetworkLoadingPopup final : public SinglePopup<NetworkLoadingPopup> {
public:
    static void Create();

    void OnEnable() override;
    void OnDisable() override;
    void OnBackBtnClick() override {}  // waiting cannot be left

    static void Describe(Class<NetworkLoadingPopup>& c);
};

}  // namespace rovane
