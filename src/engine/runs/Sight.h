#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Object.h"

/// What a player would see and reach, for scripted runs.
namespace rovane::Sight {

/// Active objects of this name, or at the end of this path ("FinishGroup/YesBtn"), in the order of the tree.
/// Copies of a template answer to its name, too.
std::vector<Ref<Object>> FindAll(std::string_view path);
/// The first of them that is on screen, or none.
Ref<Object> Find(std::string_view path);

/// The screen point in the middle of what can be touched or seen of it; none outside the screen.
std::optional<Vec2> GetMiddle(const Object& object);
/// Where the main camera shows a place in the world; none outside the screen.
std::optional<Vec2> FindInWorld(Vec3 place);
float GetPixelsPerUnit();                               // of the canvas
bool IsBelow(const Object& object, const Object& top);  // in the tree, or the same
/// It rises, slides in or leaves, with all that it stands on: what it covers meanwhile is seen again at once.
bool IsPassing(const Object& object);
/// The next tap takes it away, or a moment: what it covers can wait. Its template says so by the tag "Brief".
bool IsBrief(const Object& object);
/// On a map that the player has dragged or zoomed: he can move it out from under whatever lies on the screen.
bool IsMovedByPlayer(const Object& object);
/// What takes the touch at this point in its place, or "" when the object gets it itself.
std::string FindCover(const Object& object, Vec2 point);
/// A button whose taps lead nowhere: maybe its `OnClick` is described nowhere.
bool IsDeaf(const Object& object);

/// The texts that labels show now, one after another.
std::vector<std::string> GetTexts();
/// The same for a message: what somebody would read on the screen.
std::string Describe();

}  // namespace rovane::Sight
