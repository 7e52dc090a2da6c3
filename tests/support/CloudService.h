#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Value.h"
#include "tests/support/HttpServer.h"

// The service of the cloud save as somebody else may have made it. It keeps a record for each user,
// and has the habits that the test gives it.
class CloudService {
public:
    CloudService();

    // How it gives back a record, in a word each.
    static const std::map<std::string, std::function<engine::Value(const std::string&)>> kForms;
    std::string form = "an object";

    std::string none = "null";       // the data of who has no record
    bool isBusy = false;             // and gives no records
    bool refusesKnownUsers = false;  // when they are registered again
    bool readsForStrangers = false;  // and only refuses to store
    std::set<std::string> silent;    // operations that it does without an answer

    std::set<std::string> users;                 // others are refused. To forget one, take him out
    std::map<std::string, std::string> records;  // by user

private:
    std::string serve(const std::string& operation, const std::string& body);

    HttpServer server_;
};
