#pragma once

#include <string>
#include <utility>
#include <vector>

namespace game::dialogs {

/// Reports to the analytics how long a tab was open, and how far the player has scrolled through each of its lists.
class TabVisit {
public:
    /// The names of the events begin with "Interface:" and the subject. The lists are reported in this order.
    explicit TabVisit(const std::string& subject, const std::vector<std::string>& lists = {});

    void open();
    /// Reports a button of the tab.
    void trackClick(const std::string& button) const;
    /// Of several percentages for one list, the largest is kept.
    void noteViewed(const std::string& list, int percent);
    /// Does nothing unless the visit is open.
    void close();
    bool isOpen() const { return _isOpen; }

private:
    std::string _prefix;
    std::vector<std::pair<std::string, int>> _viewedPercents;
    double _openedAt = 0;  // server time in milliseconds
    bool _isOpen = false;
};

}  // namespace game::dialogs
