#include "engine/storage/document_file.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <optional>
#include <utility>

namespace Engine {
namespace {

// Whoever writes is counted by triggers, versions of the game that know nothing of it too. This one counts what it
// has written once at the end, since SQLite keeps a second journal for each document that triggers something.
constexpr const char* Setup =
    "PRAGMA locking_mode=EXCLUSIVE;"  // a second game on the same data would undo what this one saves
    "PRAGMA temp_store=MEMORY;"       // else whatever may have to be undone takes 64 kB for a moment
    "PRAGMA synchronous=OFF;"         // nothing can be lost of a new file
    "PRAGMA journal_mode=WAL;"
    "CREATE TABLE IF NOT EXISTS documents(id INTEGER PRIMARY KEY, collection TEXT NOT NULL, key TEXT NOT NULL,"
    " text TEXT NOT NULL, UNIQUE(collection, key));"
    "CREATE TABLE IF NOT EXISTS changes(id INTEGER PRIMARY KEY, count INTEGER NOT NULL);"
    "INSERT OR IGNORE INTO changes VALUES(1, 0);"
    "CREATE TRIGGER IF NOT EXISTS added AFTER INSERT ON documents BEGIN UPDATE changes SET count=count+1; END;"
    "CREATE TRIGGER IF NOT EXISTS changed AFTER UPDATE ON documents BEGIN UPDATE changes SET count=count+1; END;"
    "CREATE TRIGGER IF NOT EXISTS removed AFTER DELETE ON documents BEGIN UPDATE changes SET count=count+1; END;"
    "PRAGMA synchronous=NORMAL;";
constexpr const char* Put =
    "INSERT INTO documents(collection, key, text) VALUES(?1, ?2, ?3)"
    " ON CONFLICT(collection, key) DO UPDATE SET text = excluded.text";
constexpr const char* Remove = "DELETE FROM documents WHERE collection = ?1 AND key = ?2";

/// One statement; its values are bound in order and read by column.
class Statement {
 public:
  Statement(sqlite3* file, const char* sql, std::initializer_list<std::string_view> values = {}) {
    if (sqlite3_prepare_v2(file, sql, -1, &statement, nullptr) == SQLITE_OK) Bind(values);
  }
  Statement(const Statement&) = delete;
  ~Statement() { sqlite3_finalize(statement); }

  int Step() { return statement ? sqlite3_step(statement) : SQLITE_ERROR; }
  /// From the start, with other values.
  int StepWith(std::initializer_list<std::string_view> values) {
    sqlite3_reset(statement);
    Bind(values);
    return Step();
  }
  std::string Text(int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string(text, sqlite3_column_bytes(statement, column)) : std::string();
  }
  std::int64_t Number(int column) { return sqlite3_column_int64(statement, column); }

 private:
  void Bind(std::initializer_list<std::string_view> values) {
    int place = 0;
    for (const auto value : values)
      sqlite3_bind_text(statement, ++place, value.data() ? value.data() : "", static_cast<int>(value.size()),
                        SQLITE_STATIC);
  }

