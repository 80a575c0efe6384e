/*
 * Plays scenario files against a game that runs in a child process. PlayFile hands the lines to a
 * Player, which deals with the words about the process, its data and its start options itself and
 * sends the others through a socket pair. Serve plays those in the child and answers with the
 * clock and "ok" or a reason. Both sides must keep in step: one answer after the start and one to
 * each line, but none to "close", after which the child exits.
 */
#include <fcntl.h>
#include <signal.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/clock.h"
#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/shell/scenario.h"
#include "engine/shell/scenario_words.h"
#include "engine/shell/session.h"
#include "engine/shell/write_killer.h"

namespace Engine {
namespace {

// Between the player and the game: each message is its length and its text. The game answers every line with
// its clock and, after a failure, with the reason and what was on screen.

void Send(int socket, const std::string& text) {
  // "ok" travels as "2", a line break and "ok". One write may take only a part, hence the loop.
  // When the other side is gone this just returns, and the next Receive finds out.
  const std::string message = std::to_string(text.size()) + "\n" + text;
  for (std::size_t sent = 0; sent < message.size();) {
    const ssize_t n = write(socket, message.data() + sent, message.size() - sent);
    if (n <= 0) return;
    sent += static_cast<std::size_t>(n);
  }
}

/// Nothing when the other side is gone.
std::optional<std::string> Receive(int socket) {
  std::size_t size = 0;
  for (char c = 0; c != '\n';) {
    // Byte by byte up to the line break, so that nothing of the text behind it is swallowed. The
    // digits add up from the left: "12" is 1, then 1 * 10 + 2.
    if (read(socket, &c, 1) != 1) return {};
    if (c != '\n') size = size * 10 + static_cast<std::size_t>(c - '0');
  }
  std::string text(size, 0);
  for (std::size_t got = 0; got < size;) {
    const ssize_t n = read(socket, text.data() + got, size - got);
    if (n <= 0) return {};
    got += static_cast<std::size_t>(n);
  }
  return text;
}

/// The life of one game process: starts the game and plays the lines that arrive.
[[noreturn]] void Serve(int socket, const SessionOptions& options, const std::function<void()>& startGame) {
  int status = 0;
  {
    // Lives in a block of its own because std::exit doesn't destroy the locals of its caller; so
    // the session is gone before the process ends.
    Session session(options);
    Guarded("start", startGame);
    // Start waits for this first answer, so no line is sent before the game has started.
    Send(socket, std::to_string(Clock::UtcNow().Ticks()) + " ok");
    while (const auto line = Receive(socket)) {
      if (*line == "close") {
        session.Close();
        break;
      }
      std::string answer = "ok";
      try {
        PlayScenarioLine(SplitScenarioLine(*line));
      } catch (const std::exception& e) {
        std::string screen = "nothing";
        Guarded("tree", [&] { screen = Scenario::Tree(); });
        answer = std::string(e.what()) + "\n--- on screen ---\n" + screen;
      }
      Send(socket, std::to_string(Clock::UtcNow().Ticks()) + " " + answer);
    }
  }
  std::fflush(nullptr);
  std::exit(status);  // with the sanitizers' checks
}

/// One scenario: its lines, the data folder that it plays on, and the game's process.
class Player {
 public:
  explicit Player(const std::function<void()>& startGame) : startGame(startGame) {
    options.width = 540;
    options.height = 1170;
    options.headless = true;
    // The same day wherever and whenever it is played.
    options.utc = DateTime(2026, 3, 2, 8, 30, 0, DateTime::Kind::Utc);
    options.zone = "Europe/Berlin";
    Fresh();
  }
  // The process goes first, so that it can't write into the folder while that is removed.
  ~Player() {
    Kill();
    RemoveData();
  }

