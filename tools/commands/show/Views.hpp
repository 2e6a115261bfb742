/*
 * Declares an overload of View for each kind of record that can be shown, so the type of the
 * record picks the writer at compile time. Each reads its record through a const reference and
 * returns the finished text, which leaves printing to the caller. A new kind of record needs its
 * own overload here.
 */
#pragma once

#include "game/records/KeywordList.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/sounds/AudioResource.hpp"
#include "tools/commands/show/GameWords.hpp"

/// Writes records as text for people.
namespace Quillmere::Tools {

/// Writes each talk as a tree.
std::string View(const Dialog&, const GameWords&);
std::string View(const BookResource&, const GameWords&);
std::string View(const AnimationResource&, const GameWords&);
std::string View(const AnimatorResource&, const GameWords&);
std::string View(const GdsScene&, const GameWords&);
std::string View(const CreditsData&, const GameWords&);
std::string View(const UserInterface&, const GameWords&);
std::string View(const LabelSet&, const GameWords&);
std::string View(const InputForm&, const GameWords&);
std::string View(const KeywordList&, const GameWords&);
// The words are taken so that the call looks like the others, but the text of a sound comes from
// the sound alone.
std::string View(const AudioResource&, const GameWords&);

} // namespace Quillmere::Tools
