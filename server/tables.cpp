#include "server/tables.h"

#include "runtime/files/file.h"
#include "runtime/files/table.h"
#include "server/refusal.h"

#include <map>
#include <sstream>

namespace zenka::server {

namespace {

std::string folder;
std::map<std::string, Value> tables;

// The client gets its tables with the line ends that it expects; their sources have plain ones.
std::string withLineEnds(const std::string& source) {
    std::string text;
    for (std::size_t i = 0; i < source.size(); ++i) {
        if (source[i] == '\n' && (i == 0 || source[i - 1] != '\r')) text += '\r';
        text += source[i];
    }
    return text;
}

}   // namespace

void readTablesFrom(const std::string& place) {
    if (folder == place) return;
    folder = place;
    tables.clear();
}

const Value& rows(const std::string& name) {
    const auto known = tables.find(name);
    if (known != tables.end()) return known->second;

    const auto source = readFile(folder + name + ".csv");
    if (!source) throw std::runtime_error("there is no table " + name);
    const Table table(name, withLineEnds(*source));
    Value::List all;
    for (std::size_t i = 0; i < table.size(); ++i) all.push_back(table.raw(i));
    return tables[name] = std::move(all);
}

const Value& row(const std::string& name, std::initializer_list<Value::Entry> wanted) {
    static const Value none;
    for (const Value& each : rows(name).list()) {
        bool fits = true;
        for (const auto& [column, value] : wanted) fits = fits && each[column] == value;
        if (fits) return each;
    }
    return none;
}

const Value& item(const Value& itemId) {
    for (const char* table : {"s_item", "s_gemstone", "s_seed", "s_equipment"})
        if (const Value& found = row(table, {{"item_id", itemId}}); found.has()) return found;
    refuse(GONE);
}

std::vector<int> numbers(const Value& list) {
    std::vector<int> all;
    std::istringstream text(list.asText());
    for (std::string each; std::getline(text, each, ',');) all.push_back(std::atoi(each.c_str()));
    return all;
}

int constant(std::string_view name) { return row("s_constant", {{"name", name}})["value"].asInt(); }

}   // namespace zenka::server
