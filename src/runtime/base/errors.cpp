#include "runtime/base/errors.h"

#include <cstdio>
#include <exception>

namespace zenka {

namespace {
std::function<void(const std::string&)> trace = [](const std::string& line) {
    std::fprintf(stderr, "%s\n", line.c_str());
};
std::vector<ErrorScope*> scopes;
}   // namespace

void setTrace(std::function<void(const std::string&)> write) { trace = std::move(write); }

void writeTrace(const std::string& line) { trace(line); }

void reportError(const std::string& who, const char* occasion) {
    std::string what = "unknown error";
    try {
        throw;
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {}
    const std::string line = who + " failed at " + occasion + ": " + what;
    for (ErrorScope* scope : scopes) scope->errors_.push_back(line);
    trace(line);
}

ErrorScope::ErrorScope() { scopes.push_back(this); }
ErrorScope::~ErrorScope() { std::erase(scopes, this); }

}   // namespace zenka
