/*
 * Carries out one HTTP request with a libcurl easy handle. The constructor turns the request into
 * options, and start() hands it to the multi handle, whose owner drives it. While that runs,
 * libcurl calls back into take(), which passes header lines and body parts on to be collected in
 * _reply. finish() adds the status and an error text and moves the reply out, so it is to be
 * called once, after the transfer has ended.
 */
#include "platform/engine/WebConnection.h"

#include <fmt/format.h>
#include <strings.h>

#include <algorithm>
#include <new>

namespace game::engine {

namespace {

// A long, as is the next one, because curl_easy_setopt() takes variadic arguments and reads a long
// for these options.
constexpr long MOST_REDIRECTS = 10;
constexpr long NO_PROGRESS = 100;  // bytes a second; a server that sends fewer would keep the player waiting for ever
constexpr double HALFWAY_BYTES = 1 << 20;  // at which the progress of a reply of unknown length is one half

std::string_view trimmed(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n";
    const size_t first = std::min(text.find_first_not_of(BLANKS), text.size());
    // For text of blanks alone, find_last_not_of() gives npos, and npos + 1 is 0; `first` is then
    // the full size, so substr() starts at the end and returns an empty view.
    return text.substr(first, text.find_last_not_of(BLANKS) + 1 - first);
}

// With a known total, 50 of 200 bytes give 0.25. libcurl reports an unknown one as -1; then 1 MiB
// gives 0.5 and 3 MiB give 0.75, rising towards 1 without reaching it.
double share(curl_off_t done, curl_off_t total) {
    const auto bytes = static_cast<double>(done);
    return total > 0 ? bytes / static_cast<double>(total) : bytes / (bytes + HALFWAY_BYTES);
}

}  // namespace

std::optional<std::string> WebReply::header(std::string_view name) const {
    for (const auto& [key, value] : headers) {
        // Names of headers ignore case. The sizes are compared first, else "Content" would match
        // the start of "Content-Type". The first match wins.
        if (key.size() == name.size() && strncasecmp(key.data(), name.data(), name.size()) == 0) {
            return value;
        }
    }
    return {};
}

WebConnection::WebConnection(const WebRequest& request, const WebLimits& limits) : _limits(limits) {
    set(CURLOPT_URL, request.url.c_str());
    // The URL has to be set before the headers: a bad header calls refuse(), which replaces the
    // URL, and setting the real one afterwards would send the request after all.
    setLimits();
    addHeader("Expect:");  // else long bodies wait for a "go on" that few servers send
    for (const auto& [name, value] : request.headers) {
        addHeader(name + ": " + value);
    }
    // Picks the setBody() for the type that the variant holds; a request without a body stays a
    // GET, libcurl's default.
    std::visit([this](const auto& body) { setBody(body); }, request.body);
    set(CURLOPT_HTTPHEADER, _headers.get());

    set(CURLOPT_WRITEDATA, this);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, WebConnection* connection) {
            // libcurl passes 1 as the item size, so the second number alone is the length. The
            // plus sign makes the lambda a plain function pointer, which a variadic call needs.
            return connection->take(&WebConnection::takeBody, {data, size});
        });
    set(CURLOPT_HEADERDATA, this);
    set(
        CURLOPT_HEADERFUNCTION, +[](char* data, size_t, size_t size, WebConnection* connection) {
            return connection->take(&WebConnection::takeHeader, {data, size});
        });
}

/// Freeing the handle alone would leave the socket of an unfinished transfer open.
WebConnection::~WebConnection() {
    // Still null if start() was never called. The handle itself is freed after this body, as the
    // multi interface requires.
    if (_multi) {
        curl_multi_remove_handle(_multi, handle());
    }
}

void WebConnection::start(CURLM* multi) {
    _multi = multi;
    curl_multi_add_handle(multi, handle());
}

// A secondsWithoutProgress of 0 turns the low-speed check off, but for connecting it means
// libcurl's default timeout. There is no limit on the total time, so a large reply may take as
// long as it keeps moving.
void WebConnection::setLimits() {
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, MOST_REDIRECTS);
    set(CURLOPT_CONNECTTIMEOUT, _limits.secondsWithoutProgress);
    set(CURLOPT_LOW_SPEED_LIMIT, NO_PROGRESS);
    set(CURLOPT_LOW_SPEED_TIME, _limits.secondsWithoutProgress);
    set(CURLOPT_QUICK_EXIT, 1L);  // ending a request doesn't wait for a host name that is still being looked up
}

void WebConnection::addHeader(const std::string& line) {
    // A line break would begin another header, and a null character would cut the line short in
    // c_str(). The explicit length 3 keeps that null in the set.
    if (line.find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
        refuse("a header of the request has more than one line");
        return;
    }
    curl_slist* longer = curl_slist_append(_headers.get(), line.c_str());
    if (!longer) {
        throw std::bad_alloc();
    }
    // Appending to a list returns its old head, so reset() without this release would free the
    // list just extended. If appending fails, the old list is still owned.
    static_cast<void>(_headers.release());
    _headers.reset(longer);
}

void WebConnection::refuse(std::string_view why) {
    // finish() keeps this text rather than the one for libcurl's own result.
    _reply.error = why;
    set(CURLOPT_URL, "");
}

