/*
 * Gives a desktop its own versions of the game's services, made of installed programs and plain
 * files. offerDesktop() sets up those that the settings or the PATH allow and leaves the others as
 * they were. File work for save copies and analytics is handed to an Outside and awaited in a
 * coroutine, with copies of the data it needs, so that callers can go on meanwhile. Browser and
 * notifications start other programs, but only where Services lets them open windows.
 */
#include "engine/services/desktop.h"

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"
#include "engine/services/accounts.h"
#include "engine/services/analytics.h"
#include "engine/services/leaderboards.h"
#include "engine/services/notifications.h"
#include "engine/services/pages.h"
#include "engine/services/saved_games.h"

#include <cstring>
#include <filesystem>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

namespace engine {

namespace {

bool isInstalled(const std::string& program)
{
    // Without a PATH the list is empty and nothing counts as installed.
    const char* const path = std::getenv("PATH");
    std::string folders = path ? path : "";
    while (!folders.empty()) {
        // "/usr/bin:/bin" gives /usr/bin first, then /bin. At the last folder find() returns npos,
        // which min() turns into the length of the rest; erase() then stops at the end of the text
        // by itself.
        const std::size_t end = std::min(folders.find(':'), folders.size());
        if (::access((folders.substr(0, end) + '/' + program).c_str(), X_OK) == 0)
            return true;
        folders.erase(0, end + 1);
    }
    return false;
}

/// Without a shell, so that no text among the arguments is more than a text. Nobody waits for its end: a browser may
/// stay open longer than the game.
void runProgram(std::vector<std::string> arguments)
{
    // The call wants writable strings and a null pointer after the last. They point into
    // `arguments`, which is a copy of this function's own and lasts until the call is over.
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    pid_t process;
    // The error is the returned number, not errno. The program is looked up in the PATH.
    if (const int error = ::posix_spawnp(&process, pointers[0], nullptr, nullptr, pointers.data(), environ))
        return logError(arguments[0] + ": " + std::strerror(error));
    // An ended child stays in the process table until it is waited for, so a thread of its own
    // does that and the game goes on. It holds nothing but the process id.
    std::thread([process] { ::waitpid(process, nullptr, 0); }).detach();
}

// ------------------------------------------------------------------------------------------------------- who plays

class NamedAccount final : public Accounts
{
public:
    explicit NamedAccount(std::string name) : name(std::move(name)) {}
    // The id is made from the name alone, so a player keeps it from one start to the next, and
    // another name is another player.
    Task<SignIn> signIn() override { return doneTask(SignIn{SignIn::Success, hashOf(name).substr(0, 12), name}); }

private:
    std::string name;
};

// -------------------------------------------------------------------------------------------------- copies of saves

/// In a folder that the player has chosen. Beside each copy stands whose it is. Devices may share the folder: of each
/// other game its last copy is kept, and of the latest games only.
class CopiesInFolder final : public Owner, public SavedGames
{
public:
    explicit CopiesInFolder(std::string folder) : folder(std::move(folder)) {}

    Task<> open(std::string) override
    {
        const Task<> work = place.ask([folder = folder] { makeFolder(folder); });
        co_await work;
    }

    Task<> write(std::string name, Bytes save, std::string game) override
    {
        // The job has its own copies and calls only static functions, so it doesn't touch this
        // object from outside.
        const Task<> work = place.ask([path = folder + '/' + name, save = std::move(save), game] {
            // If game B writes slot.sav where A's copy lies, A's is moved to a place such as
            // slot-1.sav first. A copy without a note gives an empty owner and is kept in the same
            // way.
            if (const std::string other = gameOf(path); fileExists(path) && other != game)
                keep(path, other);
            replaceFile(noteOf(path), game); // first, so that no copy is ever taken for another game's
            replaceFile(path, save);
        });
        co_await work;
    }

private:
    static constexpr int mostKept = 5;

    static std::string noteOf(const std::string& path) { return path + ".game"; }
    static std::string gameOf(const std::string& path)
    {
        return fileExists(noteOf(path)) ? readText(noteOf(path)) : "";
    }

