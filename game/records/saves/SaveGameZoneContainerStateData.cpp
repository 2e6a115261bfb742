/*
 * Defines the special members and the comparison of SaveGameZoneContainerStateData where the entry
 * type is complete. Its header only declares that type, and the vector's copying, destruction and
 * comparison need it whole.
 */
#include "game/records/saves/SaveGameZoneContainerStateData.hpp"

#include "game/records/saves/SaveGameZoneContainerData.hpp"

namespace Quillmere {

using All = SaveGameZoneContainerStateData;

All::SaveGameZoneContainerStateData() = default;
All::SaveGameZoneContainerStateData(const All&) = default;
All::SaveGameZoneContainerStateData(All&&) noexcept = default;
All& All::operator=(const All&) = default;
All& All::operator=(All&&) noexcept = default;
All::~SaveGameZoneContainerStateData() = default;
bool All::operator==(const All&) const = default;

} // namespace Quillmere
