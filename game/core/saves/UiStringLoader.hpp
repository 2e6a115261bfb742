#pragma once

#include "engine/tasks/Task.hpp"
#include "game/combat/view/CombatPanelLayout.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;
class LanguagePack;

/// What players and translators may lay over the interface, put into force when a game is loaded: its texts, and the
/// columns of the panels in fights.
namespace UiStringLoader {

/// The texts of `uistrings.json` count before those of the language. Without resources there are no such files.
Task<> InstallAsync(IResourceProviderService* resources, std::shared_ptr<const LanguagePack> language, Logger logger);

/// As `combatpanels.json` says, if there is one.
Task<CombatPanelLayout> LoadPanelLayoutAsync(IResourceProviderService* resources);
/// A document that can't be read changes nothing; a column that isn't in pixels stays where it was.
CombatPanelLayout ReadPanelLayout(std::string_view json);

} // namespace UiStringLoader

} // namespace Quillmere
