/*
 * Saves a game to SQLite files, changes or damages them as another program might, and checks what
 * loading keeps, reports or refuses. Most tests start from the one small save that Saves writes,
 * alter it through sql() or raw bytes, then load it and look at the story, the faults and the log.
 * Faults in single values leave a usable story, while a damaged file gives no story but an error
 * and a detail. The last tests do the same for the lists that players can change.
 */
#include "store/file.hpp"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "base/cipher.hpp"
#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/lists.hpp"
#include "base/text.hpp"
#include "store/custom_lists.hpp"
#include "store/history.hpp"
#include "store/table_file.hpp"
#include "support/small_realm.hpp"
#include "support/temporary_root.hpp"

namespace fs = std::filesystem;
using testing::HasSubstr;

namespace {

// Changes a file as another program would, or gives the first value that a query finds in it.
std::string sql(const fs::path& file, const std::string& statements) {
  sqlite3* database = nullptr;
  sqlite3_open(file.c_str(), &database);
  std::string answer;
  // Runs once for each row and overwrites the answer, so the queries here are written to give one
  // row. A null becomes empty text, and returning 0 lets SQLite go on.
  const auto keep = [](void* to, int, char** values, char**) {
    *static_cast<std::string*>(to) = values[0] ? values[0] : "";
    return 0;
  };
  // The message has to be read while the database is still open.
  EXPECT_EQ(sqlite3_exec(database, statements.c_str(), keep, &answer, nullptr), SQLITE_OK) << sqlite3_errmsg(database);
  sqlite3_close(database);
  return answer;
}

// A small game, saved once.
class Saves : public testing::Test {
 protected:
  // Saving happens here and not in a constructor because ASSERT_EQ returns from its function,
  // which a constructor doesn't allow.
  void SetUp() override { ASSERT_EQ(saveData(realm.story, file), ""); }

  const TemporaryRoot root;
  // The order of these members matters: each is built from those above it, the file from the
  // folder, the city from the realm and the hero from the city.
  const fs::path file = root / "save.sqlite";
  SmallRealm realm;
  const City city = realm.city("C1", realm.player("Z1"));
  const Hero hero = realm.ruler("H1", city);
};

}  // namespace

TEST(Scenario, IsTheSameAfterSavingAndLoading) {
  const TemporaryRoot root;
  const fs::path shipped = getFilePath2("data/Qv03.sqlite");
  const Loaded first = loadStory("data/Qv03.sqlite");
  ASSERT_TRUE(first.story) << first.detail;
  EXPECT_EQ(describe(first.faults), "");
  ASSERT_EQ(saveData(*first.story, root / "save.sqlite"), "");
  const Loaded second = loadStory(root / "save.sqlite");
  ASSERT_TRUE(second.story) << second.detail;
  EXPECT_EQ(describe(compare(*first.story, *second.story)), "");
  EXPECT_EQ(checksum(*first.story), checksum(*second.story));

  // What loading had dropped would be missing in both games, so the files are compared too, JSON aside.
  for (const AnyTable* table : first.story->tables) {
    const std::string name = table->name;
    const std::string columns = sql(shipped, "select group_concat(name) from pragma_table_info('" + name + "')");
    // Begins as a false condition, so that every column can add its " or ..." without a case for
    // the first.
    std::string differs = "0";
    for (const std::string& column : split(columns))
      if (column != "SaveTime" && column != "Version")
        differs +=
            fmt::format(" or (a.{0} <> b.{0} and a.{0} <> '' and substr(a.{0}, 1, 1) not in ('{{', '['))", column);
    // The left join keeps shipped rows that have no partner in the save; their b.rowid is null, so
    // a lost row counts as a difference. The doubled braces above are how fmt writes a single one.
    EXPECT_EQ(
        sql(root / "save.sqlite",
            fmt::format("attach '{0}' as old; select count(*) from old.{1} a left join {1} b on a.rowid = b.rowid "
                        "where b.rowid is null or {2}",
                        shipped.string(), name, differs)),
        "0")
        << name;
  }
}

