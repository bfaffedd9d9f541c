#pragma once

#include <string>
#include <vector>

namespace game::player {

struct StandInPerson {
    std::string id;
    std::string firstName;
    std::string lastName;
    bool plays = false;
    /// The name of a picture in the resource server's folder "standIn/".
    std::string picture = {};

    std::string photoUrl() const;
};

/// The made-up account with which the player logs in to a stand-in network. The session is kept in a file, as a real
/// SDK keeps it over restarts of the game. Tests change the people before they log in.
class StandInAccount {
public:
    StandInAccount(std::string sessionFileName, StandInPerson player)
        : me(std::move(player)), _sessionFileName(std::move(sessionFileName)) {}

    /// Reads the session of an earlier run. Where it can't be read, the player has to log in again.
    void resume();
    void logIn() { saveSession(me.id); }
    void logOut() { saveSession(""); }

    bool isLoggedIn() const { return !_userId.empty(); }
    const std::string& userId() const { return _userId; }
    /// Empty without a session. It opens nothing: the stand-in server takes any token.
    std::string token() const { return isLoggedIn() ? "stand-in-session-of-" + _userId : ""; }

    /// The text of the login box.
    std::string describeLogin() const;
    /// The text of a box that sends the message to these friends; without any, to the player's own wall.
    std::string describeMessage(const std::string& message, const std::vector<std::string>& friendIds) const;

    StandInPerson me;
    /// Those who play are known to the stand-in server under the same ids.
    std::vector<StandInPerson> friends = {
        {"Rosa", "Rosa", "Linden", true, "rosa"},  {"Tom", "Tom", "Barley", true, "tom"},
        {"Vera", "Vera", "Malina", true, "vera"},  {"Ilya", "Ilya", "Orekhov", true, "ilya"},
        {"Nina", "Nina", "Clover", false, "nina"}, {"Oscar", "Oscar", "Millet", false, "oscar"}};

private:
    void saveSession(const std::string& userId);

    std::string _sessionFileName;
    std::string _userId;
};

}  // namespace game::player
