// Reads an asset list that stands for itself: its rows, and the folder that they lie in. The game reads its own lists
// with ZenkaResourceConfigLoadHelper. One list at a time.
#pragma once

#include "runtime/base/object.h"

#include <pugixml.hpp>

namespace zenka {

// Called with the address and the reason, after the last try.
using ListFailed = Callback<const std::string&, const std::string&>;

struct ResourceConfigLoadHelper {
    static void load(const std::string& url, const Callback<>& done, const ListFailed& failed);
    static pugi::xml_document config();   // a copy of the last list
    static std::string getConfigRootPath();
};

// Fetches an XML file, a few times if it must: a text if its address ends so, packed bytes otherwise.
class ListLoader : public Object {
public:
    void load(const std::string& url, const Callback<>& done, const ListFailed& failed);
    const pugi::xml_document& document() const { return document_; }

protected:
    virtual void prepare(std::string&) {}   // a text, before it is read
    virtual void use(const pugi::xml_node& root) = 0;

private:
    void fetch();
    void onFetched(struct HttpReply& reply);

    std::string url_;
    Callback<> done_;
    ListFailed failed_;
    unsigned triesLeft_ = 0;
    pugi::xml_document document_;
};

}   // namespace zenka