TEST_F(Saves, KeepAwkwardTextsAndEveryDigit) {
  // The zero is added as a char, since a string built from a literal would end there. The same
  // text then goes through a plain column and through JSON, which escape it in different ways.
  const std::string awkward = std::string("'); drop table hero; --\"\\\n\t中") + '\0' + "文";
  hero.edit().Introduction = awkward;
  hero.edit().extra.history.push_back({.r = -7, .h = awkward});
  // Quotients such as these rarely end after a few decimals, so a number written too short would
  // come back changed.
  for (int i = 0; i < 500; ++i) city.edit().goods.store.add(Id("G" + std::to_string(i)), 1 / realm.story.random.unit());
  ASSERT_EQ(saveData(realm.story, file), "");

  const Loaded loaded = loadStory(file);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  EXPECT_EQ(describe(compare(realm.story, *loaded.story)), "");
  EXPECT_EQ(loaded.story->heroes["H1"_id]->Introduction, awkward);
  EXPECT_EQ(loaded.story->heroes["H1"_id]->extra.history.at(0).h, awkward);
  // Comes last because next() moves both generators on. Equal results show that the state of the
  // random numbers was saved too.
  EXPECT_EQ(loaded.story->random.next(), realm.story.random.next());
}

TEST_F(Saves, ARuleGoneWrongSpoilsNoOtherValue) {
  city.edit().extra.money = 5;
  // JSON has no way to write NaN or infinity as a number. The money beside it is kept in the same
  // JSON text, so a failure here could take it along.
  city.edit().extra.loot_rounds = NAN;
  addInformationStatistic(realm.story, {.AllPeople = INFINITY});
  ASSERT_EQ(saveData(realm.story, file), "");
  const Loaded loaded = loadStory(file);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  EXPECT_EQ(loaded.story->cities["C1"_id]->extra.money, 5);
  EXPECT_EQ(describe(compare(realm.story, *loaded.story)), "");
}

TEST_F(Saves, DifferencesAreNamedDownToTheKey) {
  // Loaded before the edits, so this copy keeps the old values.
  const Loaded loaded = loadStory(file);
  city.edit().extra.king_palace.money = 7;
  hero.edit().Name = "羽";
  // The city's extra values live as JSON in the column DefaultLeaderIcon, so the place is given as
  // column, then keys. The right side of the money is empty because the loaded game has no such
  // value.
  EXPECT_EQ(describe(compare(realm.story, *loaded.story)),
            "hero H1 Name: 羽 against H1\n"
            "city C1 DefaultLeaderIcon.king_palace.money: 7 against \n");
  EXPECT_NE(checksum(realm.story), checksum(*loaded.story));
}

