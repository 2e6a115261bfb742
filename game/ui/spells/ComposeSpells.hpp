/*
 * Declares the one call that registers the spell screens and the field caster.
 */
#pragma once

namespace Quillmere {

class Services;

void ComposeSpells(Services& services);

} // namespace Quillmere
