#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Tells the player something: as a conversation where there is one of that name, else in a passing message.
class MessagePopupHelper final : public Component {
public:
    std::string Message;  // the name of a conversation, or a text's key
    float ShowTime = 2;
    EventList onEnd;

    void ShowPopup();

    static void Describe(Class<MessagePopupHelper>& c);

private:
    Routine EndRoutine();
};

}  // namespace rovane