TEST_F(Saves, TellWhatDoesNotFitAndKeepWhatTheyDoNotKnow) {
  // The last number is 2 to the power of 53 plus 1, which a double can't hold: it comes back
  // unchanged below only if it isn't turned into one.
  const std::string strange = R"({"money":5,"strange":{"b":[1,2.5,null,9007199254740993]}})";
  // Breaks one value or table after another: numbers out of range or in words, unfinished JSON,
  // 100000 open brackets that would send a recursive parser very deep, a row without an ID and a
  // table that is gone. The game must still load.
  sql(file, R"(pragma journal_mode = wal;
    update hero set Control = 250, BirthRound = 1e30, Position = 'C0', PhotoPath = '{"father":';
    update city set Tax = 'much', DefaultLeaderIcon = ')" +
                strange + R"(';
    update influence set Content = printf('%.*c', 100000, '[');
    update config set GameRound = 5, MapMatrix = '22 2' || char(10) || '4', BaseInfoPath = 'data/SP02_info.sqlite';
    insert into item (ID) values ('');
    drop table influence_development)");
  const Loaded loaded = loadStory(file);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  std::vector<std::string> places;
  for (const Fault& fault : loaded.faults) places.push_back(fault.table + "." + fault.column);
  // A fault without a column concerns a whole row, as with the item, or a whole table. Further
  // faults are allowed here.
  EXPECT_THAT(places, testing::IsSupersetOf({"hero.Control", "hero.BirthRound", "hero.PhotoPath", "city.Tax",
                                             "influence.Content", "item.", "influence_development."}));
  EXPECT_THAT(root.log(), HasSubstr("city C1 Tax: much: is no number"));
  // A reference to a city that doesn't exist is found by a search over the loaded story.
  EXPECT_THAT(describe(findLostReferences(*loaded.story)), HasSubstr("hero H1 Position: no city C0\n"));
  EXPECT_EQ(loaded.story->heroes["H1"_id]->baseControl, 199);
  EXPECT_EQ(loaded.story->round(), 41);
  // Blanks and line breaks in the map are dropped: "22 2", a new line and "4" become 2224.
  EXPECT_EQ(loaded.story->config->MapMatrix, "2224");

  ASSERT_EQ(saveData(*loaded.story, file), "");
  // What couldn't be read is written back as it stood, so saving doesn't destroy data that this
  // program can't make sense of.
  EXPECT_EQ(sql(file, "select PhotoPath from hero"), R"({"father":)");
  EXPECT_EQ(sql(file, "select DefaultLeaderIcon from city"), strange);
  EXPECT_EQ(sql(file, "select BaseInfoPath from config"), "data/SP02_info.sqlite");
  EXPECT_EQ(sql(file, "select count(*) from sqlite_master where type = 'table' and name not like 'sqlite_%'"), "17");
}

TEST_F(Saves, GiveTheUsualValuesToWhatOtherProgramsAdd) {
  addInformationVicissitude(realm.story, "first");
  ASSERT_EQ(saveData(realm.story, file), "");
  // The rows name few columns, so the others must get their values from the saved tables
  // themselves. The information table also numbers its rows, which gives the second one its 2.
  sql(file, R"(insert into hero (ID) values ('H2'); insert into army (ID, Name) values ('A1', '前军');
    insert into information_vicissitude (Content) values ('second'))");
  EXPECT_EQ(sql(file, "select group_concat(ID || Content) from information_vicissitude"), "1first,2second");
  const Loaded loaded = loadStory(file);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  const Hero added = loaded.story->heroes["H2"_id];
  EXPECT_EQ(added->Sex, "男");
  EXPECT_EQ(added->CultureID, "C1"_id);
  EXPECT_EQ(loaded.story->armies["A1"_id]->ArmyStyle, Slots<Id>());
}

TEST_F(Saves, AnOddEntryDoesNotCostThoseBehindIt) {
  sql(file, R"(update hero set PhotoPath = '{"history":[{"r":1.5},{"r":2,"new":1},{"r":3}]}';
    update city set Store = '{"store":{"盐":null,"铁":7}}')");
  const Loaded loaded = loadStory(file);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  // The two faults are the 1.5, which is no whole number, and the null. The unknown key "new"
  // counts as none, and all three history entries stay.
  EXPECT_EQ(loaded.faults.size(), 2u);
  EXPECT_EQ(loaded.story->heroes["H1"_id]->extra.history.size(), 3u);
  EXPECT_EQ(loaded.story->cities["C1"_id]->goods.store.count(Id("铁")), 7);
}

