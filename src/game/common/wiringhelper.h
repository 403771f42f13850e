// The root context's models for classes that no context makes, such as jump actions and cells.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class WiringHelper {
public:
    static WiringHelper* getInstance() {
        static WiringHelper instance;
        return &instance;
    }

    void init(Context* root) { root_ = root; }   // the root context's first step

    template <class T> T* getModel() const { return root().get<T>(); }
    Object* getEventDispatcher() const { return root().here; }
    Context* getMediatorMap() const { return &root(); }
    Context* getCommandMap() const { return &root(); }

private:
    WiringHelper() = default;
    Context& root() const {
        if (Context* context = root_.get()) return *context;
        throw std::logic_error("there is no root context");
    }

    Weak<Context> root_;
};

}   // namespace zenka
