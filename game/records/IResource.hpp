#pragma once

#include <concepts>
#include <string>

namespace Quillmere {

/// The kinds of old files, by their endings.
enum class ResourceType {
    ADS,
    BMX,
    BOK,
    CREATURE,
    CURSOR,
    DAT,
    DDX,
    DEF,
    FNT,
    GDS,
    LBL,
    MON,
    OVL,
    PAL,
    REF,
    REQ,
    RMP,
    SCX,
    SHP,
    SND,
    TBL,
    TTM,
    WLD,
};

/// What every record of an old file has: its kind, and the key under which it was asked for.
template <class T>
concept IResource = requires(T record) {
    { T::Type } -> std::convertible_to<ResourceType>;
    { record.Id } -> std::convertible_to<std::string>;
};

} // namespace Quillmere
