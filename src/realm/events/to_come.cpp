// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/events/to_come.hpp"
