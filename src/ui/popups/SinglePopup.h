#pragma once

#include "ui/popups/PopupBase.h"

namespace rovane {

/// A popup of which one is open at a time. `Create` of a class is `Open`, and then fills what it got:
///
///     Ref<TentPopup> TentPopup::Create(const Shared<BuildingInfo>& tent) {
///         const Ref<TentPopup> popup = Open();
///         if (popup) popup->Set(tent);
///         return popup;
///     }
template <class T>
class SinglePopup : public PopupBase {
public:
    static inline Ref<T> instance;  // the open one, or none

    /// Closes the open one, if any. To end the popup whose code runs write Close(): an action that it called
    /// may have opened the next one.
    static void DestroyPopup() {
        if (instance) instance->Close();
    }

    void Close() override {
        PopupBase::Close();
        if (instance == Ref<SinglePopup>(this)) instance = nullptr;
    }

protected:
    /// Takes the place of the open one; none when there is no template.
    static Ref<T> Open(PopupEntry entry = {}) {
        DestroyPopup();
        instance = PopupBase::Open<T>(entry);
        return instance;
    }
};

}  // namespace rovane
