/*
 * Keeps one parsed sound bank for the whole process and reads it when first needed, at once in
 * FontOrNull or on a worker in LoadAsync. Both share the state in _bank, so a font or a failure
 * found by one also counts for the other. Prefer and ReadFrom only replace the source. They belong
 * before the first Load of a MidiSynthPlayer, which keeps the font it was built with.
 */
#include "game/audio/SoundBank.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/tasks/OnWorker.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {
constexpr std::size_t LargestBank = 1 << 30;

using Font = std::shared_ptr<const SoundFont>;

Font ReadGeneralBank()
{
    const Path file = SoundFont::GeneralBank();
    if (!std::filesystem::exists(file))
        throw Errors::NotFound(fmt::format("Soundfont resource '{}' is missing.", SoundBank::Address));
    return SoundFont::Parse(ReadFile(file, LargestBank));
}

struct Bank {
    int number = 0;
    std::function<Font()> source = ReadGeneralBank;
    std::shared_ptr<const SoundFont> font;
    std::optional<Task<std::shared_ptr<const SoundFont>>> reading; // one for all callers
    bool unusable = false;

    void Refuse(const std::exception& error)
    {
        if (!std::exchange(unusable, true))
            Logger("SoundBank")
                .LogError("Sound bank '{Resource}' is unusable, no music until the next start: {Reason}",
                          SoundBank::Address, error.what());
    }
};
constinit ProcessWide<Bank> _bank;

// A new Bank drops the old font, failure and reading; the higher number tells a waiting LoadAsync
// that its result is out of date.
void Use(std::function<Font()> source)
{
    *_bank = Bank{.number = _bank->number + 1, .source = std::move(source)};
}
} // namespace

std::shared_ptr<const SoundFont> SoundBank::FontOrNull()
{
    if (!_bank->font && !_bank->unusable) {
        try {
            _bank->font = _bank->source();
        } catch (const std::exception& error) {
            _bank->Refuse(error);
        }
    }
    return _bank->font;
}

Task<std::shared_ptr<const SoundFont>> SoundBank::LoadAsync()
{
    while (!_bank->font && !_bank->unusable) {
        const int number = _bank->number; // the bank may be replaced meanwhile
        try {
            if (!_bank->reading)
                _bank->reading = OnWorker([source = _bank->source](const std::stop_token&) { return source(); });
            const auto reading = *_bank->reading;
            auto font = co_await reading;
            // A font that FontOrNull has set during the wait is kept. A result for number 0 is
            // dropped when the bank is at 1 by now, and the loop reads the new source.
            if (number == _bank->number && !_bank->font)
                _bank->font = std::move(font);
        } catch (const Errors::Cancelled&) {
            // Cancelling says nothing about the bank, so it isn't marked unusable.
            throw;
        } catch (const std::exception& error) {
            if (number == _bank->number)
                _bank->Refuse(error);
        }
    }
    co_return _bank->font;
}

void SoundBank::Prefer(const Path& file)
{
    // The source before this one is the fallback: after Prefer(a) and Prefer(b), b is tried, then
    // a, then the general bank.
    const auto load = [file, usual = _bank->source] {
        try {
            return Font(SoundFont::Parse(ReadFile(file, LargestBank)));
        } catch (const std::exception& error) {
            Logger("SoundBank").LogError("Override {Path} skipped: {Reason}", file.string(), error.what());
        }
        return usual();
    };
    Use(load);
}

void SoundBank::ReadFrom(std::function<std::vector<std::byte>()> source)
{
    // There is no fallback here: if this source fails, the bank is unusable.
    Use([source = std::move(source)] { return SoundFont::Parse(source()); });
}

} // namespace Quillmere
