#include "engine/scene/Json.h"

#include <vector>

#include "engine/base/Format.h"

namespace Engine {

namespace {

/// Files that are deeper than this are no work of people, and would exhaust the stack of those who walk them.
constexpr size_t MAX_DEPTH = 200;

/// Builds the value while the text is read, so that a text cut in half leaves its first half.
class Builder final : public nlohmann::json_sax<Json> {
public:
    JsonFile Result;

    bool null() override { return Add(nullptr); }
    bool boolean(bool value) override { return Add(value); }
    bool number_integer(number_integer_t value) override { return Add(value); }
    bool number_unsigned(number_unsigned_t value) override { return Add(value); }
    bool number_float(number_float_t value, const string_t&) override { return Add(value); }
    bool string(string_t& value) override { return Add(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override
    {
        Json object = Json::object();
        object.get_ref<Json::object_t&>().reserve(16); // Growing copies all that the object holds so far.
        return Open(std::move(object));
    }
    bool start_array(size_t) override { return Open(Json::array()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }

    bool key(string_t& key) override
    {
        _key = std::move(key);
        return true;
    }

    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& error) override
    {
        const std::string_view message = error.what();
        Result.Fault = Format("{0}: {1}", Place(), message.substr(message.find("] ") + 2));
        return false;
    }

private:
    Json* Put(Json value)
    {
        if (_open.empty()) {
            Result.Root = std::move(value);
            return &Result.Root;
        }
        Json& outer = *_open.back();
        if (outer.is_object())
            return &(outer[_key] = std::move(value));
        outer.push_back(std::move(value));
        return &outer.back();
    }
    bool Add(Json value)
    {
        Put(std::move(value));
        return true;
    }
    bool Open(Json value)
    {
        if (_open.size() == MAX_DEPTH) {
            Result.Fault = Format("{0}: nested too deeply", Place());
            return false;
        }
        _keys.push_back(_key);
        _open.push_back(Put(std::move(value)));
        return true;
    }
    bool Close()
    {
        _open.pop_back();
        _key = std::move(_keys.back());
        _keys.pop_back();
        return true;
    }

    std::string Place() const
    {
        std::string place;
        for (size_t i = 0; i < _open.size(); ++i)
            if (_open[i]->is_array())
                place += Format("[{0}]", _open[i]->size());
            else
                place += Format(place.empty() ? "{0}" : ".{0}", i + 1 < _open.size() ? _keys[i + 1] : _key);
        return place;
    }

    // A container gets no sibling while it is open, so its place in memory holds.
    std::vector<Json*> _open;
    std::vector<std::string> _keys; ///< The keys under which each of these was opened.
    std::string _key;
};

} // namespace

JsonFile ReadJson(std::string_view text)
{
    Builder builder;
    Json::sax_parse(text, &builder, nlohmann::detail::input_format_t::json, /*strict=*/true, /*ignore_comments=*/true);
    return std::move(builder.Result);
}

} // namespace Engine
