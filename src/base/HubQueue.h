#pragma once

namespace rovane {

/// What waits for the player to come home: a battle that was left, boxes, his name, news and the tutorial.
/// Shows the first of them. Whatever it shows changes the player's data, and asks for this again at its end:
/// see BaseMapScreen::CheckOnActiveScreen.
void RunHubQueue();
/// The player turns to another screen, perhaps led there by a lesson. If he comes back and has not done it,
/// he could not, or wants to get stronger first: then the base is his, until he has what he lacked,
/// or else until he has driven out.
void LeaveHub();
/// He is on his way to the map without being led there: the guide takes it for done.
void SetOut();

}  // namespace rovane
