// Journeys of the game package without the launcher: the player has an account of his own, or comes from a channel as
// the launcher would hand it over.
#pragma once

#include "game/common/wiringhelper.h"
#include "tests/journeys/journey.h"

namespace zenka {

class IPlatformRun;
class StringMobileZenka;

template <class T> T* model() { return WiringHelper::getInstance()->getModel<T>(); }

// A model of the battle that runs, or none
std::vector<Object*> battleModels();
template <class T> T* ofBattle() {
    for (Object* const model : battleModels())
        if (auto* const found = dynamic_cast<T*>(model)) return found;
    return nullptr;
}

class PackageJourney : public Journey {
protected:
    using Journey::Journey;

    void start(IPlatformRun* channel = nullptr);
    void startFromChannel();
    void comeHome();                                                   // ... and enters, until the town stands
    void visit(const char* house);                                     // of the town, wherever it stands
    static constexpr const char* BESIDE = "popWindowAlphaMaskImage";   // a small window, which a tap there closes
    void openCard(const char* card);                                   // of the dungeons, from the town
    void enterEndlessRun();                                            // ... with everybody in his place
    void restart();   // the program ends, and is started again on the same device

    // Client and server agree when a journey ends, and whenever the program does. A journey that has changed the
    // player behind the client's back names what may differ, by the beginnings of the lines.
    void compare();
    std::vector<std::string> mayDiffer;

    // A journey in which several play.
    virtual std::string town() const { return server->url(""); }   // where its account is
    virtual void askOthers() {}   // what they have changed, before anything is compared

    void TearDown() override;

    StringMobileZenka* root = nullptr;

private:
    static void forget();   // what a new process would not know either
};

}   // namespace zenka
