#include "realm/actions/dispatch.hpp"

// A style without a handler stays as it is.
void doAction(Action) {}
