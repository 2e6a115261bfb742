#pragma once

#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

/// Talks about prices in the old game's dialogues.
namespace Quillmere::PriceTalk {

struct Subject {
    int Object = 0;
    int Customer = -1; // the character who buys or sells; -1: the same as in the last dialogue
};
enum class Answer { No, Yes, Haggle };

/// The price, in groats. None, with a line in the log, when it is negative or too large for an int.
std::optional<int> Payable(std::int64_t price, const Subject& about);

/// `wording` chooses among the texts of a dialogue that has several.
Task<Answer> OfferAsync(DealTools tools, int dialog, Subject about, int groats, std::optional<int> wording = {});
/// Asks a question over which the player can't haggle. `ownWords` replace the dialogue's text.
Task<bool> AskAsync(DealTools tools, int dialog, Subject about, int groats, std::string ownWords = {});
Task<> SayAsync(DealTools tools, int dialog, Subject about, std::optional<int> wording = {});

} // namespace Quillmere::PriceTalk
