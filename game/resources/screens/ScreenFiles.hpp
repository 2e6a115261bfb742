#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

class IResourceProvider;

/// The old files that a screen is made of.
struct ScreenFiles {
    std::string Template;   // REQ_*.DAT
    std::string Labels;     // LBL_*.DAT; empty for none
    std::string Form;       // IN_*.DAT; empty for none
    std::string Background; // *.SCX; empty for none
};
BOOST_DESCRIBE_STRUCT(ScreenFiles, (), (Template, Labels, Form, Background))

/// The files of each screen, by its class name. "CombatCastScreen" is CastScreen in a fight.
///
/// data/screens.json lists them, because the old game doesn't say which template a screen uses. When the player's copy
/// lacks a template, another one with the buttons that the screen needs takes its place.
std::map<std::string, ScreenFiles> FindScreenFiles(const IResourceProvider& files);

} // namespace Quillmere
