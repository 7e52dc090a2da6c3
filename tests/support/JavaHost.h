#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "tests/support/TempFolder.h"

// Starts a virtual machine in the test's process, or goes on with the one that is there: a process
// has only one. It has loaded the game's library.
class JavaMachine : public testing::Test {
protected:
    JavaMachine();
    // Fails the test when its own interface was used wrongly.
    ~JavaMachine() override;

    // Puts a class without any method in the place of the host's. It stays for the process.
    static void emptyClass(const std::string& classPath);
};

// The host runs beside the test, in the test's time.
class JavaHost : public JavaMachine {
protected:
    JavaHost() { start(); }
    ~JavaHost() override { stop(); }

    // What the host saves in `folder` goes on from run to run.
    void start();
    void stop();
    // Starts it again as one that knows this account since an earlier run.
    void startLoggedIn(const std::string& account);

    // Lets the host's time pass, then the game hears what it has sent.
    void pass(double seconds);
    static void set(const std::string& setting, const std::string& value);
    // What the game has called in this run, a line each.
    std::vector<std::string> calls() const;
    // Whether the host can write this file of its own; if not, it is as on a full disk.
    void letSave(const std::string& file, bool can) const;

    TempFolder folder;

private:
    void setClock() const;

    double time_ = 0;
};
