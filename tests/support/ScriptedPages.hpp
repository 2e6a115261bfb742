#pragma once

#include "game/dialogue/IDialogPages.hpp"

#include <deque>

namespace Quillmere {

/// Stands in for a dialogue's pages and for the player: writes each page down and picks answers by their words. A page
/// takes a frame. When no words are left it picks the last answer, as Escape does.
class ScriptedPages final : public IDialogPages, public OwnsFlows {
public:
    explicit ScriptedPages(std::deque<std::string> picks = {}) : picks(std::move(picks)) {}

    Task<int> ShowEntryCore(DialogPage page, CancelToken token) override;
    Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) override;

    /// Each page as a text without emphasis: "Caraway: Sit, sit. [beds] [Farewell]".
    std::vector<std::string> shown;
    std::vector<DialogPage> pages;
    std::deque<std::string> picks;

private:
    void Note(const DialogPage& page);
};

} // namespace Quillmere