  sqlite3_stmt* statement = nullptr;
};

std::string Escaped(const std::string& path) {
  std::string escaped;
  for (const char c : path) escaped += c == '%' ? "%25" : c == '?' ? "%3f" : c == '#' ? "%23" : std::string(1, c);
  return escaped;
}

/// It is for its owner only, who may write it.
void SetRights(const std::string& path) {
  if (::chmod(path.c_str(), 0600) == 0 || errno != ENOENT) return;
  const int made = ::open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (made >= 0) ::close(made);
}

}  // namespace

// Opening

DocumentFile::DocumentFile() : file(nullptr, sqlite3_close) {}
DocumentFile::~DocumentFile() = default;

DocumentFile::Outcome DocumentFile::Open(const std::string& path) {
  Close();
  SetRights(path);
  sqlite3* opened = nullptr;
  int code = sqlite3_open_v2(path.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  file.reset(opened);
  if (code == SQLITE_OK) code = SetUp();
  if (code == SQLITE_OK) {
    Statement check(opened, "PRAGMA quick_check(1)");
    code = check.Step();
    if (code == SQLITE_ROW) code = check.Text(0) == "ok" ? SQLITE_OK : SQLITE_CORRUPT;
  }
  const Outcome outcome = Answer(code);
  // What is damaged stays as it is, for whoever looks into it.
  if (outcome == Outcome::Damaged) sqlite3_db_config(opened, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
  return outcome;
}

void DocumentFile::OpenInMemory() {
  sqlite3* opened = nullptr;
  sqlite3_open_v2(":memory:", &opened, SQLITE_OPEN_READWRITE, nullptr);
  file.reset(opened);
  SetUp();
}

int DocumentFile::SetUp() const {
  const int code = Run(Setup);
  sqlite3_db_config(file.get(), SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, nullptr);
  return code;
}

void DocumentFile::Close() { file.reset(); }

DocumentFile::Outcome DocumentFile::Answer(int code) {
  isTaken = code == SQLITE_BUSY;
  if (code == SQLITE_OK) return Outcome::Done;
  problem = isTaken ? "another game runs with it" : sqlite3_errstr(code);
  const bool damaged = (code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB;
  return damaged ? Outcome::Damaged : Outcome::Impossible;
}

DocumentState DocumentFile::Salvage(const std::string& path) {
  const std::string address = "file:" + Escaped(path);
  // A folder that can't be written has no place for the files that SQLite wants beside it, until it is told that
  // nobody will change anything.
  for (const char* way : {"?mode=rw", "?immutable=1"}) {
    DocumentFile remains;
    sqlite3* opened = nullptr;
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_URI;
    const int code = sqlite3_open_v2((address + way).c_str(), &opened, flags, nullptr);
    remains.file.reset(opened);
    if (code != SQLITE_OK) continue;
    sqlite3_db_config(opened, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    remains.Run("PRAGMA locking_mode=EXCLUSIVE");
    if (auto state = remains.ReadState(); !state.documents.empty()) return state;
  }
  return {};
}

// Reading

int DocumentFile::Run(const char* sql) const { return sqlite3_exec(file.get(), sql, nullptr, nullptr, nullptr); }

std::optional<std::string> DocumentFile::Read(std::string_view collection, std::string_view key) const {
  Statement row(file.get(), "SELECT text FROM documents WHERE collection = ?1 AND key = ?2", {collection, key});
  return row.Step() == SQLITE_ROW ? std::optional(row.Text(0)) : std::nullopt;
}

std::vector<Document> DocumentFile::ReadAll(std::string_view collection) const {
  std::vector<Document> all;
  Statement rows(file.get(), "SELECT key, text FROM documents WHERE collection = ?1 ORDER BY id", {collection});
  while (rows.Step() == SQLITE_ROW) all.push_back({std::string(collection), rows.Text(0), rows.Text(1)});
  return all;
}

DocumentState DocumentFile::ReadState() const {
  const auto collect = [&](const char* sql) {
    std::vector<Document> found;
    Statement rows(file.get(), sql);
    int code;
    while ((code = rows.Step()) == SQLITE_ROW) found.push_back({rows.Text(0), rows.Text(1), rows.Text(2)});
    return std::pair(std::move(found), code == SQLITE_DONE);
  };
  auto [documents, whole] = collect("SELECT collection, key, text FROM documents NOT INDEXED ORDER BY id");
  if (!whole) {  // what lies behind the damage is read from the end
    const auto [back, ignored] =
        collect("SELECT collection, key, text FROM documents NOT INDEXED ORDER BY id DESC");
    documents.insert(documents.end(), back.rbegin(), back.rend());
  }
  return {Changes(), std::move(documents)};
}

std::int64_t DocumentFile::Changes() const {
  Statement count(file.get(), "SELECT count FROM changes");
  return count.Step() == SQLITE_ROW ? count.Number(0) : 0;
}

// Writing

DocumentFile::Outcome DocumentFile::Write(std::span<const Document> documents) {
  return InOneWrite(false, documents, 0);
}

DocumentFile::Outcome DocumentFile::Replace(const DocumentState& state) {
  return InOneWrite(true, state.documents, state.changes);
}

int DocumentFile::PutAll(std::span<const Document> documents) {
  std::optional<Statement> put, remove;
  for (const auto& [collection, key, text] : documents) {
    std::optional<Statement>& statement = text ? put : remove;
    if (!statement) statement.emplace(file.get(), text ? Put : Remove);
    const int code = text ? statement->StepWith({collection, key, *text}) : statement->StepWith({collection, key});
    if (code != SQLITE_DONE) return code;
  }
  return SQLITE_OK;
}

DocumentFile::Outcome DocumentFile::InOneWrite(bool anew, std::span<const Document> documents,
                                               std::int64_t changes) {
  const int before = sqlite3_total_changes(file.get());
  int code = Run("BEGIN IMMEDIATE");
  if (code == SQLITE_OK && anew) code = Run("DELETE FROM documents");
  if (code == SQLITE_OK) code = PutAll(documents);
  const std::string count =
      anew ? std::to_string(changes) : "count+" + std::to_string(sqlite3_total_changes(file.get()) - before);
  if (code == SQLITE_OK) code = Run(("UPDATE changes SET count=" + count).c_str());
  if (code == SQLITE_OK) code = Run("COMMIT");
  if (code != SQLITE_OK) Run("ROLLBACK");
  return Answer(code);
}

void DocumentFile::Settle() {
  sqlite3_wal_checkpoint_v2(file.get(), nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

}  // namespace Engine
