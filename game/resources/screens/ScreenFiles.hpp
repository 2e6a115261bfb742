#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

class IResourceProvider;

/// How a screen came to a file.
enum class Choice {
    Named,   // this is known for certain
    Found,   // its content or its name fits best
    StandIn, // it serves because the copy lacks the screen's own
};
BOOST_DESCRIBE_ENUM(Choice, Named, Found, StandIn)

/// The files that a screen is made of.
struct ScreenFiles {
    std::string Template;   // any .DAT of the old game, or one of the PlainTemplates; empty when there is none
    std::string Labels;     // LBL_*.DAT; empty for none
    std::string Form;       // IN_*.DAT; empty for none
    std::string Background; // *.SCX; empty for none
    std::map<std::string, Choice> Choices; // by the names above
};
BOOST_DESCRIBE_STRUCT(ScreenFiles, (), (Template, Labels, Form, Background, Choices))

/// The files of each screen, by its class name. "CombatCastScreen" is CastScreen in a fight.
///
/// The old game doesn't say which template most of its screens use, only what their buttons do: data/screens.json lists
/// that. Templates that fit best are given away first, one to each screen. Only the title may share one, that of the
/// game's menu.
std::map<std::string, ScreenFiles> FindScreenFiles(const IResourceProvider& files);

/// Lines that say which files the screens take, and how sure that is: other templates may fit, too. If none fits a
/// screen, the buttons of all templates follow. Somebody who knows the old game can tell the right one, and name it in
/// data/screens.json.
std::vector<std::string> DescribeScreenFiles(const std::map<std::string, ScreenFiles>& screens,
                                             const IResourceProvider& files);

} // namespace Quillmere