  void Play(const ScenarioLine& line, const std::string& text) {
    const std::string& word = line[0];
    // After a kill by the WriteKiller, lines are skipped up to the next of these two words, since
    // the writer of a scenario can't know at which line the game dies.
    if (hasDied && word != "kill" && word != "restart") return;  // its next life begins there
    hasDied = false;
    if (word == "fresh") {
      Fresh();
    } else if (word == "start") {
      options.debug = line.size() > 1 && line[1] == "--debug";
      Start();
    } else if (word == "restart") {
      // Close does nothing when no game runs, so this also starts the game again after a kill.
      Close();
      Start();
    } else if (word == "close") {
      Close();
    } else if (word == "kill" && line.size() > 1 && IsRunning()) {
      // With a number the killer is only set up and play goes on; the game's end then shows in
      // Answer. Without one, the next branch kills at once.
      killer = std::make_unique<WriteKiller>(process, options.dataFolder, std::stoi(line[1]));
    } else if (word == "kill") {
      Kill();
    } else if (word == "delete" && line.size() == 2) {
      std::filesystem::remove_all(options.dataFolder + "/" + line[1]);
    } else if (word == "damage" && line.size() > 1) {
      Damage(options.dataFolder + "/" + line[1], line.size() > 2 ? std::stoi(line[2]) : 0);
    } else if (word == "window" && !IsRunning() && line.size() == 3) {
      // This, remote and clock fill the options for the next start. While the game runs their
      // conditions fail, and the line goes to the game instead.
      options.width = std::stoi(line[1]);
      options.height = std::stoi(line[2]);
    } else if (word == "remote" && !IsRunning()) {
      if (line.size() != 3) throw ScenarioFailure("remote KEY VALUE");
      options.remote.emplace_back(line[1], line[2]);
    } else if (word == "clock" && !IsRunning()) {
      // Sets the clock of the player's own process, which is then read back as the time of the
      // next start.
      SetScenarioClock(line);
      options.utc = Clock::UtcNow();
      options.zone = line.size() > 2 ? line[2] : "";
    } else {
      if (!IsRunning()) throw ScenarioFailure("the game isn't running");
      Ask(text);
      if (word == "clock" && line.size() > 2) options.zone = line[2];  // the device keeps it over a restart
    }
  }

  void Close() {
    if (!IsRunning()) return;
    Send(socket, "close");
    Receive(socket);  // ends with the process
    const int status = Reap();
    if (status != 0) throw ScenarioFailure("the game ended with " + Describe(status));
  }

 private:
  bool IsRunning() const { return process > 0; }

  void Fresh() {
    Kill();
    RemoveData();
    // The six X are overwritten in place by mkdtemp, which makes the folder under a name that is
    // still free.
    std::string name = std::filesystem::temp_directory_path() / "game-scenario-XXXXXX";
    if (!mkdtemp(name.data())) throw ScenarioFailure("no room for a data folder");
    options.dataFolder = name;
  }
  void RemoveData() {
    std::error_code ignored;
    if (!options.dataFolder.empty()) std::filesystem::remove_all(options.dataFolder, ignored);
  }

  /// What a worn-out memory does to a file.
  static void Damage(const std::string& name, int page) {
    constexpr int PageSize = 4096;
    std::fstream file(name, std::ios::in | std::ios::out | std::ios::binary);
    // Page 2 covers the bytes from 8192 to 12287. Opened for reading and writing, a missing file
    // isn't created, so the flush below fails and the scenario hears of it.
    file.seekp(page * PageSize);
    file << std::string(PageSize, '#');
    if (!file.flush()) throw ScenarioFailure("there is no " + name);
  }

  void Start() {
    if (IsRunning()) throw ScenarioFailure("the game runs already");
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw ScenarioFailure("no connection");
    // Text still in the buffers would be copied by fork and could be printed twice.
    std::fflush(nullptr);
    process = fork();
    if (process == 0) {
      close(ends[0]);
      Serve(ends[1], options, startGame);
    }
    // Each side keeps one end. Were the child's end open here too, Receive would wait forever
    // after the child has ended.
    close(ends[1]);
    socket = ends[0];
    Answer();
  }

