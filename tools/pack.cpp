#include <cstdio>
#include <stdexcept>

#include "engine/resources/Packer.h"

/// pack CONTENT OUT: writes the content packs and the manifests of their servers.
int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: %s CONTENT OUT\n", arguments[0]);
        return 2;
    }
    try {
        std::printf("%d packs in %s\n", rovane::WritePacks(arguments[1], arguments[2]), arguments[2]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
