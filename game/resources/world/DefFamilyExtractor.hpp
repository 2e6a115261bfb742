/*
 * Declares one template that reads a definition file into a DefFamilyFile of a given entry type,
 * and lists the entry types a caller can ask for. The caller has to name the type, as in
 * Extract<DefZoneEntry>(id, stream), since the arguments don't tell it. Both lists below hold the
 * same nine types, so a new one goes into each.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/world/DefFamily.hpp"

namespace Quillmere::DefFamilyExtractor {

/// The nine definition files of a zone's triggers. One whose length doesn't fit its count throws InvalidData.
template <class Entry>
DefFamilyFile<Entry> Extract(std::string_view id, Stream& resourceStream);

// The template has no body here, so each line promises an instance that one source file has to
// provide; a call fails to link without it.
extern template DefFamilyFile<DefBkgrEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefBlocEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefCombEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefDialEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefDisaEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefEnabEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefTownEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefTrapEntry> Extract(std::string_view, Stream&);
extern template DefFamilyFile<DefZoneEntry> Extract(std::string_view, Stream&);

} // namespace Quillmere::DefFamilyExtractor

namespace Quillmere {

// Has the files that include this header share one instance instead of making their own.
extern template const TypeInfo& TypeOf<DefFamilyFile<DefBkgrEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefBlocEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefCombEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefDialEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefDisaEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefEnabEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefTownEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefTrapEntry>>();
extern template const TypeInfo& TypeOf<DefFamilyFile<DefZoneEntry>>();

} // namespace Quillmere
