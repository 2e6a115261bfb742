#pragma once

#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

/// Where a dialogue is shown, when that decides how it looks.
struct DialogContext {
    bool InGameContextActive = false;
    bool FullScreenFlag1Active = false;
    bool FullScreenFlag2Active = false;

    static constexpr DialogContext None() { return {}; }

    bool operator==(const DialogContext&) const = default;
};
BOOST_DESCRIBE_STRUCT(DialogContext, (), (InGameContextActive, FullScreenFlag1Active, FullScreenFlag2Active))

namespace DialogTypeResolver {

/// The row of the style table, 0 to 6. What the entry asks for wins, then its speaker, then the place.
int ResolveEffectiveStyleId(const DialogContext&, std::uint8_t sourceDialogType, int actorNumber);
int ResolveEffectiveStyleId(const DialogContext&, const DialogEntry&);

} // namespace DialogTypeResolver

} // namespace Quillmere