// The size is set first, because COPYPOSTFIELDS copies that many bytes; without it the text would
// end at its first null character. The copy lets callers pass a temporary string.
void WebConnection::setBody(const std::string& text) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(text.size()));
    set(CURLOPT_COPYPOSTFIELDS, text.c_str());
}

void WebConnection::setBody(const WebForm& form) {
    const auto isFile = [](const auto& field) { return std::holds_alternative<Bytes>(field.second); };
    // Without files the form is sent as one encoded line: the fields a = "1 2" and b = "x" become
    // "a=1%202&b=x". A single file makes the whole form multipart.
    if (std::ranges::none_of(form, isFile)) {
        std::string line;
        for (const auto& [name, value] : form) {
            line += (line.empty() ? "" : "&") + encoded(name) + "=" + encoded(std::get<std::string>(value));
        }
        setBody(line);
        return;
    }
    _parts.reset(curl_mime_init(handle()));
    for (const auto& [name, value] : form) {
        curl_mimepart* part = curl_mime_addpart(_parts.get());
        curl_mime_name(part, name.c_str());
        const auto* bytes = std::get_if<Bytes>(&value);
        const std::string_view content = bytes ? asText(*bytes) : std::get<std::string>(value);
        // Copies the content, and the explicit size lets files contain null bytes.
        curl_mime_data(part, content.data(), content.size());
        if (bytes) {
            // The file name is what makes servers treat the part as an upload; a field "log" is
            // sent as "log.zip".
            curl_mime_filename(part, (name + ".zip").c_str());
        }
    }
    set(CURLOPT_MIMEPOST, _parts.get());
}

std::string WebConnection::encoded(const std::string& text) const {
    const std::unique_ptr<char, Free<curl_free>> result(
        curl_easy_escape(handle(), text.data(), static_cast<int>(text.size())));
    // libcurl returns null when it fails, which can't be made into a std::string.
    return result ? result.get() : "";
}

/// Once a server was reached by https, a redirect can't lead to http.
void WebConnection::stayEncrypted() {
    const char* scheme = nullptr;
    curl_easy_getinfo(handle(), CURLINFO_SCHEME, &scheme);
    if (scheme && strcasecmp(scheme, "https") == 0) {
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    }
}

/// No exception may pass through libcurl, which is written in C. Any return value but the size ends the transfer.
size_t WebConnection::take(bool (WebConnection::*receiver)(std::string_view), std::string_view data) {
    try {
        return (this->*receiver)(data) ? data.size() : CURL_WRITEFUNC_ERROR;
    } catch (const std::exception& error) {
        _reply.error = error.what();
        return CURL_WRITEFUNC_ERROR;
    }
}

bool WebConnection::takeHeader(std::string_view line) {
    if (line.starts_with("HTTP/")) {
        _reply.headers.clear();  // the headers so far were those of a redirect
        // Done at each status line, so a redirect that came over https restricts the next address
        // before libcurl follows it.
        stayEncrypted();
    } else if (const size_t colon = line.find(':'); colon != std::string_view::npos) {
        _reply.headers.emplace_back(line.substr(0, colon), trimmed(line.substr(colon + 1)));
    }
    return true;
}

bool WebConnection::takeBody(std::string_view part) {
    // Checked before the part is added, so the body never exceeds the limit: with 900 of 1000
    // bytes received, a part of 100 still fits and one of 101 ends the transfer.
    if (_reply.body.size() + part.size() > _limits.replyBytes) {
        _reply.error = "the reply is too long";
        return false;
    }
    const std::span<const std::byte> bytes = asBytes(part);
    _reply.body.insert(_reply.body.end(), bytes.begin(), bytes.end());
    return true;
}

float WebConnection::progress() const {
    curl_off_t sent = 0;
    curl_off_t toSend = 0;
    curl_off_t received = 0;
    curl_off_t toReceive = 0;
    curl_easy_getinfo(handle(), CURLINFO_SIZE_UPLOAD_T, &sent);
    curl_easy_getinfo(handle(), CURLINFO_CONTENT_LENGTH_UPLOAD_T, &toSend);
    curl_easy_getinfo(handle(), CURLINFO_SIZE_DOWNLOAD_T, &received);
    curl_easy_getinfo(handle(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &toReceive);
    const double download = share(received, toReceive);
    // With a body to send, each direction counts for half: 500 of 1000 bytes sent and nothing
    // received give 0.25.
    return static_cast<float>(toSend > 0 ? (share(sent, toSend) + download) / 2 : download);
}

WebReply WebConnection::finish(CURLcode result) {
    long status = 0;
    curl_easy_getinfo(handle(), CURLINFO_RESPONSE_CODE, &status);
    _reply.status = static_cast<int>(status);
    // An error stored earlier, such as that of a reply that is too long, says more than libcurl's
    // general text, so it isn't overwritten here.
    if (result != CURLE_OK && _reply.error.empty()) {
        _reply.error = curl_easy_strerror(result);
    } else if (status >= 400) {
        _reply.error = fmt::format("the server answered with the error {}", status);
    }
    return std::move(_reply);
}

}  // namespace game::engine