    /// In the place of its last copy, or in a free one, or in that of the oldest.
    static void keep(const fs::path& path, const std::string& game)
    {
        std::string place;
        for (int i = 1; i <= mostKept; ++i) {
            // For "saves/slot.sav" and i = 2 this is "saves/slot-2.sav".
            const std::string each =
                path.parent_path() / (path.stem().string() + '-' + std::to_string(i) + path.extension().string());
            // Stops at the first place that is free or has this game already. Until then `place`
            // follows the oldest copy seen, so when all five belong to others, that one is given
            // up. An empty `game` is an unknown owner, and two unknown copies are not taken for
            // one game's.
            if (!fileExists(each) || (!game.empty() && gameOf(each) == game)) {
                place = each;
                break;
            }
            if (place.empty() || fs::last_write_time(each) < fs::last_write_time(place))
                place = each;
        }
        if (!fileExists(place))
            logWarning("The copy of another game is kept as " + place);
        replaceFile(noteOf(place), game);
        // Replaces a copy that is there already. The old note beside `path` stays until write()
        // puts the new one in its place.
        fs::rename(path, place);
    }

    std::string folder;
    // Has to stand after `folder`, as members are initialised in the order of their declaration.
    Outside place{folder};
};

// ----------------------------------------------------------------------------------------------------- leaderboards

/// A table in the player's folder, of all who have played here.
class TableOfScores final : public Owner, public Leaderboards
{
public:
    explicit TableOfScores(std::string player) : player(std::move(player))
    {
        // Read into `kept` and moved over only when complete, so a wrong entry doesn't leave half
        // a table in `boards`. The result decides whether report() may replace the file.
        mayWrite = restoreJson(path, [this](const Value& file) {
            decltype(boards) kept;
            for (const auto& [board, scores] : file.map())
                for (const auto& [name, score] : scores.map())
                    kept[board][name] = score.integer();
            boards = std::move(kept);
        });
    }

    Task<Page> load(std::string board, int from, int count) override
    {
        Page page;
        // A board not heard of before is created empty here, so the page is then empty too.
        const std::map<std::string, std::int64_t>& scores = boards[board];
        for (const auto& [name, score] : scores)
            page.scores.push_back({name, score});
        // The map is in the order of names, and a stable sort keeps that order among equal scores.
        std::ranges::stable_sort(page.scores, std::greater(), &Score::value);
        // Both ends are cut to what is there: of 12 scores, from = 10 and count = 5 leave the last
        // 2.
        page.scores.erase(page.scores.begin(),
                          page.scores.begin() + std::min<std::ptrdiff_t>(from, page.scores.size()));
        page.scores.resize(std::min(page.scores.size(), std::size_t(count)));
        const auto own = scores.find(player);
        // A player without a score gets 0 here, not an empty optional.
        page.own = Score{player, own == scores.end() ? 0 : own->second};
        return doneTask(std::move(page));
    }

    void report(const std::string& board, std::int64_t score) override
    {
        // An existing score is left alone by try_emplace, so it can be compared first. A new one
        // goes on to be saved, even if it is 0.
        const auto [place, isNew] = boards[board].try_emplace(player, score);
        if (!isNew && place->second >= score)
            return;
        place->second = score;
        // The score counts for this run even if the file has to stay as it is.
        if (!mayWrite)
            return;
        Value::Map file;
        for (const auto& [name, scores] : boards)
            file.emplace_back(name, Value::Map(scores.begin(), scores.end()));
        const std::string text = toJson(file, 4) + '\n';
        writeFile(path, Bytes(text.begin(), text.end())).detach();
    }

    bool show() override { return false; }

private:
    const std::string path = the<Folders>().player + "/leaderboards.json";
    std::string player;
    std::map<std::string, std::map<std::string, std::int64_t>> boards;
    bool mayWrite = false;
};

// ---------------------------------------------------------------------------------------------------- notifications

/// Those of the desktop, as long as the program runs.
class DesktopNotifications final : public Owner, public Notifications
{
public:
    DesktopNotifications()
    {
        the<Frame>().every(
            1, *this, [this] { showDue(); }, Pace::Real);
    }

    Task<bool> askPermission() override { return doneTask(true); }
    void addChannel(const Channel&) override {}

    int schedule(const std::string&, const Message& message) override
    {
        // Ids start from the seconds of the UTC clock, cut to 30 bits. That is at most 1073741823,
        // which leaves an int as many again to count up.
        waiting.emplace(++lastId, message);
        return lastId;
    }

