/*
 * Turns JSON values into MessagePack bytes and back, with LZ4 compression for larger values. Pack
 * serializes the whole value first, cuts the plain bytes into blocks compressed one by one, and
 * frames them as an array: an extension with the uncompressed lengths, then one binary per block.
 * Unpack tells the framed forms from a plain value by their extension types, joins the inflated
 * blocks in one buffer and parses that again. Write and Read are the recursive halves that map one
 * value at a time.
 */
#include "local_server/Packing.h"

#include <algorithm>
#include <stdexcept>

#include <lz4.h>
#include <msgpack.hpp>

namespace LocalServer {
namespace {

constexpr size_t SHORTEST_COMPRESSED = 64;
constexpr size_t BLOCK_SIZE = 32768;
/// The limit for an uncompressed value. The throws of a whole match take a part of it.
constexpr size_t LARGEST_VALUE = 8 << 20;
constexpr int8_t BLOCK_ARRAY = 98;
constexpr int8_t SINGLE_BLOCK = 99;
// The extension type that MessagePack itself reserves for timestamps. As a JSON subtype it is held
// as 255, and Write casts it back to -1.
constexpr int8_t TIMESTAMP = -1;

using Packer = msgpack::packer<msgpack::sbuffer>;

// Appends one value and recurses into its members. Each call makes its own packer over the same
// buffer, so the nested output follows directly after the header of its container.
void Write(msgpack::sbuffer& buffer, const Json& value)
{
    Packer packer(buffer);
    switch (value.type()) {
    case Json::value_t::object:
        packer.pack_map(static_cast<uint32_t>(value.size()));
        for (const auto& [key, member] : value.items()) {
            packer.pack(key);
            Write(buffer, member);
        }
        break;
    case Json::value_t::array:
        packer.pack_array(static_cast<uint32_t>(value.size()));
        for (const Json& element : value)
            Write(buffer, element);
        break;
    case Json::value_t::string:
        packer.pack(value.get_ref<const std::string&>());
        break;
    case Json::value_t::boolean:
        packer.pack(value.get<bool>());
        break;
    case Json::value_t::number_integer:
        packer.pack(value.get<int64_t>());
        break;
    case Json::value_t::number_unsigned:
        packer.pack(value.get<uint64_t>());
        break;
    case Json::value_t::number_float:
        packer.pack(value.get<double>());
        break;
    case Json::value_t::binary: {
        const auto& bytes = value.get_binary();
        const auto size = static_cast<uint32_t>(bytes.size());
        // PACKED is larger than a byte, so it can't collide with an extension type that Read
        // stores. The bytes go in without a header and must form exactly one complete value, or
        // the member count of the enclosing map or array no longer fits.
        if (bytes.has_subtype() && bytes.subtype() == PACKED) {
            buffer.write(reinterpret_cast<const char*>(bytes.data()), size);
        } else if (bytes.has_subtype()) {
            packer.pack_ext(size, static_cast<int8_t>(bytes.subtype()));
            packer.pack_ext_body(reinterpret_cast<const char*>(bytes.data()), size);
        } else {
            packer.pack_bin(size);
            packer.pack_bin_body(reinterpret_cast<const char*>(bytes.data()), size);
        }
        break;
    }
    default:
        packer.pack_nil();
    }
}

Json Binary(const char* data, uint32_t size) { return Json::binary(std::vector<uint8_t>(data, data + size)); }

Json Read(const msgpack::object& value)
{
    switch (value.type) {
    case msgpack::type::BOOLEAN:
        return value.via.boolean;
    case msgpack::type::POSITIVE_INTEGER:
        return value.via.u64;
    case msgpack::type::NEGATIVE_INTEGER:
        return value.via.i64;
    case msgpack::type::FLOAT32:
    case msgpack::type::FLOAT64:
        return value.via.f64;
    case msgpack::type::STR:
        // The object only points at its characters, so they are copied here and the result
        // outlives the unpacked buffer.
        return std::string(value.via.str.ptr, value.via.str.size);
    case msgpack::type::BIN:
        return Binary(value.via.bin.ptr, value.via.bin.size);
    case msgpack::type::ARRAY: {
        Json array = Json::array();
        for (const msgpack::object& element : value.via.array)
            array.push_back(Read(element));
        return array;
    }
    case msgpack::type::MAP: {
        Json map = Json::object();
        for (const msgpack::object_kv& pair : value.via.map) {
            const Json key = Read(pair.key);
            // JSON objects need text as keys, so the integer key 5 becomes "5". When two keys end
            // up alike, the later pair wins.
            map[key.is_string() ? key.get<std::string>() : key.dump()] = Read(pair.val);
        }
        return map;
    }
    case msgpack::type::EXT: {
        const auto* data = reinterpret_cast<const uint8_t*>(value.via.ext.data());
        return Json::binary({data, data + value.via.ext.size}, static_cast<uint8_t>(value.via.ext.type()));
    }
    default:
        return nullptr;
    }
}

/// Reads a value. Values nested so deeply that reading them would take the whole stack are refused.
msgpack::object_handle UnpackValue(std::string_view bytes)
{
    constexpr size_t ANY = 0xffffffff;
    constexpr size_t MAX_DEPTH = 256;
    // The five wide limits are for arrays, maps, strings, binaries and extensions; depth alone is
    // restricted, because Read recurses once per level.
    return msgpack::unpack(bytes.data(), bytes.size(), nullptr, nullptr,
                           msgpack::unpack_limit(ANY, ANY, ANY, ANY, ANY, MAX_DEPTH));
}

// Appends one inflated block to what earlier calls left in the buffer, so blocks must come in
// their order.
void Inflate(std::string_view block, size_t size, std::string& out)
{
    // Both checks come before the buffer grows. The first bounds the total over all blocks; the
    // second holds because LZ4 gains at most about 255 to 1: a block of 10 bytes may name up to
    // 2624.
    if (out.size() + size > LARGEST_VALUE || size > block.size() * 256 + 64)
        throw std::runtime_error("A block names an impossible length");
    const size_t start = out.size();
    out.resize(start + size);
    const int written =
        LZ4_decompress_safe(block.data(), out.data() + start, static_cast<int>(block.size()), static_cast<int>(size));
    // LZ4 returns a negative number for malformed data and a smaller one for a block that ends
    // early; both differ from the named length.
    if (written != static_cast<int>(size))
        throw std::runtime_error("A block does not decompress");
}

} // namespace

// Never compresses, whatever the size, so the result can be embedded in another value under the
// subtype PACKED.
std::string PackPlain(const Json& value)
{
    msgpack::sbuffer buffer;
    Write(buffer, value);
    return {buffer.data(), buffer.size()};
}

std::string Pack(const Json& value)
{
    const std::string plain = PackPlain(value);
    if (plain.size() < SHORTEST_COMPRESSED)
        return plain;

    msgpack::sbuffer sizes;
    Packer sizePacker(sizes);
    std::vector<std::string> blocks;
    // The block size counts uncompressed bytes: 70000 of them give blocks of 32768, 32768 and
    // 4464.
    for (size_t start = 0; start < plain.size(); start += BLOCK_SIZE) {
        const auto size = static_cast<int>(std::min(BLOCK_SIZE, plain.size() - start));
        // The bound is the worst case for data that doesn't shrink, so the output has room in any
        // case; the resize then cuts it to the length really written.
        std::string block(static_cast<size_t>(LZ4_compressBound(size)), '\0');
        block.resize(static_cast<size_t>(
            LZ4_compress_default(plain.data() + start, block.data(), size, static_cast<int>(block.size()))));
        blocks.push_back(std::move(block));
        // The lengths stand back to back without an array header. Unpack reads them with a running
        // offset, one for each block.
        sizePacker.pack(size);
    }

    msgpack::sbuffer framed;
    Packer packer(framed);
    packer.pack_array(static_cast<uint32_t>(blocks.size() + 1));
    packer.pack_ext(sizes.size(), BLOCK_ARRAY);
    packer.pack_ext_body(sizes.data(), static_cast<uint32_t>(sizes.size()));
    for (const std::string& block : blocks) {
        packer.pack_bin(static_cast<uint32_t>(block.size()));
        packer.pack_bin_body(block.data(), static_cast<uint32_t>(block.size()));
    }
    return {framed.data(), framed.size()};
}

Json Unpack(std::string_view bytes)
{
    try {
        const msgpack::object_handle handle = UnpackValue(bytes);
        const msgpack::object& value = handle.get();
        std::string plain;
        if (value.type == msgpack::type::EXT && value.via.ext.type() == SINGLE_BLOCK) {
            size_t offset = 0;
            // Unpacking the length moves the offset past it, and the rest of the extension is the
            // compressed block.
            const auto size = msgpack::unpack(value.via.ext.data(), value.via.ext.size, offset)->as<uint32_t>();
            Inflate({value.via.ext.data() + offset, value.via.ext.size - offset}, size, plain);
        } else if (value.type == msgpack::type::ARRAY && value.via.array.size > 0
                   && value.via.array.ptr[0].type == msgpack::type::EXT
                   && value.via.array.ptr[0].via.ext.type() == BLOCK_ARRAY) {
            const auto& sizes = value.via.array.ptr[0].via.ext;
            size_t offset = 0;
            for (uint32_t i = 1; i < value.via.array.size; ++i) {
                // With fewer lengths than blocks, this throws when the lengths run out.
                const auto size = msgpack::unpack(sizes.data(), sizes.size, offset)->as<uint32_t>();
                const auto& block = value.via.array.ptr[i].via.bin;
                if (value.via.array.ptr[i].type != msgpack::type::BIN)
                    throw std::runtime_error("A block is not binary");
                Inflate({block.ptr, block.size}, size, plain);
            }
        } else {
            // Arrays that start with another kind of element, such as a timestamp, also arrive
            // here as plain values.
            return Read(value);
        }
        return Read(UnpackValue(plain).get());
    } catch (const std::runtime_error&) {
        throw;
    } catch (const std::exception& error) {
        // A length that isn't an unsigned integer raises a type error that is no runtime_error;
        // callers get the one type that the header promises.
        throw std::runtime_error(error.what());
    }
}

// Stores the lowest 32 bits with the highest byte first, so 256 becomes 0, 0, 1, 0. Seconds from 0
// to 4294967295 fit.
Json Timestamp(int64_t unixSeconds)
{
    std::vector<uint8_t> bytes(4);
    for (int i = 0; i < 4; ++i)
        bytes[static_cast<size_t>(i)] = static_cast<uint8_t>(unixSeconds >> (24 - 8 * i));
    return Json::binary(std::move(bytes), static_cast<uint8_t>(TIMESTAMP));
}

} // namespace LocalServer
