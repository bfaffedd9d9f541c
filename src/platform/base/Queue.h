#pragma once

#include <memory>
#include <utility>

namespace game {

/// A removed node still points to its successor, so the current node may be removed during iteration.
template <class T>
struct QueueNode {
    T data;
    std::shared_ptr<QueueNode> next;
};

/// A double-ended list that may be changed while it is iterated.
template <class T>
class Queue {
public:
    using Node = std::shared_ptr<QueueNode<T>>;

    bool isEmpty() const { return !_first; }
    int length() const { return _length; }

    /// Null when the queue is empty.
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

    /// Removes and returns the first item; an empty value if the queue is empty.
    T shift() {
        if (!_first) {
            return T();
        }
        const Node node = _first;
        unlink(nullptr, node);
        return node->data;
    }

    /// Removes the first item equal to `data`.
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