TEST_F(Saves, WhatWouldStallOrOverflowTheGameIsCut) {
  sql(file,
      R"(update city set Name = replace(printf('%.*c', 50000, 'x'), 'x', '长'), NearCity = printf('%.*c', 200000, ',');
    update hero set Introduction = printf('%.*c', 1000000, 'x'), BirthRound = -2147483648;
    update config set MapMatrix = printf('%.*c', 1000000, '2'))");
  const Loaded loaded = loadStory(file);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  // The four are Name, NearCity, Introduction and BirthRound. A map of a million cells is within
  // bounds and stays whole.
  EXPECT_EQ(loaded.faults.size(), 4u) << describe(loaded.faults);
  const City place = loaded.story->cities["C1"_id];
  // The limit counts characters, not bytes: twenty of these take 60 bytes in UTF-8.
  EXPECT_EQ(characters(place->Name), std::vector<std::string>(20, "长"));
  EXPECT_TRUE(place->NearCity.empty());
  EXPECT_EQ(loaded.story->heroes["H1"_id]->Introduction.size(), 10000u);
  // The lowest int has no positive counterpart, so negating it overflows. At a billion, even a
  // doubled value still fits.
  EXPECT_EQ(loaded.story->heroes["H1"_id]->BirthRound, -1000000000);
  EXPECT_EQ(loaded.story->config->MapMatrix.size(), 1000000u);
}

TEST_F(Saves, DamagedForeignAndHostileFilesAreRefused) {
  const std::string whole = *readFile(file);
  // A refusal has two texts: error holds the message and detail the exact cause, which must also
  // be in the log.
  const auto expectRefusal = [&](const std::string& message, const std::string& detail) {
    const Loaded loaded = loadStory(file);
    EXPECT_FALSE(loaded.story) << detail;
    EXPECT_THAT(loaded.error, HasSubstr(message)) << detail;
    EXPECT_THAT(loaded.detail, HasSubstr(detail));
    EXPECT_THAT(root.log(), HasSubstr(loaded.detail));
  };
  constexpr std::size_t page = 1024;  // the last one may be empty: some bytes less of it would harm nothing
  for (const std::string& bytes : {std::string(), std::string(4 * page, 'x'), whole.substr(0, whole.size() / 2),
                                   whole.substr(0, whole.size() - page)}) {
    replaceFile(file, bytes);
    expectRefusal("已损坏", "save.sqlite");
  }
  // Each change is made to a whole copy, so one case can't hide the next. The view of map has no
  // last row, so reading it would not end. The computed column would yield a billion bytes for a
  // hero although the file stays small. Both must be refused before their rows are read.
  const struct {
    std::string change, message, detail;
  } cases[] = {
      {"drop table army", "已损坏", "army: no such table"},
      {"alter table hero rename ID to Other", "已损坏", "no column ID"},
      {"delete from config", "已损坏", "no row in config"},
      {"update config set MoveColumns = 2000000000", "已损坏", "impossible sizes"},
      {"update config set MapColumns = 4000, MapRows = 4000", "已损坏", "impossible sizes"},
      {"drop table map; create view map as with recursive n(ID) as (select 1 union all select ID + 1 from n) "
       "select ID, '' as MapPath from n",
       "已损坏", "map: no such table"},
      {"alter table hero add Bomb as (zeroblob(1000000000))", "已损坏", "a computed column"},
      {"update config set BaseInfoPath = 'data/Qv03.sqlite'", "已损坏", "no reference tables"},
      {"update config set BaseInfoPath = '../asset/data/Han_info.sqlite'", "不存在", "no such reference"},
  };
  for (const auto& [change, message, detail] : cases) {
    replaceFile(file, whole);
    sql(file, change);
    expectRefusal(message, detail);
  }
  fs::remove(file);
  expectRefusal("不存在", "no such file");
}

TEST_F(Saves, UnderAKeyOpenOnlyForTheirAccount) {
  const std::string key = getMemberSecretCode("serial");
  EXPECT_TRUE(loadSummary(file, {.key = key}).story) << "a plain file opens under any key";
  ASSERT_EQ(saveData(realm.story, file, key), "");
  const Loaded loaded = loadStory(file, {.key = key});
  ASSERT_TRUE(loaded.story) << loaded.detail;
  EXPECT_EQ(checksum(*loaded.story), checksum(realm.story));
  EXPECT_THAT(loadStory(file).error, HasSubstr("其他账号"));
  EXPECT_THAT(loadStory(file, {.key = getMemberSecretCode("another")}).error, HasSubstr("其他账号"));
  // One missing byte is reported as damage and not as another account's file, so the two cases
  // stay apart even under the right key.
  fs::resize_file(file, fs::file_size(file) - 1);
  EXPECT_THAT(loadStory(file, {.key = key}).error, HasSubstr("已损坏"));
}

