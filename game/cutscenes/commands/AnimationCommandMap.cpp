#include "game/cutscenes/commands/AnimationCommandMap.hpp"

#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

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
    const FrameCommand& known = *command;
    const auto row = _rows.find(typeid(known));
    if (row == _rows.end())
        return {};
    if (!state.IsRepeating)
        logger.LogDebug("Running frame command: {Args}", known.ToText());
    return row->second(known, state);
}

} // namespace Quillmere
