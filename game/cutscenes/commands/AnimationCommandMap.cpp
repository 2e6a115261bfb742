/*
 * Finds the function for a frame command by the command's exact type and runs it. All builds the
 * one shared table on first use by letting each family add its rows. If two families set the same
 * type, the later one wins.
 */
#include "game/cutscenes/commands/AnimationCommandMap.hpp"

#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

static std::string LineOf(const FrameCommand& command)
{
    using namespace FrameCommands;
    if (const auto* palette = dynamic_cast<const LoadPaletteResource*>(&command))
        return "Filename=" + palette->Filename;
    const bool isInstant = dynamic_cast<const ScreenTransitionInstant*>(&command) ||
                           dynamic_cast<const ScreenTransitionInstant5*>(&command);
    return command.ToText() + (isInstant ? " (instant style — no visible wipe)" : "");
}

const AnimationCommandMap& AnimationCommandMap::All()
{
    static const AnimationCommandMap map = [] {
        AnimationCommandMap all;
        for (const auto add : {AddAreas, AddImages, AddFiles, AddColors, AddWipes, AddSounds, AddWords})
            add(all);
        return all;
    }();
    return map;
}

Task<> AnimationCommandMap::Run(FrameCommandPtr command, CutsceneState& state) const
{
    static const Logger logger("AnimationCommandMap");
    if (!command)
        return {};
    // typeid needs a reference to the object to give its real type rather than that of the
    // pointer.
    const FrameCommand& known = *command;
    const auto row = _rows.find(typeid(known));
    // A command without a row is skipped silently, just like a null one.
    if (row == _rows.end())
        return {};
    // Repeated frames aren't logged again, but their commands still run.
    if (!state.IsRepeating)
        logger.LogDebug("Running frame command: {Args}", LineOf(known));
    return row->second(known, state);
}

} // namespace Quillmere