TEST_F(Saves, ASummaryHoldsTheDateAndTheFactionsAlone) {
  const Loaded summary = loadSummary(file);
  ASSERT_TRUE(summary.story) << summary.detail;
  EXPECT_EQ(summary.story->player()->InfluenceName, "Z1");
  EXPECT_EQ(summary.story->date().year(), 200);
  EXPECT_THAT(summary.story->config->SaveTime, testing::MatchesRegex("[0-9]{4}(-[0-9]{2}){2} [0-9:]{8}"));
  EXPECT_TRUE(summary.story->heroes.size() == 0 && summary.story->reference.city_look.empty());

  const std::string before = *readFile(file);
  // A summary has no heroes, so writing it over the save would lose them. The attempt must return
  // an error and leave every byte in place.
  EXPECT_NE(saveData(*summary.story, file), "");
  EXPECT_TRUE(readFile(file) == before);
}

TEST_F(Saves, ShowTheirProgress) {
  std::string error;
  std::vector<std::string> texts;
  // The save advances one step with each next(), and the loop runs it to its end. Steps that show
  // the same text again are noted once.
  for (Steps save = saveStory(realm.story, file, error); save.next();) addOnce(texts, std::string(save.text()));
  EXPECT_EQ(ReplaceAll(join(texts, " "), "正在保存...", ""),
            " 0% 5% 15% 30% 40% 50% 60% 75% 80% 82% 84% 86% 88% 95% 96% 99% 100% 保存中...100%");
}

TEST_F(Saves, SurviveBeingKilledAtAnyMoment) {
  realm.story.config->MapMatrix.assign(2 << 20, '2');  // so that much of the time goes into the disk
  const auto begin = std::chrono::steady_clock::now();
  ASSERT_EQ(saveData(realm.story, file), "");
  const auto duration = std::chrono::steady_clock::now() - begin;
  const std::string old = checksum(realm.story);
  const std::string oldBytes = *readFile(file);
  // Changed after the old bytes were read, so the file goes back to the old name while each child
  // inherits the new one and tries to save it.
  hero.edit().Name = "new";
  const std::string fresh = checksum(realm.story);

  constexpr int kills = 60;
  for (int i = 0; i < kills; ++i) {
    ASSERT_FALSE(replaceFile(file, oldBytes)) << "what a killed save left behind is in the way";
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    // The child saves until it is killed and doesn't leave this loop, so it can't run the rest of
    // the test a second time.
    if (child == 0)
      for (;;) std::ignore = saveData(realm.story, file);
    // The kills are spread over almost two saves: the first comes at once, the last after 118 / 60
    // of the measured time.
    std::this_thread::sleep_for(2 * duration * i / kills);
    kill(child, SIGKILL);
    // Waits until the child is gone, so that nothing is written while the file is read below.
    waitpid(child, nullptr, 0);

    StoryInfo found;
    std::vector<Fault> faults;
    TableReader reader(file);
    reader.check();
    for (AnyTable* table : found.tables) reader.read(*table, faults);
    // The file must hold the old game or the new one in full; a mixture would match neither
    // checksum.
    ASSERT_THAT(checksum(found), testing::AnyOf(old, fresh)) << "kill " << i;
  }
}

