// Asks a web address for a text, one at a time: who asks for the next one no longer wants the last.
#pragma once

#include "runtime/base/value.h"
#include "runtime/net/http.h"

namespace zenka::account {

class SimpleLoader : public Object {
public:
    using Told = Callback<const std::string&>;

    // Without an error function, a failure is an error that carries its text. The variables go into the address.
    void load(const std::string& url, const Told& complete, const Told& error = {}, const Value& variables = {});
    void reset();

private:
    void onReply(const HttpReply& reply);
    void onDispose() override { reset(); }

    Ref<Fetch> fetch_;
    Told complete_, error_;
};

}   // namespace zenka::account
