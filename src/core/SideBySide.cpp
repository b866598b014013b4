#include "core/SideBySide.h"

#include <new>
#include <vector>

namespace rovane {

namespace {

constexpr std::size_t Line = 64;            // see Fetch.h
constexpr std::size_t BlockSize = 1 << 18;  // the system gives its pages only as they are used
constexpr std::size_t Largest = 1 << 13;

#ifdef __SANITIZE_ADDRESS__
constexpr bool IsWatched = true;  // what is used after its end is seen only in memory of its own
#else
constexpr bool IsWatched = false;
#endif

struct Shelf {
    std::vector<void*> free;
    char *next = nullptr, *end = nullptr;  // of the block that is being filled
};

bool HasShelf(std::size_t size) {
    return !IsWatched && size <= Largest;
}

/// Small ones share a line, each larger one begins with its own.
std::size_t RoundUp(std::size_t size) {
    const std::size_t grain = size < Line ? 8 : Line;
    return (size + grain - 1) / grain * grain;
}

Shelf& ShelfFor(std::size_t size) {
    static auto& shelves = *new std::vector<Shelf>(Largest / 8 + 1);  // outlives all that lies there
    return shelves[size / 8];
}

}  // namespace

void* SideBySide::operator new(std::size_t size) {
    if (!HasShelf(size)) return ::operator new(size);
    size = RoundUp(size);
    Shelf& shelf = ShelfFor(size);
    if (!shelf.free.empty()) {
        void* const memory = shelf.free.back();
        shelf.free.pop_back();
        return memory;
    }
    if (shelf.next == shelf.end) {
        shelf.next = static_cast<char*>(::operator new(BlockSize, std::align_val_t(Line)));
        shelf.end = shelf.next + BlockSize / size * size;
    }
    void* const memory = shelf.next;
    shelf.next += size;
    return memory;
}

void SideBySide::operator delete(void* memory, std::size_t size) {
    if (HasShelf(size))
        ShelfFor(RoundUp(size)).free.push_back(memory);
    else
        ::operator delete(memory);
}

}  // namespace rovane
