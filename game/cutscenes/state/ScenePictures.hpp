#pragma once

#include "game/cutscenes/state/ResourceSet.hpp"

namespace Quillmere {

struct IndexedTexture;

/// The sets of pictures from which a scene draws, by the slots that commands name.
class ScenePictures {
public:
    explicit ScenePictures(std::shared_ptr<ResourceSet> resources) : _resources(std::move(resources)) {}

    int Slot = 0; // the one that is filled next

    void Fill(std::string file) { _files[Slot] = std::move(file); }
    void Empty() { _files.erase(Slot); }
    /// Empty for none.
    std::string FileIn(int slot) const;

    /// Null when there is none.
    std::shared_ptr<const IndexedTexture> Find(int slot, int number) const;
    /// Loads a picture before a scene draws it.
    void Preload(int slot, int number) const;
    /// Whether a set has fewer pictures. Old scenes count on all the same, and nothing is drawn.
    bool IsPastTheEnd(int slot, int number) const;

private:
    const std::shared_ptr<ResourceSet> _resources;
    std::map<int, std::string> _files;
};

} // namespace Quillmere
