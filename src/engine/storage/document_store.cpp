#include "engine/storage/document_store.h"

#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>

#include "engine/core/log.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

constexpr const char* Setup =
    "PRAGMA locking_mode=EXCLUSIVE;"  // a second game on the same data would undo what this one saves
    "PRAGMA synchronous=OFF;"         // nothing can be lost of a new file
    "PRAGMA journal_mode=WAL;"
    "CREATE TABLE IF NOT EXISTS documents(id INTEGER PRIMARY KEY, collection TEXT NOT NULL, key TEXT NOT NULL,"
    " text TEXT NOT NULL, UNIQUE(collection, key));"
    "PRAGMA synchronous=NORMAL;";
constexpr const char* Put =
    "INSERT INTO documents(collection, key, text) VALUES(?1, ?2, ?3)"
    " ON CONFLICT(collection, key) DO UPDATE SET text = excluded.text";

/// One statement; its values are bound in order and read by column.
class Statement {
 public:
  Statement(sqlite3* file, const char* sql, std::initializer_list<std::string_view> values = {}) {
    if (sqlite3_prepare_v2(file, sql, -1, &statement, nullptr) != SQLITE_OK) return;
    int place = 0;
    for (const auto value : values)
      sqlite3_bind_text(statement, ++place, value.data() ? value.data() : "", static_cast<int>(value.size()),
                        SQLITE_STATIC);
  }
  Statement(const Statement&) = delete;
  ~Statement() { sqlite3_finalize(statement); }

  int Step() { return statement ? sqlite3_step(statement) : SQLITE_ERROR; }
  std::string Text(int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string(text, sqlite3_column_bytes(statement, column)) : std::string();
  }

 private:
  sqlite3_stmt* statement = nullptr;
};

bool IsDamage(int code) { return (code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB; }

bool SameKey(const DocumentStore::Document& a, const DocumentStore::Document& b) {
  return a.key == b.key && a.collection == b.collection;
}

}  // namespace

DocumentStore::DocumentStore(std::string_view name) : path(Files::Path(name)), file(nullptr, sqlite3_close) {
  Open();
}

DocumentStore::~DocumentStore() {
  if (!waiting.empty()) Commit(waiting);
}

namespace {
std::unique_ptr<DocumentStore>& TheMain() {
  static auto* main = new std::unique_ptr<DocumentStore>;
  return *main;
}
}  // namespace

DocumentStore& DocumentStore::Main() {
  static auto* folder = new std::string;
  auto& main = TheMain();
  if (!main || *folder != Files::Folder()) {
    main.reset();
    *folder = Files::Folder();
    main = std::make_unique<DocumentStore>("save.db");
  }
  return *main;
}

void DocumentStore::CloseMain() { TheMain().reset(); }

// Opening

void DocumentStore::Open() {
  Outcome outcome = path.empty() ? Outcome::Impossible : OpenFile(path);
  if (outcome == Outcome::Damaged) {
    SetAside(path);
    outcome = onDisk ? Outcome::Done : Outcome::Impossible;
  }
  onDisk = outcome == Outcome::Done;
  taken = !onDisk && file && sqlite3_errcode(file.get()) == SQLITE_BUSY;
  if (onDisk) return;
  Log::Error(Format("{0} can't be used: {1}. Nothing that happens now will be kept.", path,
                    Problem()));
  OpenFile(":memory:");
}

