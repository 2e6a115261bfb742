/*
 * Builds a dialogue from arbitrary bytes and plays it in a sample game. ReadDialog turns the bytes
 * into entries that point at each other, ScriptedResources serves them as a file, and Restless
 * answers in the player's place until the talk ends or gets too long. Afterwards the session must
 * still be in a sound state.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/resources/dialogue/DialogActionFactory.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

namespace {

/// Makes a dialogue out of any bytes.
Dialog ReadDialog(std::span<const std::byte> data)
{
    // Action numbers are taken modulo this, so every byte picks one from 0 to 25.
    constexpr int kindsOfActions = 26;
    Stream stream = Stream::Over(data);
    BinaryReader reader(stream);
    Dialog dialog;
    while (!reader.AtEnd()) {
        // Entries count from 1, and the number serves as offset, key and id, so a branch can reach
        // an entry by its number alone.
        const int number = static_cast<int>(dialog.Entries.size()) + 1;
        DialogEntry entry{.Offset = number,
                          .Key = fmt::format("base:ddx:dial_z00:{}", number),
                          .Id = static_cast<std::uint32_t>(number)};
        // Bit 0 asks for a text, bits 1 and 2 count the actions, bits 3 and 4 the branches. The
        // first seed's 0x0B means a text, one action and one branch; 0x0E means no text, three
        // actions and one branch.
        const int size = reader.U8(); // length of the text, and how many actions and branches follow
        if ((size & 1) != 0)
            entry.Text = "@0 sees a @1 and @2s, says @.";
        entry.ActorNumber = reader.U8();
        entry.Flags = static_cast<DialogEntryFlags>(reader.U16());
        for (int i = 0; i < (size >> 1 & 3); i++)
            entry.Actions.push_back(DialogActionFactory::Build(reader.U8() % kindsOfActions, reader));
        for (int i = 0; i < (size >> 3 & 3); i++) {
            const int key = reader.U16(), value = reader.U16(), target = reader.U8();
            // Targets below 128 are entries of this file, which need not exist. Others lose 128
            // and get the top bit set: 129 becomes 0x80000001 with the key base:dialog:1.
            const bool isInFile = target < 128;
            auto branch = DialogBranchFactory::Build(entry.Has(DialogEntryFlags::ChoiceMenu), key, value, value,
                                                     isInFile ? target : (target - 128) | 0x80000000u);
            branch->TargetKey =
                isInFile ? fmt::format("base:ddx:dial_z00:{}", target) : fmt::format("base:dialog:{}", target - 128);
            entry.Branches.push_back(branch);
        }
        dialog.Entries.push_back(std::move(entry));
    }
    return dialog;
}

/// Picks the answers in turn, and leaves when a talk gets too long.
class Restless final : public IDialogPages, public OwnsFlows {
public:
    Task<int> ShowEntryCore(DialogPage page, CancelToken) override
    {
        constexpr int patience = 30;
        // Branches can form a loop, so the 31st page ends the talk by cancelling it.
        if (++_pages > patience)
            throw Errors::Cancelled();
        // The counter has already gone up, so with two choices the first page picks the second one
        // and the next page the first. A page without choices gives -1.
        co_return page.Choices.empty() ? -1 : page.Choices[_pages % page.Choices.size()].Value;
    }
    Task<bool> AcceptOrCancelAsync(DialogPage, CancelToken) override { co_return true; }

private:
    std::size_t _pages = 0;
};

} // namespace

FUZZ(Talks, "talks",
     {Bytes({0x0B, 8, 0,    2, 2, 63, 2,  1, 0, 1, 0, 0,  0, 44, 1, 0,
             0,    2, 0x13, 0, 0, 4,  45, 1, 0, 0, 1, 46, 1, 0,  0, 129}),
      Bytes({0x0E, 0, 0,   0, 17, 2,  0,  1, 0, 2, 0, 0, 0, 7, 8, 0, 6, 0,
             6,    0, 100, 0, 13, 16, 14, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2})},
     [] {
         GameSession session;
         BeginSampleGame(session);
     })
{
    const auto session = std::make_shared<GameSession>();
    BeginSampleGame(*session);
    const auto resources = std::make_shared<ScriptedResources>();
    // The name has to fit the dial_z00 in the keys that ReadDialog makes.
    resources->Serve("DIAL_Z00.DDX", ReadDialog(data));
    const auto dialogs = std::make_shared<DialogManager>(session, resources, std::make_shared<Restless>());
    try {
        // Starts at the first entry, whose id is 1.
        FrameLoop::Current().Finish(dialogs->ShowById(1, {}));
    } catch (const Errors::Cancelled&) {
    }
    // Holds for cancelled talks as well: no dialogue still counted as playing, no negative gold
    // and at least one active member.
    if (session->Talk.DialogsPlaying != 0 || session->Progress.PartyGold < 0 ||
        session->Marching.ActivePartyIndices.empty())
        throw std::logic_error("the game is another one after the talk");
}
