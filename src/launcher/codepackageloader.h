// Loads the game package into the running program: reads its file once, checks the signature beside it against the
// key that the program was shipped with, and loads exactly the bytes that it has checked. Nobody brings back an older
// package, with faults that have been mended since: only the one that the program was shipped with may be older than
// what has run here already.
#pragma once

#include "handover/iapppatch.h"
#include "runtime/net/http.h"

namespace zenka::launcher {

class CodePackageLoader : public Object {
public:
    enum class Problem { MISSING, UNSIGNED, OTHER_RUNTIME, BROKEN };
    static constexpr EventName<Problem> FAILED{"package_failed"};

    explicit CodePackageLoader(const std::string& fileName, const std::string& url1, const std::string& url2 = "");

    void doLoad(const Callback<Ref<Display>>& onDone);   // called once, with the package's root
    Display* root() const { return root_; }

    double newest = 0;   // when the newest package that has run here was made, in seconds since 1970

private:
    void fetch();
    void onPackage(HttpReply& reply);
    void onSignature(HttpReply& reply);
    void retry();
    void fail(Problem problem);

    const std::string fileName_, first_, second_;
    std::string base_;
    int retries_ = 3;
    std::string bytes_;
    Callback<Ref<Display>> onDone_;
    Ref<Display> root_;
};

}   // namespace zenka::launcher
