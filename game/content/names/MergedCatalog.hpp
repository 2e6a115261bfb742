#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// An item or other content, which a mod can replace by an entry with the same key.
template <class T>
struct ContentEntry {
    std::string Key; // see ContentKey
    T Value;

    bool operator==(const ContentEntry&) const = default;
};

template <class T>
struct ContentSource {
    std::string SourceName; // "base:objinfo", "mod:herbs:objinfo"
    std::vector<ContentEntry<T>> Entries;
};

/// An item or other content that a later source, such as a mod, has replaced.
struct KeyOverride {
    std::string Key;
    std::string FromSource;
    std::string ToSource;

    bool operator==(const KeyOverride&) const = default;
};
BOOST_DESCRIBE_STRUCT(KeyOverride, (), (Key, FromSource, ToSource))

/// The entry that counts for each key when several sources have one.
template <class T>
class MergedCatalog {
public:
    struct Winner {
        std::string Key;
        T Value;
        std::string SourceName;

        bool operator==(const Winner&) const = default;
    };

    /// The last entry of a key wins: that of the last source, and the last one within it.
    explicit MergedCatalog(std::span<const ContentSource<T>> orderedSources)
    {
        for (const ContentSource<T>& source : orderedSources) {
            for (const ContentEntry<T>& entry : source.Entries)
                Add(source.SourceName, entry);
        }
    }

    const std::vector<Winner>& Entries() const { return _entries; } // in the order in which their keys first appeared
    const std::vector<KeyOverride>& Overrides() const { return _overrides; }
    /// Null when no source has the key.
    const T* TryGet(std::string_view key) const
    {
        const auto found = _places.find(key);
        return found == _places.end() ? nullptr : &_entries[found->second].Value;
    }

private:
    void Add(const std::string& sourceName, const ContentEntry<T>& entry)
    {
        const auto [place, isNew] = _places.try_emplace(entry.Key, _entries.size());
        if (isNew) {
            _entries.push_back({entry.Key, entry.Value, sourceName});
            return;
        }
        Winner& winner = _entries[place->second];
        _overrides.push_back({entry.Key, winner.SourceName, sourceName});
        winner.Value = entry.Value;
        winner.SourceName = sourceName;
    }

    std::vector<Winner> _entries;
    std::vector<KeyOverride> _overrides;
    std::map<std::string, std::size_t, std::less<>> _places;
};

} // namespace Quillmere
