/*
 * Checks the finished cut-scenes and collects what is wrong as lines of text. One check follows
 * scripts to the animation they play and looks up the scenes they start. The other asks a
 * FrameNeeds what each command of each frame lacks, then compares the commands it met with the
 * list of command codes. FrameNeeds remembers the chosen slot and the pictures loaded, so it must
 * get the commands of one animation in their order.
 */
#include "game/records/ImageSet.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "sample/talk/Talks.hpp"
#include "sample/writer/Check.hpp"

#include <charconv>
#include <set>

namespace Quillmere::Sample {

namespace {

// Scripts start scenes that are there
CHECKS(Scripts)
{
    constexpr std::string_view start = "START scene_";
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        if (!name.ends_with(".ADS"))
            continue;
        const auto animator = folder.files->GetResource<AnimatorResource>(name);
        // Only the first file is looked at, and there must be one.
        const std::string& file = animator->ResourceFiles.front().Name;
        // Without the file there are no tags to compare with, so it is reported once and its
        // scripts are skipped.
        if (!folder.files->CanProvideResource(file)) {
            found.faults.push_back(fmt::format("{}: plays {}, which isn't there", name, file));
            continue;
        }
        const auto animation = folder.files->GetResource<AnimationResource>(file);
        for (const AnimatorScript& script : animator->Animations) {
            // Stepping past the words just found lets the next search go on behind them. The
            // number ends at the first character that isn't a digit, so "START scene_12" before a
            // line break gives 12.
            for (std::size_t at = 0; (at = script.Script.find(start, at)) != std::string::npos;) {
                at += start.size();
                int scene = 0;
                std::from_chars(&script.Script[at], script.Script.data() + script.Script.size(), scene);
                if (!animation->Tags.contains(scene))
                    found.faults.push_back(fmt::format("{}: {} has no scene {}", name, file, scene));
            }
        }
    }
}

/// Follows which files and pictures the frames of an animation need.
class FrameNeeds {
public:
    // Keeps references, so the folder and the animation must outlive this object.
    FrameNeeds(const CheckedFolder& folder, const AnimationResource& animation)
        : _files(*folder.files), _animation(animation), _talks(_files)
    {
    }

    /// Names what a command needs and doesn't find.
    std::optional<std::string> Missing(const FrameCommand& command)
    {
        using namespace FrameCommands;
        // Comes before the rest, so that LoadImageResource below loads only a file that can be
        // provided.
        for (const FrameCommand::ConstValue& value : command.Values())
            if (const auto* file = std::get_if<const std::string*>(&value); file && !_files.CanProvideResource(**file))
                return **file;
        // Slot and load commands only update the state for later ones. A picture's number is
        // tested if its slot has been loaded: with 5 pictures, 0 to 4 pass, and a negative number
        // turns into a huge one and is reported.
        if (const auto* slot = dynamic_cast<const SelectImageSlot*>(&command))
            _slot = slot->SlotNumber;
        else if (const auto* images = dynamic_cast<const LoadImageResource*>(&command))
            _images[_slot] = _files.GetResource<ImageSet>(images->Filename)->Images.size();
        else if (const auto* image = dynamic_cast<const DrawImageBase*>(&command);
                 image && _images.contains(image->ImageSlot) &&
                 static_cast<std::size_t>(image->ImageNumber) >= _images[image->ImageSlot])
            return fmt::format("image {}", image->ImageNumber);
        else if (const auto* sound = dynamic_cast<const PlaySound*>(&command);
                 sound && !_files.CanProvideResource(std::to_string(sound->SoundId)))
            return fmt::format("sound {}", sound->SoundId);
        else if (const auto* jump = dynamic_cast<const GotoFrame*>(&command);
                 jump && !_animation.Tags.contains(jump->NextFrame))
            return fmt::format("scene {}", jump->NextFrame);
        else if (const auto* dialog = dynamic_cast<const DialogCommand*>(&command); dialog && dialog->Dialog16Id > 0) {
            constexpr int opensBook = 2;
            // With an Arg2 of 2, id 7 asks for the file C07.BOK. Otherwise the id is added to
            // DialogIdBase and must be found among the talks.
            const int id = dialog->Dialog16Id;
            const std::string book = fmt::format("C{:02}.BOK", id);
            if (dialog->Arg2 == opensBook)
                return _files.CanProvideResource(book) ? std::nullopt : std::optional(book);
            if (!_talks.Find(TtmExtractor::DialogIdBase + id))
                return fmt::format("dialogue {}", TtmExtractor::DialogIdBase + id);
        }
        return std::nullopt;
    }

private:
    // Must stay before _talks, which is built from it, as members are set up in the order of their
    // declaration.
    const IResourceProvider& _files;
    const AnimationResource& _animation;
    Talks _talks;
    int _slot = 0;
    std::map<int, std::size_t> _images; // the number of pictures in each slot
};

// Frames find what they ask for, and each command is shown somewhere
CHECKS(FrameCommands)
{
    std::set<std::string> shown;
    // Cuts off the values at the first bracket, so that commands with different values share one
    // name.
    const auto nameOf = [](const FrameCommand& command) {
        const std::string text = command.ToText();
        return text.substr(0, text.find('('));
    };
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        if (!name.ends_with(".TTM"))
            continue;
        const auto animation = folder.files->GetResource<AnimationResource>(name);
        // New for each animation, so that slots and pictures don't carry over to the next.
        FrameNeeds needs(folder, *animation);
        for (const Frame& frame : animation->Frames) {
            for (const FrameCommandPtr& command : frame.Commands) {
                // Noted before the test, so a command counts as shown even if something it needs
                // is missing.
                shown.insert(nameOf(*command));
                if (const auto missing = needs.Missing(*command))
                    found.faults.push_back(fmt::format("{}: there is no {} for {}", name, *missing, command->ToText()));
            }
        }
    }
    // Has to wait until the animations have all been read, as a command may be used in any of
    // them.
    for (const TtmExtractor::CommandCode& code : TtmExtractor::CommandCodes())
        if (const std::string name = nameOf(*code.Make()); !shown.contains(name))
            found.faults.push_back(fmt::format("G_MISC.TTM: no scene shows {}", name));
}

} // namespace

} // namespace Quillmere::Sample
