#pragma once

#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

/// Where a dialogue is shown, which can decide its style.
struct DialogContext {
    bool InGameContextActive = false;
    bool FullScreenFlag1Active = false;
    bool FullScreenFlag2Active = false;

    static constexpr DialogContext None() { return {}; }

    bool operator==(const DialogContext&) const = default;
};
BOOST_DESCRIBE_STRUCT(DialogContext, (), (InGameContextActive, FullScreenFlag1Active, FullScreenFlag2Active))

namespace DialogTypeResolver {

/// Returns a row of DialogStyleTable. The context counts only for entries without a type and without an actor.
int ResolveEffectiveStyleId(const DialogContext&, std::uint8_t sourceDialogType, int actorNumber);
int ResolveEffectiveStyleId(const DialogContext&, const DialogEntry&);

} // namespace DialogTypeResolver

} // namespace Quillmere