  void Ask(const std::string& text) {
    Send(socket, text);
    Answer();
  }

  void Answer() {
    const auto answer = Receive(socket);
    // No answer means that the child has ended. If the killer did it, that is what the scenario
    // asked for, and play goes on; otherwise the exit status becomes the failure.
    if (!answer && killer && killer->HasKilled()) {
      std::printf("killed\n");
      hasDied = true;
      return static_cast<void>(Reap());
    }
    if (!answer) throw ScenarioFailure("the game ended with " + Describe(Reap()));
    // Splits at the first space only, as the reason after the clock has spaces of its own.
    const std::size_t space = answer->find(' ');
    // The game's clock moves on in the child alone; kept here, it lets a restart go on from the
    // same time.
    options.utc = DateTime(std::stoll(answer->substr(0, space)), DateTime::Kind::Utc);
    if (const std::string said = answer->substr(space + 1); said != "ok") throw ScenarioFailure(said);
  }

  void Kill() {
    if (!IsRunning()) return;
    ::kill(process, SIGKILL);
    Reap();
  }

  // Collects the ended child and leaves the Player ready for another start. The status can be
  // collected only once, so with a killer it has to come from there.
  int Reap() {
    int status = 0;
    if (killer)
      status = killer->Wait();
    else
      waitpid(process, &status, 0);
    killer.reset();
    process = 0;
    close(socket);
    return status;
  }

  static std::string Describe(int status) {
    return WIFSIGNALED(status) ? std::string("signal ") + strsignal(WTERMSIG(status))
                               : "status " + std::to_string(WEXITSTATUS(status));
  }

  // A reference only: the function must outlive the Player.
  const std::function<void()>& startGame;
  SessionOptions options;
  pid_t process = 0;
  int socket = -1;
  std::unique_ptr<WriteKiller> killer;
  bool hasDied = false;
};

bool PlayLines(Player& player, const std::string& file) {
  std::ifstream in(file);
  std::string text;
  int number = 0;
  try {
    while (std::getline(in, text)) {
      // Empty lines count too, so that the message names the right line of the file.
      ++number;
      const ScenarioLine line = SplitScenarioLine(text);
      if (!line.empty()) player.Play(line, text);
    }
    return true;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s:%d: %s\n  %s\n", file.c_str(), number, text.c_str(), e.what());
    return false;
  }
}

bool PlayFile(const std::string& file, const std::function<void()>& startGame) {
  if (!std::ifstream(file)) {
    std::fprintf(stderr, "%s: can't be read\n", file.c_str());
    return false;
  }
  Player player(startGame);
  // Played first and by the same Player, so the options, data and running game that it leaves
  // behind hold for the scenario as well.
  const std::string always = std::filesystem::path(file).replace_filename("always.txt");
  if ((std::filesystem::exists(always) && !PlayLines(player, always)) || !PlayLines(player, file)) return false;
  try {
    // The destructor would only kill the game; closing it here lets a bad exit status fail the
    // scenario.
    player.Close();
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s: %s\n", file.c_str(), e.what());
    return false;
  }
  std::printf("%s: played\n", file.c_str());
  return true;
}

}  // namespace

int PlayScenarios(const std::vector<std::string>& files, const std::function<void()>& startGame) {
  // The same words on every device, unless the player chooses others.
  setenv("LC_ALL", "en", 1);
  // Otherwise writing to a game that has ended would end the player too; now the write fails and
  // Send returns.
  signal(SIGPIPE, SIG_IGN);
  bool allWell = true;
  // PlayFile stands before the &&, so the remaining files are played even after a failure.
  for (const std::string& file : files) allWell = PlayFile(file, startGame) && allWell;
  return allWell ? 0 : 1;
}

}  // namespace Engine
