/*
 * Checks what is kept on disk: plain files, typed preferences and encrypted lines. The tests write
 * through the public calls and read back through the same calls, so that both directions have to
 * agree. A failure shows in the return value: false, std::nullopt or the default that the caller
 * passed.
 */
#include "engine/storage/files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <fstream>

#include "engine/storage/cipher.h"
#include "engine/storage/preferences.h"
#include "support/own_folder.h"

namespace Engine {
namespace {

TEST(Files, StayInTheirFolder) {
  for (const char* name : {"a", "cache/levels/0012.json", "events_17.dat", "pt-BR/x+y=z@2"})
    EXPECT_TRUE(Files::IsName(name)) << name;
  for (const char* name :
       {"", "/etc/passwd", "..", "a/../../b", "a//b", "a/", ".hidden", "a b", "a\\b", "a\nb", "%2e"})
    EXPECT_FALSE(Files::IsName(name)) << name;

  const OwnFolder folder;
  EXPECT_FALSE(Files::Write("../outside", "x"));
  EXPECT_FALSE(Files::Remove("a/.."));
  EXPECT_TRUE(Files::Write("a/two", "2"));
  EXPECT_TRUE(Files::Append("a/one", "1"));
  EXPECT_TRUE(Files::Append("a/one", "1"));
  EXPECT_EQ(Files::Read("a/one"), "11");
  // The list comes back sorted: "two" was written before "one".
  EXPECT_EQ(Files::List("a"), (std::vector<std::string>{"one", "two"}));
  // The target exists and holds "2"; renaming replaces it, so the next read gives "11".
  EXPECT_TRUE(Files::Rename("a/one", "a/two"));
  EXPECT_EQ(Files::Read("a/two"), "11");
  EXPECT_TRUE(Files::Remove("a"));
  EXPECT_EQ(Files::Read("a/two"), std::nullopt);
}

TEST(Files, AreForThePlayerOnly) {
  namespace fs = std::filesystem;
  const OwnFolder folder;
  const fs::path usual = folder.path + "/seats";
  fs::create_directory(usual);
  std::ofstream(usual / "events.log") << "of an earlier version";
  ::chmod(usual.c_str(), 0755);
  const char* before = std::getenv("XDG_DATA_HOME");
  // Copied, because setenv may invalidate the text that getenv returned. Later on `before` only
  // tells whether the variable was set at all.
  const std::string home = before ? before : "";
  ::setenv("XDG_DATA_HOME", folder.path.c_str(), 1);
  // An empty folder name selects the default under XDG_DATA_HOME, so the variable has to be set
  // first. The folder and the log in it exist already, and their permissions must be tightened
  // too.
  Files::SetFolder("");
  EXPECT_EQ(Files::Folder(), usual);
  EXPECT_TRUE(Files::Write("cache/new", "x") && Files::Append("line", "x"));
  Preferences::SetInt("count", 1);
  for (const auto& entry : fs::recursive_directory_iterator(usual))
    EXPECT_EQ(entry.status().permissions(), fs::perms(entry.is_directory() ? 0700 : 0600)) << entry.path();
  // The iterator above doesn't visit the folder it starts from.
  EXPECT_EQ(fs::status(usual).permissions(), fs::perms(0700));
  before ? ::setenv("XDG_DATA_HOME", home.c_str(), 1) : ::unsetenv("XDG_DATA_HOME");
}

TEST(Preferences, KeepTheirTypeOverARestart) {
  const OwnFolder folder;
  Preferences::SetInt("count", -3);
  Preferences::SetFloat("volume", 0.1f);
  Preferences::SetString("name", "Zoë; DROP TABLE documents");
  // Stands for the restart: what follows can't be answered from the open store.
  DocumentStore::CloseMain();
  EXPECT_EQ(Preferences::GetInt("count", 1), -3);
  EXPECT_EQ(Preferences::GetFloat("volume", 1), 0.1f);
  EXPECT_EQ(Preferences::GetString("name"), "Zoë; DROP TABLE documents");
  EXPECT_EQ(Preferences::GetInt("name", 7), 7);
  EXPECT_EQ(Preferences::GetInt("never", 7), 7);
  Preferences::Remove("count");
  EXPECT_FALSE(Preferences::Has("count"));
}

TEST(Cipher, OpensOnlyWhatIsWhole) {
  // The length is given because the text holds a null character: 4 + 1 + 1 + 3 = 9.
  const std::string text("line\n\0end", 9), line = Encrypt(text, "secret");
  EXPECT_EQ(line.find_first_of("\r\n"), std::string::npos);
  EXPECT_EQ(Decrypt(line, "secret"), text);
  EXPECT_EQ(Decrypt(Encrypt("", "secret"), "secret"), "");
  EXPECT_NE(Encrypt(text, "secret"), line);
  EXPECT_EQ(Decrypt(line, "Secret"), std::nullopt);
  std::string changed = line;
  // Picks a letter that surely differs from the one there.
  changed[70] = changed[70] == 'A' ? 'B' : 'A';
  for (const std::string& bad : {changed, line.substr(4), line.substr(0, 40), std::string("?"), std::string()})
    EXPECT_EQ(Decrypt(bad, "secret"), std::nullopt) << bad;
}

}  // namespace
}  // namespace Engine
