// Mistakes that must not compile, each with words that have to be in the compiler's answer.
#include "runtime/module/module.h"

namespace zenka {

constexpr EventName<int> LEVEL{"level"};
class View : public Display {};
class OtherView : public Display {};
class ViewMediator : public Mediator<View> {};
class Greet : public Command {
public:
    void run(const std::string& name);
};

class Careless : public Model {
    void onText(const std::string&);
    void make(Context& context) {
#if MISTAKE == 1   // no known conversion from 'const char[4]' to 'const int'
        here->raise(LEVEL, "ten");
#elif MISTAKE == 2   // this function takes other arguments than it will be given
        listen(here, LEVEL, &Careless::onText);
#elif MISTAKE == 3   // the command's run() takes other arguments than the event brings
        context.command<Greet>(here, LEVEL);
#elif MISTAKE == 4   // this mediator is made for other views
        context.mediate<ViewMediator, OtherView>();
#elif MISTAKE == 5   // explicitly marked deleted
        View* view = zenka::make<View>();
#endif
    }
};

}   // namespace zenka
