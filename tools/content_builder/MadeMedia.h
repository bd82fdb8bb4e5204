#pragma once

#include <functional>
#include <set>
#include <string>

/// Keeps pictures and sounds in a folder, each under what it was made of and by whom, so that it is made once.
class MadeMedia final {
public:
    /// Makes one that keeps nothing.
    MadeMedia() = default;
    /// `maker` tells programs apart that may paint the same recipe otherwise.
    MadeMedia(std::string folder, std::string maker);
    /// Reads what the last program has left there that went to its end.
    static MadeMedia LeftIn(const std::string& folder);

    std::string Make(const std::string& source, const std::function<std::string()>& make);
    /// Removes whatever was not asked for.
    void Finish();

    static constexpr const char* MAKER_FILE = "maker";

private:
    std::string _folder;
    std::string _maker;
    std::set<std::string> _used; ///< The files by their paths.
};
