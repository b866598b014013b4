/*
 * Checks the helpers that turn bytes into text and back: Base64, digests, the cipher, the secrets
 * file, the compressor and the JSON reader that accepts compressed text. They build on one
 * another, since both the cipher and the compressor hand out Base64 and Json::Read unpacks what
 * the compressor wrote. Apart from known results and round trips, much of this is about bad input:
 * some functions must throw, while Base64::Decode gives an empty result and Decrypt returns the
 * text as it came.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>

#include "core/Json.h"
#include "core/TestHost.h"
#include "core/bytes/AesCipher.h"
#include "core/bytes/Base64.h"
#include "core/bytes/Digests.h"
#include "core/bytes/SharedSecrets.h"
#include "core/bytes/StringCompressor.h"

using namespace rovane;

TEST(Base64, reads_and_writes_the_published_cases) {
    const struct {
        const char *plain, *text;
    } cases[] = {{"", ""},
                 {"f", "Zg=="},
                 {"fo", "Zm8="},
                 {"foo", "Zm9v"},
                 {"foob", "Zm9vYg=="},
                 {"fooba", "Zm9vYmE="},
                 {"foobar", "Zm9vYmFy"}};
    for (const auto& each : cases) {
        EXPECT_EQ(Base64::Encode(each.plain), each.text);
        EXPECT_EQ(Base64::Decode(each.text), each.plain);
    }
    // Line breaks inside the text are passed over.
    EXPECT_EQ(Base64::Decode("Zm9v\r\nYmFy\n"), "foobar");
    // Padding that is missing, too long or in the middle, a lone character and characters outside
    // the alphabet all give no result, which differs from the empty string that \"\" decodes to.
    for (const char* broken : {"Z", "Zg", "Zg=", "Zg===", "Z===", "Zm9v=", "Zg==Zg==", "Zm9*", "{}"})
        EXPECT_FALSE(Base64::Decode(broken)) << broken;
    // The form for names writes - and _ where the usual one has + and /, and leaves the padding
    // out: +//+/w== becomes -__-_w.
    EXPECT_EQ(Base64::EncodeForNames("\xFB\xFF\xFE\xFF"), "-__-_w");
}

TEST(Digests, match_the_published_cases) {
    EXPECT_EQ(Md5Hasher::ComputeMd5Hex(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5Hasher::ComputeMd5Text("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
}

TEST(AesCipher, matches_the_published_case) {
    const std::string key = FromHex("2b7e151628aed2a6abf7158809cf4f3c");
    const AesCipher cipher(key, FromHex("000102030405060708090a0b0c0d0e0f"));
    const std::string text = cipher.Encrypt(FromHex("6bc1bee22e409f96e93d7e117393172a"));
    // Only the first 16 bytes, 32 hex digits, are compared, because Encrypt adds a whole block of
    // padding after a full one.
    EXPECT_EQ(ToHex(*Base64::Decode(text)).substr(0, 32), "7649abac8119b246cee98e9b12e9197d");
    EXPECT_THROW(AesCipher(key, "short"), std::invalid_argument);
    EXPECT_THROW(AesCipher::FromBase64("????", "????"), std::invalid_argument);
}

TEST(AesCipher, both_sides_understand_each_other_and_plain_replies) {
    TestHost host;
    const AesCipher game, service;
    const struct {
        int plain, cipher;
    } lengths[] = {{1, 24}, {15, 24}, {16, 44}, {31, 44}, {32, 64}};
    // Padding fills up to the next multiple of 16 and adds a full block when nothing is left to
    // fill. So 15 bytes become 16, which is 24 characters of Base64; 16 become 32, which is 44; 32
    // become 48, which is 64.
    for (const auto& each : lengths) {
        const std::string plain(std::size_t(each.plain), 'x');
        const std::string text = game.Encrypt(plain);
        EXPECT_EQ(text.size(), std::size_t(each.cipher));
        // The same text gives the same result each time, so results can be compared.
        EXPECT_EQ(text, game.Encrypt(plain));
        EXPECT_EQ(service.Decrypt(text), plain);
    }
    EXPECT_EQ(game.Encrypt(""), "");
    // What cannot be decrypted comes back unchanged: nothing at all, plain JSON, three bytes that
    // fill no block, and one full block that yields no valid text.
    for (const char* other : {"", "{\"Code\": 1}", "Zm9v", "AAAAAAAAAAAAAAAAAAAAAA=="})
        EXPECT_EQ(service.Decrypt(other), other);
}

TEST(SharedSecrets, come_from_the_named_file_or_not_at_all) {
    const std::string file = testing::TempDir() + "secrets.json";
    // Each call sets up a new host, so that the secrets are read again after the variable or the
    // file has changed.
    const auto key = [] {
        TestHost host;
        return SharedSecrets::Get().payloadKey;
    };
    const std::string development = key();
    setenv("ROVANE_SECRETS", file.c_str(), 1);
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before key() reads it.
    std::ofstream(file) << R"({"payloadKey": "000102030405060708090a0b0c0d0e0f"})";
    EXPECT_EQ(key(), "000102030405060708090a0b0c0d0e0f");
    std::ofstream(file) << R"({"payloadKey": )";
    EXPECT_THROW(key(), Json::Error);
    std::remove(file.c_str());
    // A named file that is missing is an error; it must not quietly lead back to the development
    // key.
    EXPECT_THROW(key(), Json::Error);
    // The environment outlives the test, so the variable has to go again.
    unsetenv("ROVANE_SECRETS");
    EXPECT_EQ(key(), development);
}

TEST(StringCompressor, gives_back_what_it_took) {
    std::string table;
    for (int i = 0; i < 2000; ++i) table += "\"BLUNT_BASIC" + std::to_string(i % 9) + "\": {\"Level\": 1},";
    for (const std::string& text :
         {std::string("a"), std::string("Căn cứ"), table, std::string(100'000, 'z')})
        EXPECT_EQ(StringCompressor::Decompress(StringCompressor::Compress(text)), text);
    EXPECT_LT(StringCompressor::Compress(table).size(), table.size() / 5);

    // Two lengths of four bytes each lead the packed data; for an empty text both are 0 and
    // nothing follows.
    const std::string nothing(8, '\0');
    EXPECT_EQ(StringCompressor::Compress(""), Base64::Encode(nothing));
    EXPECT_EQ(StringCompressor::Decompress(Base64::Encode(nothing)), "");
    // The full length and the stored length, both 3, with the low byte first.
    const std::string header("\3\0\0\0\3\0\0\0", 8);  // nothing to save in "abc": stored as it is
    EXPECT_EQ(StringCompressor::Compress("abc"), Base64::Encode(header + "abc"));
}

TEST(StringCompressor, refuses_damaged_text_before_it_reserves_memory) {
    const auto lengths = [](std::uint32_t full, std::uint32_t stored) {
        return std::string(reinterpret_cast<char*>(&full), 4) +
               std::string(reinterpret_cast<char*>(&stored), 4);
    };
    // The second row promises 4 stored bytes and brings 3. The fourth claims 65 MiB from 300,000
    // bytes, which has to be refused by its header alone, before memory is taken for it.
    const struct {
        const char* fault;
        std::string bytes;
    } cases[] = {{"without a header", "1234567"},
                 {"ends too early", lengths(10, 4) + "abc"},
                 {"impossible length", lengths(0xFFFFFFFF, 4) + "abcd"},
                 {"impossible length", lengths(65 << 20, 300'000) + std::string(300'000, 'x')},
                 {"damaged block", lengths(100, 4) + "abcd"}};
    for (const auto& each : cases) {
        // Caught by hand rather than with EXPECT_THROW, so that the message can be checked for the
        // right fault.
        try {
            StringCompressor::Decompress(Base64::Encode(each.bytes));
            ADD_FAILURE() << each.fault;
        } catch (const StringCompressor::Error& error) {
            EXPECT_NE(std::string(error.what()).find(each.fault), std::string::npos) << error.what();
        }
    }
}

TEST(Json, reads_compact_text_too) {
    EXPECT_EQ(Json::Read<Dict<int>>(StringCompressor::Compress(R"({"a": 7})")).Find("a"), 7);
    EXPECT_EQ(Json::Read<List<int>>("[7]")[0], 7);
    // AAAA is proper Base64 but only three bytes, too short for the header; it must come out as a
    // Json::Error, not as an error of the compressor.
    for (const char* broken : {"", " {}", "AAAA", "null"})
        EXPECT_THROW(Json::Read<Dict<int>>(broken), Json::Error);
}
