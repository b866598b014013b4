#include "core/SideBySide.h"

#include <memory_resource>

namespace rovane {

namespace {

std::pmr::memory_resource& GetPool() {
#ifdef __SANITIZE_ADDRESS__
    return *std::pmr::new_delete_resource();  // what is used after its end is seen only in memory of its own
#else
    // Outlives all that lies there.
    static auto& pool = *new std::pmr::unsynchronized_pool_resource({0, 1 << 13});
    return pool;
#endif
}

std::size_t GetAlignment(std::size_t size) {
    return size % 16 ? 8 : 16;  // a type's size is a multiple of its alignment
}

}  // namespace

void* SideBySide::operator new(std::size_t size) {
    return GetPool().allocate(size, GetAlignment(size));
}

void SideBySide::operator delete(void* memory, std::size_t size) {
    GetPool().deallocate(memory, size, GetAlignment(size));
}

}  // namespace rovane
