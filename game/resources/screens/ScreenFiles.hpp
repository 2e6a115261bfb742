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

/// The files of all screens, by the names of their classes. CombatCastScreen is what CastScreen shows in a fight.
///
/// The old game doesn't say which template belongs to most screens. data/screens.json names them; one that this copy
/// of the game lacks is found by the buttons that it must have.
std::map<std::string, ScreenFiles> FindScreenFiles(const IResourceProvider& files);

} // namespace Quillmere
