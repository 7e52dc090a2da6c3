#pragma once

namespace zok {

// Lets scripts open forms, close them and tap their controls by name.
void addFormSteps();

}  // namespace zok
