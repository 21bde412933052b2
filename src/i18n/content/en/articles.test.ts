/*
 * Holds the English articles to the material records and to a few fixed numbers, so that prose and
 * simulation data can't drift apart unnoticed. One test compares the ids and the number of points,
 * one pins the figures that must stay in the text, and a table-driven one reads claims out of the
 * prose with regular expressions and compares them with what the records say. The last two go
 * through the same helper, which flattens an article into one string. Nothing is changed along the
 * way, so the tests can run in any order.
 */
import { expect, test } from "vitest";
import { DEVICE_KIND, deviceKindOf, isFerromagnetic } from "../../../sim/state/materials/electricKinds";
import type { Material } from "../../../sim/state/materials/material";
import { MATERIALS } from "../../../sim/state/materials/materials";
import type { MaterialInfo } from "../../tables";
import { MATERIAL_INFO_EN } from "./articles";

/** How many points an article has where it isn't three. The other languages render them one for one. */
const POINTS: Readonly<Record<number, string>> = {
  2: `fat muscle organ lung brain bone cartilage heart cerebellum liver spleen stomach kidney intestine colon blood
      comp_b c4 black_powder rdx petn anfo wire_blue terminal mica tripwire contact_switch thermal_switch inertia_switch
      photocell heater lamp ground corroded_metal necrotic_tissue`,
  4: `du u235 wire_red hv_generator bh_generator neutronium gamma_generator hyper_acid field_generator vacuum_generator
      warp_generator strange_matter gold diamond napalm varnium kinetium`,
  5: "antimatter",
};

/** The figures that every language gives, and that follow from the records. */
const FIGURES: Readonly<Record<string, readonly string[]>> = {
  steel_mild: ["several times"],
  steel_rha: ["Second World War", '"millimetres of RHA"'],
  al_5083: ["a third of the weight of steel", "M113"],
  titanium: ["little more than half the density"],
  al_7075: ["nearly twice as strong"],
  concrete_hs: ["more than twice as strong"],
  mercury: ["more than thirteen times as dense as water"],
  tnt: ['"tons of TNT"'],
  petn: ["C-4", "kilometres per second"],
  thermite: ["thousands of degrees"],
  u235: ["a thousand times less"],
  pu239: ["about 1.5 km/s"],
  beryllium: ["a quarter of its density"],
  wire_red: ["at least two cells wide"],
  battery: ["12-volt"],
  proximity_sensor: ["a few centimetres"],
  heater: ["some seconds"],
  fuze_heavy: ["several tonnes", "a quarter of the jolt", "a metre or two"],
  gamma_generator: ["A few centimetres of lead"],
  hyper_acid: ["a few times its own volume"],
  aegis_metal: ["about half as much"],
};

/**
 * The article table keeps its exact keys as its type, which a plain string can't index. This wider
 * view of the same object allows it, at a price: an id without an article still type-checks, gives
 * undefined at run time, and makes articleText throw.
 */
const articles: Readonly<Record<string, MaterialInfo>> = MATERIAL_INFO_EN;
/**
 * The paragraph comes first, then the points in order, with a space between them so that words of
 * neighbouring parts don't run together. The id itself is not part of the text: the 4 of "c4"
 * therefore never counts as a digit in its article.
 */
const articleText = (id: string) => [articles[id].about, ...articles[id].points].join(" ");

// Compares two id-to-count tables, so it fails for a material without an article, for an article
// without a material, and for an article with a point too many or too few.
test("every material has its article, with its fixed number of points", () => {
  // Three points is the default for every material in the records. Only the exceptions are listed
  // above, so a new material with a three-point article needs no change here.
  const counts = new Map(MATERIALS.map(({ id }) => [id, 3]));
  // Object keys come back as strings, hence Number(count): "2" would not equal a length of 2.
  // Splitting on any run of white space also swallows the line breaks and indentation inside the
  // lists. So "fat" goes from 3 to 2 and "antimatter" from 3 to 5, while "steel_mild" keeps its 3.
  // A misspelt id adds an entry of its own, which then has no article to match and fails the
  // comparison.
  for (const [count, ids] of Object.entries(POINTS)) for (const id of ids.split(/\s+/)) counts.set(id, Number(count));
  // Reads the counts from the articles themselves, not from the records: that is how an article
  // left over from a removed material shows up.
  const written = Object.entries(MATERIAL_INFO_EN).map(([id, { points }]) => [id, points.length]);
  // As plain objects the two sides are compared by key, so the order of the articles may differ
  // from the order of the materials, and a failure names the ids concerned.
  expect(Object.fromEntries(written)).toEqual(Object.fromEntries(counts));
});

