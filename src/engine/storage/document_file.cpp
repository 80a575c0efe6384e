#include "engine/storage/document_file.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <utility>
#include <vector>

namespace Engine {
namespace {

// Whoever writes is counted by triggers, versions of the game that know nothing of it too. This one counts what it
// has written once at the end, since SQLite keeps a second journal for each document that triggers something.
constexpr const char* Setup =
    "PRAGMA locking_mode=EXCLUSIVE;"  // a second game on the same data would undo what this one saves
    "PRAGMA temp_store=MEMORY;"       // else whatever may have to be undone takes 64 kB for a moment
    "PRAGMA synchronous=OFF;"         // nothing can be lost of a new file
    "PRAGMA journal_mode=WAL;"
    "BEGIN;"
    "CREATE TABLE IF NOT EXISTS documents(id INTEGER PRIMARY KEY, collection TEXT NOT NULL, key TEXT NOT NULL,"
    " text TEXT NOT NULL, UNIQUE(collection, key));"
    "CREATE TABLE IF NOT EXISTS changes(id INTEGER PRIMARY KEY, count INTEGER NOT NULL);"
    "INSERT OR IGNORE INTO changes VALUES(1, 0);"
    "CREATE TRIGGER IF NOT EXISTS added AFTER INSERT ON documents BEGIN UPDATE changes SET count=count+1; END;"
    "CREATE TRIGGER IF NOT EXISTS changed AFTER UPDATE ON documents BEGIN UPDATE changes SET count=count+1; END;"
    "CREATE TRIGGER IF NOT EXISTS removed AFTER DELETE ON documents BEGIN UPDATE changes SET count=count+1; END;"
    "COMMIT;"
    "PRAGMA synchronous=NORMAL;";
constexpr const char* Put =
    "INSERT INTO documents(collection, key, text) VALUES(?1, ?2, ?3)"
    " ON CONFLICT(collection, key) DO UPDATE SET text = excluded.text";
constexpr const char* Remove = "DELETE FROM documents WHERE collection = ?1 AND key = ?2";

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

/// Its values are bound in order and read by column.
class DocumentFile::Statement {
 public:
  Statement(sqlite3* file, std::string_view sql) : file(file), sql(sql) {}
  Statement(const Statement&) = delete;
  ~Statement() { sqlite3_finalize(statement); }

  int Step() {
    const int code = Prepare();
    return code == SQLITE_OK ? sqlite3_step(statement) : code;
  }
  /// All of it, from the start.
  int Run(std::initializer_list<std::string_view> values) {
    int code = Prepare(), place = 0;
    for (const auto value : values)
      sqlite3_bind_text(statement, ++place, value.data() ? value.data() : "", static_cast<int>(value.size()),
                        SQLITE_STATIC);
    if (code == SQLITE_OK) code = sqlite3_step(statement);
    sqlite3_reset(statement);
    return code == SQLITE_DONE ? SQLITE_OK : code;
  }
  std::string Text(int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string(text, sqlite3_column_bytes(statement, column)) : std::string();
  }
  std::int64_t Number(int column) { return sqlite3_column_int64(statement, column); }

 private:
  int Prepare() {
    return statement ? SQLITE_OK
                     : sqlite3_prepare_v2(file, sql.data(), static_cast<int>(sql.size()), &statement, nullptr);
  }

  sqlite3* file;
  std::string_view sql;
  sqlite3_stmt* statement = nullptr;
};

// Opening

DocumentFile::DocumentFile() : file(nullptr, sqlite3_close) {}
DocumentFile::~DocumentFile() = default;

DocumentFile::Outcome DocumentFile::Open(const std::string& path) {
  Close();
  SetRights(path);
  sqlite3* opened = nullptr;
  int code = sqlite3_open_v2(path.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  file.reset(opened);
  if (code == SQLITE_OK) code = sqlite3_exec(opened, Setup, nullptr, nullptr, nullptr);
  sqlite3_db_config(opened, SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, nullptr);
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

void DocumentFile::Close() {
  kept.clear();
  file.reset();
}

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
    sqlite3_exec(opened, "PRAGMA locking_mode=EXCLUSIVE", nullptr, nullptr, nullptr);
    if (auto state = remains.ReadState(); !state.All().empty()) return state;
  }
  return {};
}

// Reading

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
  DocumentState state;
  for (Document& document : documents) state.Put(std::move(document));
  Statement count(file.get(), "SELECT count FROM changes");
  if (count.Step() == SQLITE_ROW) state.changes = count.Number(0);
  return state;
}

// Writing

DocumentFile::Outcome DocumentFile::Write(std::span<const Document> documents, std::int64_t changes) {
  return InOneWrite(false, documents, changes);
}

DocumentFile::Outcome DocumentFile::Replace(const DocumentState& state) {
  return InOneWrite(true, state.All(), state.changes);
}

int DocumentFile::Run(std::string_view sql, std::initializer_list<std::string_view> values) {
  auto& statement = kept[sql];
  if (!statement) statement = std::make_unique<Statement>(file.get(), sql);
  return statement->Run(values);
}

DocumentFile::Outcome DocumentFile::InOneWrite(bool anew, std::span<const Document> documents,
                                               std::int64_t changes) {
  int code = Run("BEGIN IMMEDIATE");
  if (code == SQLITE_OK && anew) code = Run("DELETE FROM documents");
  for (const auto& [collection, key, text] : documents) {
    if (code != SQLITE_OK) break;
    code = text ? Run(Put, {collection, key, *text}) : Run(Remove, {collection, key});
  }
  if (code == SQLITE_OK) code = Run("UPDATE changes SET count = ?1", {std::to_string(changes)});
  if (code == SQLITE_OK) code = Run("COMMIT");
  if (code != SQLITE_OK) Run("ROLLBACK");
  return Answer(code);
}

void DocumentFile::Settle() {
  sqlite3_wal_checkpoint_v2(file.get(), nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

}  // namespace Engine
