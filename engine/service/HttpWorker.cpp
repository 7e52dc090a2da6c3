#include "engine/service/HttpWorker.h"

#include <curl/curl.h>

#include <algorithm>
#include <utility>

#include "engine/base/Unpack.h"
#include "engine/service/WebAddress.h"

namespace engine {

namespace {

constexpr long kTotalTimeout = 60;
// Other players name addresses of pictures, and must not turn the game against somebody's server.
constexpr long kConnectionsPerHost = 16;

}  // namespace

class HttpWorker::Transfer {
public:
    Transfer(HttpRequest request, int connectTimeout, std::function<void(HttpResponse)> whenDone)
        : request_(std::move(request)), whenDone_(std::move(whenDone)) {
        response_.tag = std::move(request_.tag);
        set(CURLOPT_URL, request_.address.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        // Where a service has no address, the bare path must not be taken for a host's name.
        set(CURLOPT_DEFAULT_PROTOCOL, "none");
        // No proxy can reach this machine's own services.
        if (request_.address.rfind("http://127.0.0.1:", 0) == 0) set(CURLOPT_PROXY, "");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        // Only "303 See Other" asks for the page behind what was done.
        set(CURLOPT_POSTREDIR, CURL_REDIR_POST_301 | CURL_REDIR_POST_302);
        // Some servers turn away who does not say what he is.
        set(CURLOPT_USERAGENT, CLIENT_NAME);
        set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(connectTimeout));
        set(CURLOPT_TIMEOUT, kTotalTimeout);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // an abort does not wait for a name look-up
        set(CURLOPT_ERRORBUFFER, errorText_);
        set(CURLOPT_WRITEFUNCTION, &Transfer::receive);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HTTPHEADER, headers_);
        if (request_.localHosts) {
            set(CURLOPT_PREREQFUNCTION, &Transfer::judge);
            set(CURLOPT_PREREQDATA, this);
        }
        if (request_.method == HttpRequest::Method::Post) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body.size()));
            set(CURLOPT_POSTFIELDS, request_.body.data());
        }
    }
    ~Transfer() {
        curl_easy_cleanup(handle_);
        curl_slist_free_all(headers_);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    CURL* handle() const { return handle_; }

    void finish(CURLcode result) {
        if (result == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
            response_.statusCode = static_cast<int>(status);
            response_.succeeded = status >= 200 && status < 300;
            if (!response_.succeeded) response_.errorText = "status " + std::to_string(status);
            unpackBody();
        } else {
            // Half an answer is none.
            response_.body.clear();
            response_.errorText = *errorText_ ? errorText_ : curl_easy_strerror(result);
        }
        whenDone_(std::move(response_));
    }

private:
    template <class T>
    void set(CURLoption option, T value) {
        curl_easy_setopt(handle_, option, value);
    }

    // Taking less than everything ends the transfer with an error.
    static size_t receive(const char* bytes, size_t, size_t count, Transfer* transfer) {
        std::string& body = transfer->response_.body;
        if (body.size() + count > transfer->request_.longestAnswer) return 0;
        body.append(bytes, count);
        return count;
    }

    // Some servers pack whatever they send. Others only say so, or name the encoding of their
    // letters there. The library would refuse such answers; here they stay as they are.
    void unpackBody() {
        curl_header* encoding = nullptr;
        curl_easy_header(handle_, "Content-Encoding", 0, CURLH_HEADER, -1, &encoding);
        if (!encoding) return;
        std::string& body = response_.body;
        const auto content = unpack({body.begin(), body.end()}, request_.longestAnswer);
        if (!content.empty()) body.assign(content.begin(), content.end());
    }

    // Called when a connection stands and before anything is asked there, after a redirect anew.
    static int judge(Transfer* transfer, const char* ip, const char*, int port, int) {
        const char* address = nullptr;
        curl_easy_getinfo(transfer->handle_, CURLINFO_EFFECTIVE_URL, &address);
        const std::string host = hostOf(address);
        const std::vector<std::string>& allowed = *transfer->request_.localHosts;
        const bool isAllowed = std::find(allowed.begin(), allowed.end(), host) != allowed.end();
        // Only a proxy has another port than the address, and it looks after itself.
        const bool isProxy =
            !host.empty() && host.substr(host.rfind(':') + 1) != std::to_string(port);
        return isAllowed || isProxy || !isLocal(ip) ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
    }

    CURL* handle_ = curl_easy_init();
    // Larger bodies would wait for a server's consent that many servers never give.
    curl_slist* headers_ = curl_slist_append(nullptr, "Expect:");
    HttpRequest request_;
    HttpResponse response_;
    std::function<void(HttpResponse)> whenDone_;
    char errorText_[CURL_ERROR_SIZE] = "";
};

HttpWorker::HttpWorker() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
    curl_multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, kConnectionsPerHost);
    thread_ = std::thread([this] { run(); });
}

HttpWorker::~HttpWorker() {
    {
        std::lock_guard<std::mutex> lock(mutex_);
        ending_ = true;
    }
    curl_multi_wakeup(multi_);
    thread_.join();
    for (const auto& transfer : running_) curl_multi_remove_handle(multi_, transfer->handle());
    running_.clear();
    curl_multi_cleanup(multi_);
}

void HttpWorker::start(HttpRequest request, int connectTimeout,
                       std::function<void(HttpResponse)> whenDone) {
    auto transfer =
        std::make_unique<Transfer>(std::move(request), connectTimeout, std::move(whenDone));
    {
        std::lock_guard<std::mutex> lock(mutex_);
        waiting_.push_back(std::move(transfer));
    }
    curl_multi_wakeup(multi_);
}

void HttpWorker::run() {
    while (true) {
        {
            std::lock_guard<std::mutex> lock(mutex_);
            if (ending_) return;
            for (auto& transfer : waiting_) {
                curl_multi_add_handle(multi_, transfer->handle());
                running_.push_back(std::move(transfer));
            }
            waiting_.clear();
        }
        int count = 0;
        curl_multi_perform(multi_, &count);
        finishTransfers();
        curl_multi_poll(multi_, nullptr, 0, 60000, nullptr);
    }
}

void HttpWorker::finishTransfers() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        const CURLcode result = message->data.result;
        const auto done = std::find_if(
            running_.begin(), running_.end(),
            [message](const auto& transfer) { return transfer->handle() == message->easy_handle; });
        curl_multi_remove_handle(multi_, message->easy_handle);
        (*done)->finish(result);
        running_.erase(done);
    }
}

}  // namespace engine
