// Coroutines: a function that returns Task can pause for frames or seconds and then resume.
#pragma once

#include <coroutine>
#include <exception>
#include <utility>

namespace game::engine {

/// What a task waits for.
struct Wait {
    enum class For { Frame, FrameEnd, Time };

    For what = For::Frame;
    double seconds = 0;
    std::coroutine_handle<> resume;
};

/// Does nothing until it is given to Tasks::start() or awaited by another task: `co_await otherTask();` An exception
/// propagates to the awaiting task.
class [[nodiscard]] Task {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    struct Continue {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) noexcept;
        void await_resume() noexcept {}
    };

    struct promise_type {
        Task get_return_object() { return Task(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        Continue final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        Wait* wait = nullptr;  // shared by a started task and all it awaits
        std::coroutine_handle<> awaiting;
        std::exception_ptr error;
    };

    Task() = default;
    Task(Task&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Task() {
        if (_handle) {
            _handle.destroy();
        }
    }

    bool await_ready() const { return false; }
    Handle await_suspend(Handle caller) {
        _handle.promise().awaiting = caller;
        _handle.promise().wait = caller.promise().wait;
        return _handle;
    }
    void await_resume() const { rethrow(); }

private:
    friend class Tasks;

    explicit Task(Handle handle) : _handle(handle) {}

    void rethrow() const {
        if (_handle.promise().error) {
            std::rethrow_exception(_handle.promise().error);
        }
    }

    Handle _handle;
};

inline std::coroutine_handle<> Task::Continue::await_suspend(Handle ended) noexcept {
    const std::coroutine_handle<> awaiting = ended.promise().awaiting;
    return awaiting ? awaiting : std::noop_coroutine();
}

class Pause {
public:
    Pause(Wait::For what, double seconds) : _what(what), _seconds(seconds) {}

    bool await_ready() const { return false; }
    void await_suspend(Task::Handle task) const { *task.promise().wait = {_what, _seconds, task}; }
    void await_resume() const {}

private:
    Wait::For _what;
    double _seconds;
};

/// To be awaited inside a task: `co_await nextFrame();`
inline Pause nextFrame() {
    return {Wait::For::Frame, 0};
}

/// Resumes when the frame has been drawn.
inline Pause frameEnd() {
    return {Wait::For::FrameEnd, 0};
}

/// Waits `count` seconds, and at least until the next frame.
inline Pause seconds(double count) {
    return {Wait::For::Time, count};
}

}  // namespace game::engine
