// What is kept on the device: whole whenever the game ends, and nowhere but in its own folder.
#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "runtime/files/secrets.h"
#include "runtime/files/signature.h"
#include "runtime/files/store.h"
#include "runtime/files/zip.h"
#include "tests/support/archive.h"
#include "tests/support/scene.h"

#include <csignal>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace zenka {
namespace {

namespace fs = std::filesystem;

class Files : public Tidy {
protected:
    Files() { fs::create_directories(folder); }
    ~Files() override { fs::remove_all(folder); }

    std::set<std::string> names() const {
        std::set<std::string> names;
        for (const auto& file : fs::recursive_directory_iterator(folder)) names.insert(fs::relative(file, folder));
        return names;
    }

    const fs::path folder = fs::temp_directory_path() / ("files-" + std::to_string(getpid()));
};

// Starts a game of its own that does this, and ends.
pid_t play(auto run) {
    const pid_t game = fork();
    if (game == 0) {
        run();
        _exit(0);
    }
    return game;
}

TEST_F(Files, AStoreIsWholeWheneverOneOfTwoGamesIsKilled) {
    const std::string long_(50000, 'x');
    const auto save = [&] {
        for (bool saved = true; saved;) {
            Store store(folder, "zenka");
            const int number = store["number"].asInt() + 1;
            store.set("number", number);
            store.set("text", long_ + std::to_string(number));
            saved = store.save();
        }
    };
    const pid_t other = play(save);
    for (int round = 0; round < 100; ++round) {
        const pid_t game = play(save);
        usleep(static_cast<unsigned>(round * 997 % 20000));
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);

        const Store store(folder, "zenka");
        const Value number = store["number"];   // none if nothing was saved yet
        EXPECT_EQ(store["text"].asText(), number.has() ? long_ + number.asText() : "");
    }
    EXPECT_EQ(waitpid(other, nullptr, WNOHANG), 0) << "it could not save";
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    EXPECT_GT(Store(folder, "zenka")["number"].asInt(), 0);
    EXPECT_TRUE(trace.empty());
}

TEST_F(Files, TwoGamesThatStartAtOnceKeepEachOthersSecrets) {
    for (int round = 0; round < 20; ++round) {
        const fs::path fresh = folder / std::to_string(round);
        for (const char* name : {"passwrod", "code"}) play([&] { (void)Secrets(fresh).set(name, name); });
        while (wait(nullptr) > 0) {}
        EXPECT_EQ(Secrets(fresh).get("passwrod") + Secrets(fresh).get("code"), "passwrodcode");
    }
}

TEST_F(Files, AStoresNameIsNoPath) {
    for (const char* name : {"zenka", "../zenka", "/tmp/zenka", "..", "", "com.velko", "a%2e"}) {
        Store store(folder / "stores", name);
        store.set("name", name);
        ASSERT_TRUE(store.save());
    }
    EXPECT_EQ(names(), (std::set<std::string>{"stores", "stores/zenka.json", "stores/%2E.%2Fzenka.json",
                                              "stores/%2Ftmp%2Fzenka.json", "stores/%2E..json", "stores/.json",
                                              "stores/com.velko.json", "stores/a%252e.json"}));
    EXPECT_EQ(Store(folder / "stores", "../zenka")["name"], "../zenka");
}

TEST_F(Files, ABrokenStoreStartsEmptyAndSaysSoOnce) {
    for (const char* text : {"", "{\"a\":", "[]"}) {
        ASSERT_TRUE(replaceFile(folder / "zenka.json", text));
        EXPECT_FALSE(Store(folder, "zenka")["a"].has());
        EXPECT_EQ(std::exchange(trace, {}).size(), 1);
    }
    EXPECT_FALSE(Store(folder / "zenka.json", "no folder").save());
}

TEST_F(Files, ASecretIsReadOnlyWithItsKeyAndOnlyUnchanged) {
    ASSERT_TRUE(Secrets(folder).set("passwrod", "lantern"));
    ASSERT_TRUE(Secrets(folder).set("code", "1234"));
    EXPECT_EQ(Secrets(folder).get("passwrod"), "lantern");
    EXPECT_EQ(Secrets(folder).get("other"), "");
    for (const char* name : {"secrets", "secrets.key"}) {
        struct stat stat {};
        ASSERT_EQ(::stat((folder / name).c_str(), &stat), 0);
        EXPECT_EQ(stat.st_mode & 0777, 0600u) << name;
        EXPECT_EQ(readFile(folder / name)->find("lantern"), std::string::npos) << name;
    }
    EXPECT_TRUE(trace.empty());

    const std::string whole = readFile(folder / "secrets").value();
    for (std::size_t i = 0; i <= whole.size(); ++i) {
        std::string changed = whole;
        if (i < whole.size()) changed[i] ^= 1;
        else changed.pop_back();
        ASSERT_TRUE(replaceFile(folder / "secrets", changed));
        EXPECT_EQ(Secrets(folder).get("passwrod"), "") << i;
    }

    ASSERT_TRUE(replaceFile(folder / "secrets", whole));
    ASSERT_TRUE(replaceFile(folder / "secrets.key", std::string(32, 'k')));
    EXPECT_EQ(Secrets(folder).get("passwrod"), "");
    ASSERT_TRUE(Secrets(folder).set("passwrod", "new"));   // a lost key costs a login, no more
    EXPECT_EQ(Secrets(folder).get("passwrod"), "new");
    expectedTrace.assign(whole.size() + 3,
                         "The protected store failed at reading: changed by somebody else, or written "
                         "with another key");
}