TEST_F(Saves, ThatCannotBeWrittenLeaveTheOldFile) {
  const auto fillTheDisk = [] {
    // By default this signal ends the process. Ignored, it lets the write fail with an error that
    // the save can report.
    signal(SIGXFSZ, SIG_IGN);
    const rlimit room{8000, 8000};
    return setrlimit(RLIMIT_FSIZE, &room) == 0;
  };
  const auto lockTheFolder = [&] {
    constexpr uid_t nobody = 65534;  // the administrator may write anywhere
    fs::permissions(root.folder, fs::perms(0555));
    // Once given up, the administrator's rights can't be taken back, which is acceptable because
    // EXPECT_EXIT runs this in a child process.
    return getuid() != 0 || setuid(nobody) == 0;
  };
  const auto saveAfter = [&](auto hindrance) {
    // EXPECT_EXIT compares what stands on stderr. If the hindrance can't be set up, nothing is
    // printed and the check fails.
    if (hindrance()) std::fputs(saveData(realm.story, file).c_str(), stderr);
    // Leaves without running destructors, so the child doesn't clean up the folder that the parent
    // still uses.
    _exit(0);
  };
  const std::string before = *readFile(file);
  hero.edit().Name = "new";
  EXPECT_EXIT(saveAfter(fillTheDisk), testing::ExitedWithCode(0), "存档保存失败。磁盘空间不足。");
  EXPECT_EXIT(saveAfter(lockTheFolder), testing::ExitedWithCode(0), "存档保存失败。没有写入权限。");
  // The child changed the folder on disk, so its rights must be given back here, in the parent.
  fs::permissions(root.folder, fs::perms::owner_all);
  EXPECT_TRUE(readFile(file) == before);
  EXPECT_FALSE(fs::exists(root / ".save.sqlite.new"));
}

TEST(CustomLists, AreChangedInTheDataFolderAlone) {
  const TemporaryRoot root;
  const auto shipped = readFile(shippedAssetFolder() / "game/item.sqlite");
  const auto items = NewItemInfo();
  ASSERT_EQ(items.clear(), "");
  CustomItemRow item;
  item.HeroID = "H7"_id;
  item.extra.skill = {"S1"_id};
  // Added in falling order, while the list below comes back by ID: T1 first, then T3.
  for (const Id id : {"T3"_id, "T2"_id, "T1"_id}) {
    item.ID = id;
    ASSERT_EQ(items.add(item), "");
  }
  EXPECT_NE(items.add(item), "") << "the ID is taken";
  // item still carries T1, the last ID of the loop. The apostrophe would end a text pasted
  // straight into an SQL statement.
  item.Name = "O'Neill's 剑";
  EXPECT_EQ(items.edit(item), "");
  EXPECT_EQ(items.remove("T2"_id), "");
  item.ID = "T2"_id;
  EXPECT_NE(items.edit(item), "") << "there is no such row";

  const auto [rows, error] = items.list();
  ASSERT_EQ(rows.size(), 2u) << error;
  EXPECT_EQ(rows[0].Name, item.Name);
  EXPECT_EQ(rows[1].HeroID, item.HeroID);
  EXPECT_EQ(rows[1].extra.skill, item.extra.skill);
  EXPECT_TRUE(readFile(shippedAssetFolder() / "game/item.sqlite") == shipped);
}

TEST(CustomLists, ADamagedOneIsNotWrittenOver) {
  const TemporaryRoot root;
  const fs::path file = dataAssetFolder() / "game/hero.sqlite";
  replaceFile(file, "damaged");
  EXPECT_THAT(NewHeroInfo().list().error, HasSubstr("已损坏"));
  // Even clearing is refused, though it would need nothing from the old content, so a damaged list
  // stays as it is.
  EXPECT_THAT(NewHeroInfo().clear(), HasSubstr("已损坏"));
  EXPECT_EQ(readFile(file), "damaged");
  EXPECT_THAT(NewHeroInfo("TempHero.sqlite").list().error, HasSubstr("不存在"));
}

TEST(CustomLists, TheShippedOnesLeadToFilesThatLoad) {
  const auto [stories, error] = getStoryList();
  // Stops here when the list is empty, because the loop below would then pass without having
  // loaded a story.
  ASSERT_FALSE(stories.empty()) << error;
  for (const StoryListRow& story : stories) EXPECT_EQ(loadSummary(story.Path).detail, "");
  EXPECT_FALSE(getHeroIconList().rows.empty() || getItemIconList().rows.empty());
}
