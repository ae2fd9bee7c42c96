/*
 * Builds the tables in stages, each reading what the earlier ones have put there, and then checks
 * the finished rows in two rounds.
 */
#include "builder/tables/realm_tables.hpp"

#include "builder/tables/databases.hpp"
#include "builder/tables/derived.hpp"
#include "builder/tables/land_checks.hpp"
#include "builder/tables/people.hpp"
#include "builder/tables/places.hpp"
#include "builder/tables/realm_checks.hpp"
#include "builder/tables/value_checks.hpp"

namespace builder {

Tables makeTables(const Content& content, const art::Geography& geography, const Matrix& matrix) {
  Tables tables = Tables::read(content);
  setPrices(tables["city_speciality"], content.json("reference/prices.json"));
  describeMap(tables, matrix);
  // makePlaces() has returned all its rows before the first is appended, so the growing table
  // cannot disturb its reading. Cities go in before makePeople() reads the tables, and governors
  // are appointed once both are there.
  for (Value& city : makePlaces(content, tables, geography, matrix)) tables["city"].push_back(std::move(city));
  for (Value& hero : makePeople(content.json("scenario/people.json"), tables))
    tables["hero"].push_back(std::move(hero));
  mountSteppeOfficers(tables["hero"]);
  appointGovernors(tables);
  grantGreatWorks(tables);
  return tables;
}

void checkTables(const Content& content, const Tables& tables, const Matrix& matrix) {
  Faults faults;
  checkValues(content, tables, faults);
  checkNamedRows(content, tables, faults);
  checkAgainstStore(content, tables, faults);
  // A broken reference would read as an empty row in checkRealm() and raise misleading faults
  // after the real one, so the run ends here if there are any.
  faults.raise();
  checkRealm(tables, faults);
  checkPlacesOnLand(tables, matrix, faults);
  checkShipLines(tables, matrix, faults);
  checkPasses(content, tables, matrix, faults);
  faults.raise();
}

}  // namespace builder
