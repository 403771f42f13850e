// Questions to a feature from below it. The interface stands here or beside who asks; the feature's model answers as long
// as it lives:
//     class IMedalBonus : public Answering<IMedalBonus> { public: virtual int value() const = 0; };
//     class MedalModel : public Model, public IMedalBonus { ... };
// While there is no such model, get() gives none.
#pragma once

namespace zenka {

template <class Interface> class Answering {
public:
    Answering(const Answering&) = delete;
    static Interface* get() { return static_cast<Interface*>(one_); }

protected:
    Answering() { one_ = this; }
    ~Answering() {
        if (one_ == this) one_ = nullptr;
    }

private:
    static inline Answering* one_ = nullptr;
};

}   // namespace zenka
