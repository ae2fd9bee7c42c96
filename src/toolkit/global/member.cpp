/*
 * Loads the player's record from a JSON file and writes it back. Two templates pair each stored
 * key with its field, and both directions walk them: the constructor passes a reader,
 * saveShareObject() a writer, and the overloads of read() and write() pick the conversion by the
 * field's type. A key added to one of the templates is therefore loaded and saved alike, while a
 * field named in neither lasts only as long as the object.
 */
#include "toolkit/global/member.hpp"

#include <fmt/format.h>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>

#include <algorithm>

#include "base/cipher.hpp"
#include "base/files.hpp"
#include "base/log.hpp"

namespace {

// The keys of "gameinfo".
template <class Record, class Use> void eachSetting(Record& member, Use use) {
  use("MusicBackground", member.MusicBackground);
  use("MusicEffect", member.MusicEffect);
  use("MusicMode", member.MusicMode);
  use("FullView", member.FullView);
  use("MakeThief", member.MakeThief);
  use("AIEmploy", member.AIEmploy);
  use("AIMutiny", member.AIMutiny);
  use("AINewHero", member.AINewHero);
  use("AIMakeChild", member.AIMakeChild);
  use("AutoSave", member.AutoSave);
  use("AutoEmploy", member.AutoEmploy);
  use("GameSpeed", member.GameSpeed);
  use("SaveSpeed", member.SaveSpeed);
  use("GameSmooth", member.GameSmooth);
  use("QuickGame", member.QuickGame);
  use("ShowEvent", member.ShowEvent);
  use("HeroHistory", member.HeroHistory);
  use("GameHelp", member.GameHelp);
  use("ArmyItem", member.ArmyItem);
  use("PermissionConfirm", member.PermissionConfirm);
  use("TextFont", member.TextFont);
  // The stored key and the field's name may differ, as here. The key is the file's format: under a
  // renamed one, the value saved before is no longer found and the default stays.
  use("Version", member.nVersion);
  use("Package", member.nPackage);
  use("MemberID", member.MemberID);
  use("MemberSn", member.MemberSn);
  use("Adult", member.isAdult);
  use("CheckID", member.isCheckID);
  use("BindSocial", member.isBindSocial);
}

// The keys beside it.
template <class Record, class Use> void eachTopKey(Record& member, Use use) {
  use("equipment", member.EquipmentSn);
  use("newnotice", member.NoticeTime);
  use("windowmode", member.WindowMode);
  use("windowrate", member.WindowRate);
  use("files", member.files);
}

// A value of another kind leaves the default.
using Value = rapidjson::Value;
using Texts = std::map<std::string, std::string>;

void read(const Value& value, int& field) {
  // A number written with a fraction, even 2.0, is no Int to RapidJSON and leaves the default.
  if (value.IsInt()) field = value.GetInt();
}
void read(const Value& value, double& field) {
  if (value.IsNumber()) field = value.GetDouble();
}
void read(const Value& value, std::string& field) {
  if (value.IsString()) field = value.GetString();
}
void read(const Value& value, Texts& field) {
  if (!value.IsObject()) return;
  for (unsigned i = 0; i < value.MemberCount(); ++i) {
    const auto& entry = value.MemberBegin()[i];
    // The entry is made before its value is looked at, so a value that is no text leaves an empty
    // string under its name.
    read(entry.value, field[entry.name.GetString()]);
  }
}

auto readerOf(const Value& object) {
  // The reader holds a reference, so the document must outlive it. IsObject() comes first because
  // HasMember() may only be asked of an object.
  return [&object](const char* key, auto& field) {
    if (object.IsObject() && object.HasMember(key)) read(object[key], field);
  };
}

using Writer = rapidjson::PrettyWriter<rapidjson::StringBuffer>;

void write(Writer& out, int field) { out.Int(field); }
void write(Writer& out, double field) { out.Double(field); }
void write(Writer& out, const std::string& field) { out.String(field.c_str()); }
void write(Writer& out, const Texts& field) {
  out.StartObject();
  for (auto& [key, text] : field) {
    out.Key(key.c_str());
    write(out, text);
  }
  out.EndObject();
}

}  // namespace

Member::Member(std::filesystem::path file) : file_(std::move(file)) {
  const auto text = readFile(file_);
  if (!text) return;
  rapidjson::Document store;
  // The iterative parser keeps its nesting off the call stack, so a deeply nested file cannot
  // exhaust it.
  if (store.Parse<rapidjson::kParseIterativeFlag>(text->c_str()).HasParseError()) {
    const auto line = 1 + std::ranges::count(std::string_view(*text).substr(0, store.GetErrorOffset()), '\n');
    Log(fmt::format(" {}:{}: {}", file_.string(), line, rapidjson::GetParseError_En(store.GetParseError())));
    return;
  }
  if (store.IsObject() && store.HasMember("gameinfo")) eachSetting(*this, readerOf(store["gameinfo"]));
  eachTopKey(*this, readerOf(store));
}

std::string Member::MemberSecretCode() const { return getMemberSecretCode(MemberSn); }

// Writes the whole record from memory, so keys in the file that neither template names are gone
// afterwards.
void Member::saveShareObject() const {
  rapidjson::StringBuffer text;
  Writer out(text);
  auto writeKey = [&](const char* key, const auto& field) {
    out.Key(key);
    write(out, field);
  };
  out.StartObject();
  out.Key("gameinfo");
  out.StartObject();
  eachSetting(*this, writeKey);
  out.EndObject();
  eachTopKey(*this, writeKey);
  out.EndObject();
  // A true result means failure. It is only logged; the caller is not told.
  if (replacePrivateFile(file_, text.GetString())) Log(" " + file_.string() + ": cannot be written");
}
