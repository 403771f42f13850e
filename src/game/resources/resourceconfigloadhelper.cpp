/*
 * Fetches an asset list, reads it as XML and enters its rows into the ResourceMap. Control goes
 * from load through fetch to onFetched, which fetches again after a failed transfer or reports the
 * end. Address, callbacks and document belong to one shared object, so a load must have ended
 * before the next begins.
 */
#include "game/resources/resourceconfigloadhelper.h"

#include "game/resources/resourcefacade.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"
#include "runtime/files/xml.h"
#include "runtime/files/zlib.h"
#include "runtime/net/http.h"

namespace zenka {

namespace {

class Lists : public ListLoader {
    void use(const pugi::xml_node& root) override {
        for (const pugi::xml_node row : root.child("resources").children("resource"))
            ResourceMap::getInstance()->addRow(row, ResourceConfigLoadHelper::getConfigRootPath());
    }
};

Lists* lists() { return program()->only<Lists>(); }

}   // namespace

void ListLoader::load(const std::string& url, const Callback<>& done, const ListFailed& failed) {
    url_ = url, done_ = done, failed_ = failed;
    triesLeft_ = ResourceConfig::RETRY_TIME;
    fetch();
}

void ListLoader::fetch() {
    program()->http->send({.url = isWebAddress(url_) ? url_ : localPath(url_)}, bind(&ListLoader::onFetched));
}

void ListLoader::onFetched(HttpReply& reply) {
    // Only a failed transfer is tried again, not a broken file. A RETRY_TIME of 3 would allow four
    // requests in all.
    if (!reply.error.empty() && triesLeft_ > 0) {
        --triesLeft_;
        return fetch();
    }
    // Taken out before either is called, so that a callback may start the next load without losing
    // its own callbacks.
    const Callback<> done = std::exchange(done_, {});
    const ListFailed failed = std::exchange(failed_, {});
    if (!reply.error.empty()) return failed(url_, reply.error);

    try {
        // Without a dot, rfind gives npos, and adding 1 makes it 0: the whole address counts as
        // the ending, and the file as packed.
        const std::string ending = url_.substr(url_.rfind('.') + 1);
        if (ending == "txt" || ending == "xml") prepare(reply.body);
        else reply.body = unpack(reply.body);
        // Stored before use, because Lists::use reads the root path from this document.
        document_ = readXml(reply.body);
    } catch (const std::exception& error) {
        return failed(url_, error.what());
    }
    use(document_.document_element());
    done();
}

void ResourceConfigLoadHelper::load(const std::string& url, const Callback<>& done, const ListFailed& failed) {
    lists()->load(url, done, failed);
}

pugi::xml_document ResourceConfigLoadHelper::config() {
    pugi::xml_document copy;
    copy.reset(lists()->document());
    return copy;
}

std::string ResourceConfigLoadHelper::getConfigRootPath() {
    // In pugixml a missing node or attribute reads as empty, so a list without a root gives an
    // empty path.
    return lists()->document().document_element().child("resourcePath").attribute("root").value();
}

}   // namespace zenka
