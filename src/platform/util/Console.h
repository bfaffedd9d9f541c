// The model of the developer console, without a view: its lines and its commands.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace game {

class Console {
public:
    enum class Level { Log, Debug, Info, Warning, Error };

    struct Line {
        Level level;
        std::string channel;  ///< may be empty
        std::string text;
    };

    static Console& instance();

    /// The most recent lines, oldest first.
    const std::deque<Line>& lines() const { return _lines; }
    void write(Line line);

    /// The handler receives the text after the command's name. Names are case-insensitive; a new command replaces one
    /// of the same name.
    using Command = std::function<void(const std::string& arguments)>;
    void addCommand(std::string_view name, Command handler);
    void run(std::string_view line);

    bool visible = false;
    /// Whether a long press on the screen shows it: for administrators, and in the environments "rc" and "qa".
    bool opensByGesture = false;

private:
    std::deque<Line> _lines;
    std::map<std::string, Command, std::less<>> _commands;
};

}  // namespace game