// As after a start by an administrator. Tests may be run by one, so here the name leads nowhere in place of it: that can't
// be read by anybody, and could be written over.
TEST_F(Files, WhatCannotBeReadIsNotWrittenOverAndIsThereOnceItIsGivenBack) {
    const auto settings = [&] { return Store(folder, "zenka"); };
    const auto save = [&](const char* value) {
        Store store = settings();
        store.set("sound", value);
        return store.save();
    };
    Secrets secrets(folder);
    ASSERT_TRUE(save("off") && secrets.set("ticket", "mine"));
    for (const char* name : {"secrets", "secrets.key", "zenka.json"}) {
        const fs::path file = folder / name, taken = folder / "taken";
        fs::rename(file, taken);
        fs::create_symlink(name, file);
        if (file.extension() == ".json") {
            EXPECT_FALSE(save("on"));
        } else {
            EXPECT_EQ(secrets.unreadable(), file);
            EXPECT_EQ(secrets.get("ticket"), "");
            EXPECT_FALSE(secrets.set("ticket", "another"));
        }
        EXPECT_TRUE(fs::is_symlink(file)) << name;
        ASSERT_EQ(trace.size(), 1u);
        EXPECT_TRUE(std::exchange(trace, {})[0].ends_with("cannot read " + file.string()));
        fs::rename(taken, file);
        EXPECT_EQ(secrets.get("ticket") + settings()["sound"].asText(), "mineoff") << name;
    }
    EXPECT_EQ(secrets.unreadable(), "");
}

// What the launcher asks before it runs a package that it has loaded.
TEST_F(Files, BytesAreSignedOnlyByTheKeysOwnerAndOnlyUnchanged) {
    const std::string package = "what the game does";
    std::string signature(64, '\0');
    for (const char* name : {"other.pem", "key.pem"}) {   // the second one signs
        EVP_PKEY* key = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
        FILE* file = std::fopen((folder / name).c_str(), "w");
        PEM_write_PUBKEY(file, key);
        std::fclose(file);
        EVP_MD_CTX* signing = EVP_MD_CTX_new();
        std::size_t size = signature.size();
        EVP_DigestSignInit(signing, nullptr, nullptr, nullptr, key);
        EVP_DigestSign(signing, reinterpret_cast<unsigned char*>(signature.data()), &size,
                       reinterpret_cast<const unsigned char*>(package.data()), package.size());
        EVP_MD_CTX_free(signing);
        EVP_PKEY_free(key);
    }
    EXPECT_TRUE(isSigned(package, signature, folder / "key.pem"));
    EXPECT_FALSE(isSigned(package, signature, folder / "other.pem"));
    EXPECT_FALSE(isSigned(package, signature, folder / "missing.pem"));
    EXPECT_FALSE(isSigned(package + "!", signature, folder / "key.pem"));
    EXPECT_FALSE(isSigned(package, "", folder / "key.pem"));
    signature[7] ^= 1;
    EXPECT_FALSE(isSigned(package, signature, folder / "key.pem"));
}

TEST_F(Files, AnArchiveUnpacksIntoItsFolderAndReplacesWhatIsThere) {
    ASSERT_TRUE(replaceFile(folder / "assets/config.xml", "old"));
    const Zip zip(
        archive({{"image/", "", S_IFDIR}, {"assets/config.xml", "new"}, {"image/a/b.png", std::string(200000, 'b')}}));
    double last = 0;
    zip.unpackInto(folder, [&](double share) { last = share; });
    EXPECT_EQ(last, 1);
    EXPECT_EQ(readFile(folder / "assets/config.xml"), "new");
    EXPECT_EQ(readFile(folder / "image/a/b.png")->size(), 200000);
    EXPECT_EQ(names().size(), 5);   // nothing half written is left
    EXPECT_EQ(zip.read("assets/config.xml"), "new");
    EXPECT_FALSE(zip.read("lost"));

    const fs::file_time_type before{};
    ASSERT_TRUE(replaceFile(folder / "assets/config.xml", "old"));   // as long as the new one
    fs::last_write_time(folder / "image/a/b.png", before);
    zip.unpackInto(folder);
    EXPECT_EQ(readFile(folder / "assets/config.xml"), "new");
    EXPECT_EQ(fs::last_write_time(folder / "image/a/b.png"), before) << "the same was written again";
}

TEST_F(Files, AnArchiveThatLeavesItsFolderOrLiesUnpacksNothing) {
    const ArchiveEntry cases[] = {
        {"../evil", "x"}, {"/tmp/evil", "x"}, {"a/../../evil", "x"},     {"a\\..\\evil", "x"},  {"C:evil", "x"},
        {"./evil", "x"},  {"a//evil", "x"},   {"link", "/etc", S_IFLNK}, {"pipe", "", S_IFIFO},
    };
    for (const ArchiveEntry& entry : cases) {
        EXPECT_THROW(Zip(archive({{"good", "x"}, entry})).unpackInto(folder / "in"), DataError) << entry.name;
        EXPECT_TRUE(names().empty()) << entry.name;
    }

    // The directory at the archive's end tells another size than there is.
    const std::string honest = archive({{"a", std::string(5000, 'a')}});
    for (const std::uint32_t told : {1u, 4999u, 5001u, 0xFFFFFFFEu}) {
        std::string lying = honest;
        lying.replace(lying.find("PK\1\2") + 24, 4, reinterpret_cast<const char*>(&told), 4);
        EXPECT_THROW(Zip(lying).unpackInto(folder / "in"), DataError) << told;
        EXPECT_FALSE(fs::exists(folder / "in/a")) << told;
    }
    EXPECT_THROW(Zip(std::string("PK\5\6 no archive")), DataError);
}

}   // namespace
}   // namespace zenka
