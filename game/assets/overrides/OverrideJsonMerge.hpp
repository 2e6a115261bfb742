#pragma once

#include "engine/base/Records.hpp"

/// Changes the game's records by JSON documents of mods, which name only what they change.
namespace Quillmere::OverrideJsonMerge {

/// The record `baseline` with the changes from a mod's document. The log tells the mod's author which parts have no
/// effect. Throws Serialization when the document is no object.
Json OntoBaseline(std::string_view document, Json baseline, const TypeInfo& resource);

/// Settings for reading such documents: durations of animations may be plain numbers.
const JsonReading& Reading();

} // namespace Quillmere::OverrideJsonMerge
