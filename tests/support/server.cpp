#include "tests/support/server.h"

#include <algorithm>
#include <asio/read.hpp>
#include <asio/read_until.hpp>
#include <asio/write.hpp>
#include <random>

namespace zenka {

using asio::ip::tcp;

std::string randomBytes(std::size_t size, unsigned seed) {
    std::minstd_rand random(seed + 1);
    std::string bytes(size, 0);
    for (char& byte : bytes) byte = static_cast<char>(random() >> 8);
    return bytes;
}

Server::Server() : acceptor_(context_, {asio::ip::address_v4::loopback(), 0}) {
    accept();
    thread_ = std::jthread([this] { context_.run(); });
}

Server::~Server() {
    context_.stop();
    thread_.join();
    std::error_code none;
    for (tcp::socket& socket : sockets_) socket.shutdown(tcp::socket::shutdown_both, none);
    talks_.clear();
}

void Server::serve(const std::string& path, const std::string& content, std::deque<Fault> faults) {
    const std::lock_guard lock(mutex_);
    pages_[path] = {content, 1, false, std::move(faults), {}};
}

void Server::serve(std::function<Reply(const Request&)> answer) {
    const std::lock_guard lock(mutex_);
    answer_ = std::move(answer);
}

std::string Server::content(const std::string& path) const {
    const std::lock_guard lock(mutex_);
    return pages_.at(path).content;
}

std::vector<std::string> Server::ranges(const std::string& path) const {
    const std::lock_guard lock(mutex_);
    return pages_.at(path).ranges;
}

void Server::accept() {
    acceptor_.async_accept([this](std::error_code error, tcp::socket socket) {
        if (error) return;
        tcp::socket& kept = sockets_.emplace_back(std::move(socket));
        talks_.emplace_back([this, &kept] { talk(kept); });
        accept();
    });
}

std::string Server::Request::header(const std::string& name) const {
    const auto place = head.find("\r\n" + name + ": ");
    if (place == std::string::npos) return "";
    const auto begin = place + name.size() + 4;
    return head.substr(begin, head.find("\r\n", begin) - begin);
}

void Server::talk(tcp::socket& socket) {
    std::string read;
    std::error_code error;
    socket.set_option(tcp::no_delay(true), error);
    while (const std::size_t size = asio::read_until(socket, asio::dynamic_buffer(read), "\r\n\r\n", error)) {
        Request request{.path = {}, .head = read.substr(0, size), .body = {}};
        read.erase(0, size);
        const auto begin = request.head.find(' ') + 1;
        request.path = request.head.substr(begin, request.head.find(' ', begin) - begin);
        const std::size_t length = std::strtoul(request.header("Content-Length").c_str(), nullptr, 10);
        const std::size_t rest = length - std::min(length, read.size());
        asio::read(socket, asio::dynamic_buffer(read), asio::transfer_exactly(rest), error);
        request.body = read.substr(0, length);
        read.erase(0, length);

        const int now = ++atOnce_;
        for (int most = mostAtOnce_; now > most && !mostAtOnce_.compare_exchange_weak(most, now);) {}
        const bool stays = answer(socket, request);
        --atOnce_;
        if (!stays) break;
    }
    socket.shutdown(tcp::socket::shutdown_both, error);
}

bool Server::answer(tcp::socket& socket, const Request& request) {
    std::error_code error;
    const auto send = [&](const std::string& head, const std::string& body) {
        asio::write(socket, std::vector{asio::buffer(head), asio::buffer(body)}, error);
        return !error;
    };
    if (request.path == "/echo") {
        const std::string all = request.head + request.body;
        return send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(all.size()) + "\r\n\r\n", all);
    }

    std::unique_lock lock(mutex_);
    if (answer_) {
        Reply reply = answer_(request);
        pages_[request.path] = {std::move(reply.content), 1, false, {reply.fault}, {}};
    }
    if (!pages_.contains(request.path)) return send("HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\n", "gone!");
    Page& page = pages_[request.path];
    Fault fault = Fault::NONE;
    if (!page.faults.empty()) {
        fault = page.faults.front();
        page.faults.pop_front();
    }
    const std::string range = request.header("Range"), content = page.content;
    const std::string version = "\"v" + std::to_string(page.version) + "\"";
    page.ranges.push_back(range);
    const bool same = page.mixes || request.header("If-Range").empty() || request.header("If-Range") == version;
    const bool changes = fault == Fault::CHANGES || fault == Fault::MIXES;
    if (changes) {
        page.mixes = fault == Fault::MIXES;
        page.content = randomBytes(content.size() + 7, static_cast<unsigned>(content.size()));
        ++page.version;
    }
    const bool tells = page.mixes || range.empty();   // many servers leave the version out of a piece
    lock.unlock();

    if (fault == Fault::CLOSES) return false;

    std::string head = "HTTP/1.1 200 OK\r\n", body = content;
    if (!range.empty() && same && fault != Fault::NO_PIECES) {
        const std::size_t size = content.size(), from = std::strtoul(range.c_str() + 6, nullptr, 10);
        const std::string total = "/" + std::to_string(size);
        if (from >= size)
            return send("HTTP/1.1 416 Range\r\nContent-Range: bytes *" + total + "\r\nContent-Length: 0\r\n\r\n", "");
        const std::size_t sent = fault == Fault::OTHER_PIECE ? from / 2 : from;
        body = content.substr(sent, size - from);
        head = "HTTP/1.1 206 Partial\r\nContent-Range: bytes " + std::to_string(sent) + "-" +
               std::to_string(sent + body.size() - 1) + total + "\r\n";
    }
    const std::size_t claimed = body.size() + (fault == Fault::CLAIMS_MORE ? 1000 : 0);
    if (tells || body.size() == content.size()) head += "ETag: " + version + "\r\n";
    head += "Content-Length: " + std::to_string(claimed) + "\r\n\r\n";

    const bool half = fault == Fault::HALF || fault == Fault::SILENT || changes;
    if (half) body.resize(body.size() / 2);
    if (fault == Fault::SLOW) {
        const std::size_t piece = body.size() / 5 + 1;
        for (std::size_t sent = 0; sent < body.size(); sent += piece, head.clear()) {
            if (!send(head, body.substr(sent, piece))) return false;
            std::this_thread::sleep_for(std::chrono::milliseconds(slowness.load()));
        }
        return true;
    }
    if (!send(head, body)) return false;
    if (fault == Fault::SILENT) {
        char byte;
        asio::read(socket, asio::buffer(&byte, 1), error);   // until the other side has had enough
    }
    return !half && fault != Fault::CLAIMS_MORE;
}

}   // namespace zenka
