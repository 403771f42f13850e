// What the players of one game server have in common, for commands in which they meet, and what the chat is to tell them
// once a command has gone well. There is one while a command runs.
#pragma once

#include "runtime/base/value.h"
#include "runtime/files/file.h"

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <optional>
#include <string>
#include <vector>

namespace zenka::server {

class Common {
public:
    static Common& now();   // of the command that runs

    explicit Common(std::filesystem::path file) : file_(std::move(file)) {}

    Value part(std::string_view feature);   // a feature's own map, empty at first; kept over a restart
    void tell(int userId, Value record) { letters_.push_back({userId, std::move(record)}); }   // a chat record
    void tip(int userId, const std::string& words) { tell(userId, {{"channel", 4}, {"message", words}}); }

    // While it lives, commands find this one. What has changed is lost unless it is kept, and nobody is told anything
    // before all has been written down.
    class Use {
    public:
        explicit Use(Common& common);
        ~Use();
        const Value& all() { return common_.all(); }
        bool write() { return common_.write(); }   // beside the old file; whether anything has changed
        void keep() { common_.putInPlace(); }      // what has been written
        void send() { std::ranges::move(common_.letters_, std::back_inserter(common_.outbox)); }

    private:
        Common* const before_;
        Common& common_;
    };

    struct Letter {
        int userId;
        Value record;
    };
    std::vector<Letter> outbox;   // of all commands that went well, until the chat takes it

private:
    const Value& all();
    bool write();
    void putInPlace();

    const std::filesystem::path file_;
    std::string text_;   // as it was written down last
    Value open_;         // while a command reads or changes it
    std::optional<NewFile> changed_;
    std::string changedText_;
    std::vector<Letter> letters_;
};

}   // namespace zenka::server
