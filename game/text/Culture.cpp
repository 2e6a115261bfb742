/*
 * Takes number signs and plural rules from ICU and keeps them in Culture objects, built once per
 * name. Of starts from an invariant culture and fills it in step by step, so it can return early
 * with working defaults; Write and PluralCategory then use what it found.
 */
#include "game/text/Culture.hpp"

#include <mutex>

#include <unicode/dcfmtsym.h>
#include <unicode/plurrule.h>

namespace Quillmere {

namespace {

bool IsKnown(const icu::Locale& locale)
{
    int32_t count = 0;
    const icu::Locale* all = icu::Locale::getAvailableLocales(count);
    // Only the language is compared, so a known language passes even with a region that ICU
    // doesn't list.
    return std::any_of(all, all + count, [&](const icu::Locale& one) {
        return std::string_view(one.getLanguage()) == locale.getLanguage();
    });
}

std::string FromIcu(const icu::UnicodeString& text)
{
    std::string utf8;
    return text.toUTF8String(utf8);
}

} // namespace

const Culture& Culture::Invariant()
{
    static const Culture invariant;
    return invariant;
}

const Culture& Culture::Of(std::string_view name)
{
    // Entries of a std::map stay where they are, so references handed out earlier survive later
    // insertions. The lock covers the building too, and a culture doesn't change afterwards, so
    // callers can read it without the lock.
    static std::mutex guard;
    static std::map<std::string, Culture, std::less<>> cultures;
    const std::lock_guard lock(guard);
    if (const auto known = cultures.find(name); known != cultures.end())
        return known->second;

    // The entry is made before the language is checked, so an unknown name is kept as an invariant
    // culture and found at once next time.
    Culture& made = cultures[std::string(name)];
    icu::Locale locale(name.empty() ? "en" : std::string(name).c_str());
    UErrorCode status = U_ZERO_ERROR;
    locale.canonicalize(status); // some languages had other names: "iw" is Hebrew
    if (!IsKnown(locale))
        return made;

    made._name = locale.getName();
    std::replace(made._name.begin(), made._name.end(), '_', '-');
    const icu::DecimalFormatSymbols symbols(locale, status);
    // std::function needs a target that can be copied, which a lambda holding a unique_ptr isn't.
    const std::shared_ptr<icu::PluralRules> rules(icu::PluralRules::forLocale(locale, status));
    // On failure the culture keeps its name, but has the default signs and plural form.
    if (U_FAILURE(status))
        return made;
    made._minus = FromIcu(symbols.getConstSymbol(icu::DecimalFormatSymbols::kMinusSignSymbol));
    made._decimalPoint = FromIcu(symbols.getConstSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
    made._category = [rules](double number) { return FromIcu(rules->select(number)); };
    return made;
}

std::string Culture::OwnName(std::string_view name)
{
    const std::string code(name);
    const icu::Locale locale(code.c_str());
    if (code.empty() || !IsKnown(locale))
        return code;
    icu::UnicodeString own;
    locale.getDisplayName(locale, own);
    // The first character may take two UTF-16 units, so its end is looked up. This turns
    // "français" into "Français".
    const int32_t second = own.moveIndex32(0, 1);
    icu::UnicodeString first(own, 0, second);
    own.replace(0, second, first.toUpper(locale));
    return own.isEmpty() ? code : FromIcu(own);
}

std::string Culture::PluralCategory(double number) const
{
    return _category ? _category(number) : "other";
}

std::string Culture::Write(const TextValue& value) const
{
    if (const auto* text = std::get_if<std::string>(&value))
        return *text;
    std::string plain;
    if (const auto* whole = std::get_if<int>(&value))
        plain = fmt::to_string(*whole);
    else if (const auto* number = std::get_if<double>(&value))
        plain = fmt::to_string(*number);

    std::string written;
    // The signs are strings because they can take several bytes in UTF-8. With a decimal comma,
    // 12.5 becomes "12,5".
    for (const char sign : plain) {
        if (sign == '-')
            written += _minus;
        else if (sign == '.')
            written += _decimalPoint;
        else
            written += sign;
    }
    return written;
}

} // namespace Quillmere
