// The client's redeem codes and activities.

#include "engine/service/HttpClient.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/server/ServerReply.h"

namespace cc {

namespace {

// Reads the data directly, where the other two readers go through membersOnSuccess. Entries that
// are not objects are skipped, so the list can be shorter than the data.
std::vector<CDkeyReward> readCodeRewards(const ServerReply& reply) {
    std::vector<CDkeyReward> rewards;
    for (const Value& good : reply.data.items()) {
        if (good.isObject())
            rewards.push_back({numberInText(good["goods_id"]), numberInText(good["goods_num"])});
    }
    return rewards;
}

std::vector<ActiveData> readActivities(const ServerReply& reply) {
    std::vector<ActiveData> activities;
    for (const auto& [key, entry] : reply.membersOnSuccess()) {
        // The backend writes a truth for an activity that has no place.
        if (!hasMember(entry, "position") || entry["position"].isBool()) continue;
        // The member's key becomes the first field of the record. The values are matched to the
        // fields by order alone, so they must follow the declaration of ActiveData.
        activities.push_back({key, entry["position"].asString(), numberInText(entry["cgid"]),
                              entry["imgurl"].asString(), entry["saedate"].asString(),
                              readGoods<int>(entry["goods"], "goods_")});
    }
    return activities;
}

// Applies no filter of its own: each member that membersOnSuccess yields becomes one record.
std::vector<LevelActivityData> readLevelActivities(const ServerReply& reply) {
    std::vector<LevelActivityData> activities;
    for (const auto& [key, entry] : reply.membersOnSuccess()) {
        activities.push_back({key, entry["pro_tag"].asString(),
                              readGoods<int>(entry["goods"], "goods_"),
                              unsignedNumber(entry["stime"]), unsignedNumber(entry["etime"])});
    }
    return activities;
}

}  // namespace

void ServerFunction::sumbitCDkey(const std::string& code, ListAnswer<CDkeyReward> callback) {
    // Alone of all it names the application in its body, which begins with the separator.
    const ServerOperation operation{"api/Redcode/authRedCode", kRedeemRule};
    // Goes through askAt and not askIfConfigured, so an unconfigured client can redeem too, and
    // the address gets no appid query. With appid 7, uid 42 and code AB12 the body is
    // "&appid=7&uid=42&redcode=AB12".
    askAt(baseUrl + operation.path, operation,
          '&' + engine::encodeForm({{"appid", appId}, {"uid", uid}, {"redcode", code}}),
          tell(std::move(callback), readCodeRewards));
}

void ServerFunction::pullActiveInfo(ListAnswer<ActiveData> callback) {
    // Without a configuration the request is dropped here and the callback never runs, so a caller
    // must not wait for it.
    askIfConfigured({"api/Active/getActiveInfo", kMessageRule, "levelActivity"}, {languageField()},
                    tell(std::move(callback), readActivities));
}

void ServerFunction::pullLevelActivityData(ListAnswer<LevelActivityData> callback) {
    // The body has no fields; the appid that addressOf puts in the address is all that tells the
    // backend who asks.
    askIfConfigured({"api/Acttg/getActtgInfo", kMessageRule, "levelActivity"}, {},
                    tell(std::move(callback), readLevelActivities));
}

}  // namespace cc
