// Fills the store at the start, between the account's login and the game's: once, table by table, with pauses in which
// the game draws. The shell maps one of the two loaders to InitEvent::INIT_PARSE_DATA, for one time.
#pragma once

#include "game/tables/steps.h"
#include "runtime/files/xml.h"
#include "runtime/module/module.h"

namespace zenka {

// The files that the start-up has loaded before. The shell maps it to the resources.
class ILoadedFiles : public Object {
public:
    virtual pugi::xml_document config() = 0;                                // "config.xml"
    virtual std::optional<std::string> text(const std::string& name) = 0;   // none if it is not there
};

class InitParse : public Command {
public:
    // Everywhere: a table is broken, and the game cannot start. The payload says which one, and where.
    static constexpr EventName<std::string> FAILED{"init_parse_failed"};

    void run();

protected:
    virtual void read(const TableStep& step, StaticInfoManager& store) = 0;

    Inject<ILoadedFiles> files;

private:
    void readConfig();
    void goOn();

    std::size_t next_ = 0;
};

// From the tables in the package.
class InitParseDataByASCommand : public InitParse {
    void read(const TableStep& step, StaticInfoManager& store) override;
};

// From loose files, for whoever works on the tables.
class InitParseCommand : public InitParse {
    void read(const TableStep& step, StaticInfoManager& store) override;
};

}   // namespace zenka