    void cancel(int id) override { waiting.erase(id); }

private:
    void showDue()
    {
        if (waiting.empty())
            return;
        // Local time, as Message::time is.
        const DateTime now = the<Clock>().now();
        // True removes the message, so it is shown once; one whose time has passed goes out at the
        // next check, however late.
        std::erase_if(waiting, [&](const auto& each) {
            const Message& message = each.second;
            if (now < message.time)
                return false;
            logInfo(message.title + " " + message.text, "notification");
            // After "--" a title that begins with a dash is still text and not an option.
            if (the<Services>().mayOpenWindows)
                runProgram({"notify-send", "--app-name=Nightlatch", "--", message.title, message.text});
            return true;
        });
    }

    std::map<int, Message> waiting;
    // Ids are remembered over a restart, so those of two runs have to differ.
    int lastId = int(the<Clock>().utcNow().ticks / TimeSpan::perSecond & 0x3fffffff);
};

// ------------------------------------------------------------------------------------------------------------ pages

class Browser final : public Pages
{
public:
    void open(const std::string& address) override
    {
        // Checked before xdg-open gets it, as that would open files and other kinds of address as
        // well.
        if (!address.starts_with("https://") && !address.starts_with("http://"))
            return logError("This is no page: " + address);
        logInfo("Opens " + address);
        if (the<Services>().mayOpenWindows)
            runProgram({"xdg-open", address});
    }
};

// -------------------------------------------------------------------------------------------------------- analytics

/// One JSON object a line. When they can't be written, nothing more is taken down until the next start.
class LinesInFile final : public Owner, public Analytics
{
public:
    explicit LinesInFile(std::string path) : path(std::move(path))
    {
        // Lines gather in memory and go out about once a second, so a busy moment costs one write
        // and not one for each event.
        the<Frame>().every(
            1, *this, [this] { flush(); }, Pace::Real);
        // Without this, the lines of the last second would be lost at the end.
        the<Workers>().finishing.connect(*this, [this] { flush(); });
    }

    void setUser(const std::string& service, const std::string& id, const std::string& name) override
    {
        send(service, "user", {{"id", id}, {"name", name}});
    }

    void send(const std::string& service, const std::string& event, Value::Map parameters) override
    {
        if (isLost)
            return;
        lines += toJson(Value::Map{{"time", shortOf(the<Clock>().utcNow())},
                                   {"service", service},
                                   {"event", event},
                                   {"parameters", std::move(parameters)}}) +
                 '\n';
    }

    void flush() override
    {
        // A write that goes on takes new lines along in its own loop; a second one beside it is
        // not needed.
        if (!lines.empty() && !isWriting)
            write().detach();
    }

private:
    Task<> write()
    {
        isWriting = true;
        try {
            while (!lines.empty()) {
                // The exchange empties `lines` before the wait, so send() can go on filling it. If
                // 3 lines go out and 2 more come meanwhile, the next round writes those 2.
                const Task<> work = place.ask([path = path, lines = std::exchange(lines, {})] {
                    std::ofstream file(path, std::ios::app);
                    file << lines;
                    // Flushed here because the destructor of the stream would swallow an error,
                    // such as a full disk.
                    if (!file.flush())
                        throw std::runtime_error("Unable to write to " + path);
                });
                co_await work;
            }
        } catch (...) {
            // The lines of the failed round are not tried again, and with isLost set send() drops
            // all that follow.
            logException("analytics");
            isLost = true;
            lines.clear();
        }
        isWriting = false;
    }

    std::string path, lines;
    Outside place{path};
    bool isWriting = false, isLost = false;
};

} // namespace

void offerDesktop(Services& services)
{
    const Settings& settings = the<Settings>();
    services.pages = std::make_unique<Browser>();
    // An empty setting leaves its service as it was. Account and scores come together, as both go
    // by this name.
    if (const std::string name = settings.get("playerName", ""); !name.empty()) {
        services.accounts = std::make_unique<NamedAccount>(name);
        services.leaderboards = std::make_unique<TableOfScores>(name);
    }
    if (const std::string folder = settings.get("saveCopies", ""); !folder.empty())
        services.savedGames = std::make_unique<CopiesInFolder>(folder);
    if (const std::string file = settings.get("analytics", ""); !file.empty())
        services.analytics = std::make_unique<LinesInFile>(file);
    if (isInstalled("notify-send"))
        services.notifications = std::make_unique<DesktopNotifications>();
}

} // namespace engine
