#pragma once

#include <string>

namespace rovane {

/// Where `Files` stands. Without a data folder of its own the game gets an empty one that ends with the Host.
class Folders {
public:
    Folders() = default;
    Folders(const Folders&) = delete;
    Folders& operator=(const Folders&) = delete;
    ~Folders();

    const std::string& GetData();
    void SetData(const std::string& folder);  // made if missing
    bool IsPassing() const { return data.empty() || isPassing; }
    std::string GetPackaged() const;

private:
    std::string data;
    bool isPassing = false;
};

}  // namespace rovane
