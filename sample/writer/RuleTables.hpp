/*
 * Offers an overload of Encode for each kind of table, so that the type of the record alone picks
 * the layout; the bytes come back as a Data of their own.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/rules/EncampData.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/rules/TravelTables.hpp"

namespace Quillmere::Sample {

Data Encode(const MovementData&);
Data Encode(const FilterData&);
Data Encode(const DetectData&);
Data Encode(const EncampData&);
Data Encode(const FullMapPositions&);
Data Encode(const FullMapTowns&);
Data Encode(const TeleportDestinationSet&);
Data Encode(const GridData&);
Data Encode(const TrapData&);

} // namespace Quillmere::Sample
