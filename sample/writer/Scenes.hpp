#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/locations/GdsScene.hpp"

/// Writes town scenes, cut-scenes and books.
namespace Quillmere::Sample {

Data EncodeTownScene(const GdsScene&);
/// Knows the words IF, AND, ELSE, END IF, START, CONTINUE and STOP.
Data EncodeScripts(const AnimatorResource&);
Data EncodeAnimation(const AnimationResource&);
Data EncodeBook(const BookResource&);

} // namespace Quillmere::Sample
