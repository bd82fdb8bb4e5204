#pragma once

#include <string>
#include <string_view>

/// A folder of downloaded things that are trusted for their digests. Beside each lies a ".hash" file with the digest of
/// its version. Names that lead out of the folder are refused.
class AbstractCache {
public:
    explicit AbstractCache(std::string rootPath);
    virtual ~AbstractCache() = default;

    const std::string& RootPath() const { return _rootPath; }
    void Clear();
    bool IsVersionCached(const std::string& name, std::string_view hash) const;
    /// The answer is false, and nothing has changed, when the data do not have this MD5 digest or could not be stored.
    bool Add(const std::string& name, const std::string& hash, std::string_view data);
    void Delete(const std::string& name);

protected:
    /// The answer is false when the cache cannot take the data. An exception tells why, here and in the next function.
    virtual bool OnAddData(const std::string& name, std::string_view data) = 0;
    virtual void OnDelete(const std::string& name) = 0;

private:
    std::string GetHashPath(const std::string& name) const { return _rootPath + '/' + name + ".hash"; }
    bool CheckName(const std::string& name) const;

    std::string _rootPath;
};