test("the fixed figures stand in the articles, and digits nowhere else", () => {
  // Most of these figures are written out in words, such as "several times" or "a quarter of its
  // density", so the search for digits below can't notice when one goes missing. Each has to be
  // listed to be protected.
  for (const [id, figures] of Object.entries(FIGURES)) {
    // The match is literal and minds capitals: "A few centimetres of lead" has to open its
    // sentence. The id passed as the second argument is the message of a failure, which otherwise
    // would show only the text.
    for (const figure of figures) expect(articleText(id), id).toContain(figure);
  }
  // Goes through all materials, not only those with listed figures, so a digit that slips into any
  // article is found. Names count as well: "M113" and "C-4" are caught just like "1.5 km/s" and
  // "12-volt".
  const withDigits = MATERIALS.map(({ id }) => id).filter((id) => /\d/.test(articleText(id)));
  // The list is compared in order, and the order is that of the material records, not of the
  // articles. Moving one of these four materials in the records means moving it here too.
  expect(withDigits).toEqual(["al_5083", "petn", "pu239", "battery"]);
});

// Each row holds a topic for the test's title, the number of articles that speak of it, a pattern
// for "yes", a pattern for "no", and the answer of the records. The patterns are kept apart by
// small details: "Conducts" needs its capital and its s, so "Does not conduct electricity" misses
// it, and "is not magnetic" does not contain "is magnetic". [^.]* stays within one sentence, yet
// lets "Conducts heat and electricity well" through. For fire, /^$/ matches no article, so only
// claims that something burns are checked. Its 12 + 4 are twelve articles with "catch fire" and
// four with a "burns ..." wording.
test.each<[string, number, RegExp, RegExp, (material: Material) => boolean]>([
  [
    "electricity",
    55,
    /Conducts [^.]*electricity|conductors? of electricity/,
    /not conduct electricity/,
    (material) => deviceKindOf(material) === DEVICE_KIND.METAL,
  ],
  ["magnets", 19, /is magnetic|magnets pull it/, /not magnetic|no magnet pulls it/, isFerromagnetic],
  [
    "fire",
    12 + 4,
    /[Cc]atch(es)? fire|[Bb]urns (very fast|with a great|instead|from end)/,
    /^$/,
    ({ flammable, energetic }) => flammable !== undefined || energetic?.mode === "deflagrate",
  ],
])("what the articles say of %s agrees with the records", (_, count, yes, no, isSo) => {
  // An article that says nothing on the topic gives an empty array, which flatMap drops. Silence
  // is therefore no error, whatever the record says: the article of ice, for one, doesn't mention
  // electricity.
  const statements = MATERIALS.flatMap((material) => {
    const text = articleText(material.id);
    // The "no" pattern only decides whether the article speaks of the topic at all; the claim
    // itself is the result of the "yes" pattern. A text that matched both would count as a "yes".
    return yes.test(text) || no.test(text) ? [{ id: material.id, says: yes.test(text), is: isSo(material) }] : [];
  });
  // Comparing the contradictions with an empty list, instead of asserting inside the loop, shows
  // all of them at once, each with its id, what the article says and what the record says.
  expect(statements.filter(({ says, is }) => says !== is)).toEqual([]);
  // Guards the patterns themselves. A sentence reworded so that neither pattern finds it would
  // simply drop out, and the check above would pass without having looked at it. For magnets, 6
  // articles say yes and 13 say no, which makes 19; a new article that mentions the topic raises
  // the number that has to stand in the table.
  expect(statements).toHaveLength(count);
});
