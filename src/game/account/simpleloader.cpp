#include "game/account/simpleloader.h"

#include "runtime/device/program.h"
#include "runtime/net/address.h"

namespace zenka::account {

void SimpleLoader::load(const std::string& url, const Told& complete, const Told& error, const Value& variables) {
    reset();
    complete_ = complete, error_ = error;
    std::string address = url;
    for (char joint = url.find('?') == std::string::npos ? '?' : '&'; const auto& [name, value] : variables.map()) {
        address += joint + inAddress(name) + "=" + inAddress(value.asText());
        joint = '&';
    }
    fetch_ = program()->http->send({.url = address}, bind(&SimpleLoader::onReply));
}

void SimpleLoader::reset() {
    if (fetch_) std::exchange(fetch_, nullptr)->dispose();
    complete_ = error_ = {};
}

void SimpleLoader::onReply(const HttpReply& reply) {
    const Told complete = std::exchange(complete_, {}), error = std::exchange(error_, {});
    fetch_ = nullptr;
    if (reply.error.empty()) return complete(reply.body);
    if (error == Bound()) throw std::runtime_error(reply.error);
    error(reply.error);
}

}   // namespace zenka::account
