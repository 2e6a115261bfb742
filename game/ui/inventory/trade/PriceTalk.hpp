#pragma once

#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

/// Speaks of money through the old game's dialogues. They get their arguments just before they are called, and what
/// they answer is read right after it.
namespace Quillmere::PriceTalk {

struct Subject {
    int Object = 0;
    int Customer = -1; // the character who asks; -1: the last one
};
enum class Answer { No, Yes, Haggle };

/// None, with a line in the log, for a price that no purse can hold or that isn't one.
std::optional<int> Payable(std::int64_t price, const Subject& about);

/// `wording` chooses among the texts of a dialogue that has several.
Task<Answer> OfferAsync(DealTools tools, int dialog, Subject about, int groats, std::optional<int> wording = {});
/// A plain question: yes or no.
Task<bool> AskAsync(DealTools tools, int dialog, Subject about, int groats);
Task<> SayAsync(DealTools tools, int dialog, Subject about, std::optional<int> wording = {});

} // namespace Quillmere::PriceTalk
