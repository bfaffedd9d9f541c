#pragma once

#include <memory>
#include <utility>

namespace game {

/// A node that left its queue still knows the one after it, so who walks along may remove what he stands on.
template <class T>
struct QueueNode {
    T data;
    std::shared_ptr<QueueNode> next;
};

/// A list to be used at both ends while others walk along it.
template <class T>
class Queue {
public:
    using Node = std::shared_ptr<QueueNode<T>>;

    bool isEmpty() const { return !_first; }
    int length() const { return _length; }

    /// Null when it is empty.
    const Node& head() const { return _first; }
    const Node& tail() const { return _last; }

    void push(T data) {
        Node node = std::make_shared<QueueNode<T>>(std::move(data));
        (_last ? _last->next : _first) = node;
        _last = std::move(node);
        ++_length;
    }

    void unshift(T data) {
        _first = std::make_shared<QueueNode<T>>(std::move(data), _first);
        if (!_last) {
            _last = _first;
        }
        ++_length;
    }

    /// The first one, taken out; an empty value when there is none.
    T shift() {
        if (!_first) {
            return T();
        }
        const Node node = _first;
        unlink(nullptr, node);
        return node->data;
    }

    /// The first one equal to this.
    void removeNode(const T& data) {
        Node before;
        for (Node node = _first; node; node = node->next) {
            if (node->data == data) {
                unlink(before, node);
                return;
            }
            before = node;
        }
    }

    void clear() {
        _first.reset();
        _last.reset();
        _length = 0;
    }

private:
    void unlink(const Node& before, const Node& node) {
        (before ? before->next : _first) = node->next;
        if (_last == node) {
            _last = before;
        }
        --_length;
    }

    Node _first;
    Node _last;
    int _length = 0;
};

}  // namespace game