DocumentStore::Outcome DocumentStore::OpenFile(const std::string& at) {
  sqlite3* opened = nullptr;
  file.reset();
  int code = sqlite3_open_v2(at.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  file.reset(opened);
  if (code == SQLITE_OK) code = sqlite3_exec(opened, Setup, nullptr, nullptr, nullptr);
  if (code == SQLITE_OK) {
    Statement check(opened, "PRAGMA quick_check(1)");
    code = check.Step();
    if (code == SQLITE_ROW) code = check.Text(0) == "ok" ? SQLITE_OK : SQLITE_CORRUPT;
  }
  return code == SQLITE_OK ? Outcome::Done : IsDamage(code) ? Outcome::Damaged : Outcome::Impossible;
}

void DocumentStore::SetAside(const std::string& damaged) {
  if (file) sqlite3_db_config(file.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
  file.reset();
  std::string aside = damaged + ".damaged";
  for (int i = 2; ::access(aside.c_str(), F_OK) == 0; ++i) aside = damaged + ".damaged" + std::to_string(i);
  if (std::rename(damaged.c_str(), aside.c_str()) != 0) return;
  std::rename((damaged + "-wal").c_str(), (aside + "-wal").c_str());
  onDisk = OpenFile(damaged) == Outcome::Done;

  // What lies before the damage is read from the front, what lies behind it from the end.
  std::vector<Document> readable;
  sqlite3* remains = nullptr;
  if (sqlite3_open_v2(aside.c_str(), &remains, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK) {
    sqlite3_db_config(remains, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    sqlite3_exec(remains, "PRAGMA locking_mode=EXCLUSIVE", nullptr, nullptr, nullptr);
    const auto collect = [&](const char* sql) {
      std::vector<Document> found;
      Statement rows(remains, sql);
      int code;
      while ((code = rows.Step()) == SQLITE_ROW) found.push_back({rows.Text(0), rows.Text(1), rows.Text(2)});
      return std::pair(std::move(found), code == SQLITE_DONE);
    };
    auto [front, whole] = collect("SELECT collection, key, text FROM documents NOT INDEXED ORDER BY id");
    readable = std::move(front);
    if (!whole) {
      auto [back, ignored] = collect("SELECT collection, key, text FROM documents NOT INDEXED ORDER BY id DESC");
      readable.insert(readable.end(), back.rbegin(), back.rend());
    }
  }
  sqlite3_close(remains);
  if (onDisk) Commit(readable);
  Log::Error(Format("The saved data was damaged. It is kept as {0}; {1} entries of it could be read and go on.",
                    aside, readable.size()));
}

std::string DocumentStore::Problem() const {
  if (!file) return path.empty() ? "it has no name" : "it can't be renamed";
  if (taken) return "another game runs with it";
  return sqlite3_errmsg(file.get());
}

// Reading and writing

DocumentStore::Outcome DocumentStore::Commit(std::span<const Document> documents) {
  const auto run = [&](const char* sql) { return sqlite3_exec(file.get(), sql, nullptr, nullptr, nullptr); };
  int code = run("BEGIN IMMEDIATE");
  for (auto document = documents.begin(); code == SQLITE_OK && document != documents.end(); ++document) {
    const auto& [collection, key, text] = *document;
    if (text)
      code = Statement(file.get(), Put, {collection, key, *text}).Step();
    else
      code = Statement(file.get(), "DELETE FROM documents WHERE collection = ?1 AND key = ?2", {collection, key})
                 .Step();
    if (code == SQLITE_DONE) code = SQLITE_OK;
  }
  if (code == SQLITE_OK) code = run("COMMIT");
  if (code != SQLITE_OK && !complained) {
    complained = true;
    Log::Error(Format("Nothing can be saved at the moment: {0}. The game goes on and tries again.", Problem()));
  }
  if (code != SQLITE_OK) run("ROLLBACK");
  return code == SQLITE_OK ? Outcome::Done : IsDamage(code) ? Outcome::Damaged : Outcome::Impossible;
}

bool DocumentStore::Write(std::span<const Document> documents) {
  std::vector<Document> all;
  if (!waiting.empty()) {
    std::erase_if(waiting, [&](const Document& old) {
      return std::any_of(documents.begin(), documents.end(), [&](const Document& d) { return SameKey(d, old); });
    });
    all = std::move(waiting);
    all.insert(all.end(), documents.begin(), documents.end());
    documents = all;
  }
  Outcome outcome = Commit(documents);
  if (outcome == Outcome::Damaged) {
    Open();
    outcome = Commit(documents);
  }
  waiting.clear();
  if (outcome == Outcome::Done)
    complained = false;
  else
    waiting.assign(documents.begin(), documents.end());
  return onDisk && waiting.empty();
}

bool DocumentStore::Write(std::string_view collection, std::string_view key, std::optional<std::string> text) {
  const Document document{std::string(collection), std::string(key), std::move(text)};
  return Write({&document, 1});
}

std::optional<std::string> DocumentStore::Read(std::string_view collection, std::string_view key) const {
  for (auto d = waiting.rbegin(); d != waiting.rend(); ++d)
    if (d->key == key && d->collection == collection) return d->text;
  Statement row(file.get(), "SELECT text FROM documents WHERE collection = ?1 AND key = ?2", {collection, key});
  if (row.Step() != SQLITE_ROW) return {};
  return row.Text(0);
}

std::vector<DocumentStore::Document> DocumentStore::ReadAll(std::string_view collection) const {
  std::vector<Document> all;
  Statement rows(file.get(), "SELECT key, text FROM documents WHERE collection = ?1 ORDER BY id", {collection});
  while (rows.Step() == SQLITE_ROW) all.push_back({std::string(collection), rows.Text(0), rows.Text(1)});
  for (const Document& d : waiting) {
    if (d.collection != collection) continue;
    const auto old = std::find_if(all.begin(), all.end(), [&](const Document& o) { return o.key == d.key; });
    if (old != all.end())
      old->text = d.text;
    else
      all.push_back(d);
  }
  std::erase_if(all, [](const Document& d) { return !d.text; });
  return all;
}

void DocumentStore::Flush() {
  if (!waiting.empty()) Write({});
  sqlite3_wal_checkpoint_v2(file.get(), nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

bool DocumentStore::IsOnDisk() const { return onDisk && waiting.empty(); }

}  // namespace Engine
