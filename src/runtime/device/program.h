// What a program has once: its main loop, other cores, the net, sound and its folders. The launcher makes it at the
// start, tests make their own, and everybody finds it through program().
#pragma once

#include "runtime/device/mainloop.h"

#include <map>
#include <typeindex>

namespace zenka {

class ChannelSdk;
class Http;
class NativeExtension;
class Sounds;
class Workers;

class Program : public Object {
public:
    enum Sound { SPEAKERS, SILENT };
    explicit Program(const Ref<MainLoop>& loop = make<MainLoop>(), Sound sound = SPEAKERS);

    const Ref<MainLoop> loop;
    const Ref<Workers> workers;
    const Ref<Http> http;
    const Ref<Sounds> sounds;
    Ref<NativeExtension> extension;   // the device's own services; whoever makes the program brings them
    Ref<ChannelSdk> channel;
    bool ended = false;          // somebody has asked to leave the game
    int dotsPerInch = 96;        // of the screen
    std::string installFolder;   // what the program was shipped with; both end in "/"
    std::string dataFolder;      // what it may write

    // The one instance of a class in this program, made when it is first asked for:
    // PopupManager* PopupManager::getInstance() { return program()->only<PopupManager>(); }
    template <class T> T* only() {
        Ref<Object>& one = ones_[typeid(T)];
        if (!one) one = make<T>();
        return static_cast<T*>(one.get());
    }

protected:
    ~Program() override;

private:
    std::map<std::type_index, Ref<Object>> ones_;
};

Program* program();   // none before it is made

}   // namespace zenka
