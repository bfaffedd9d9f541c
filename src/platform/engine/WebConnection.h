// One request as libcurl carries it out.
#pragma once

#include <curl/curl.h>

#include <memory>

#include "platform/engine/WebRequest.h"

namespace game::engine {

class WebConnection {
public:
    WebConnection(const WebRequest& request, const WebLimits& limits);
    ~WebConnection();
    WebConnection(const WebConnection&) = delete;
    WebConnection& operator=(const WebConnection&) = delete;

    /// Lets libcurl's multi handle carry it out, which must outlive it.
    void start(CURLM* multi);

    CURL* handle() const { return _handle.get(); }
    float progress() const;

    /// Lets the request fail like any other, in a later frame, without sending anything.
    void refuse(std::string_view why);

    /// The reply, once libcurl has ended with this result.
    WebReply finish(CURLcode result);

private:
    template <auto free>
    struct Free {
        template <class T>
        void operator()(T* object) const {
            free(object);
        }
    };

    template <class T>
    void set(CURLoption option, T value) {
        curl_easy_setopt(handle(), option, value);
    }

    void setLimits();
    void addHeader(const std::string& line);
    void setBody(const std::string& text);
    void setBody(const WebForm& form);
    void setBody(std::monostate) {}
    std::string encoded(const std::string& text) const;
    void stayEncrypted();
    size_t take(bool (WebConnection::*receiver)(std::string_view), std::string_view data);
    bool takeHeader(std::string_view line);
    bool takeBody(std::string_view part);

    CURLM* _multi = nullptr;
    WebLimits _limits;
    WebReply _reply;
    std::unique_ptr<curl_slist, Free<curl_slist_free_all>> _headers;
    std::unique_ptr<curl_mime, Free<curl_mime_free>> _parts;
    // destroyed first, because it reads the other members
    std::unique_ptr<CURL, Free<curl_easy_cleanup>> _handle{curl_easy_init()};
};

}  // namespace game::engine
