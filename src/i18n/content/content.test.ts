// The catalogue in every language beside the English one: the same texts, facts and figures, in the language's own
// notation.
import { describe, expect, test } from "vitest";
import { EXPERIMENTS } from "../../content/experiments";
import { PROJECTILES } from "../../content/projectiles/catalogue";
import { TARGETS } from "../../content/targets/catalogue";
import { MATERIALS } from "../../sim/state/materials/materials";
import { currentContent } from "../contentTexts";
import { type LanguageId, setLanguage } from "../language";
import type { ContentTranslation } from "../tables";
import { MATERIAL_INFO_EN } from "./en/articles";

/** Texts by their path, such as "materials.mica.name" or "materialInfo.mica.points.0". */
type Texts = ReadonlyMap<string, string>;

function textsOf(table: unknown, path = ""): [string, string][] {
  if (typeof table === "string") return [[path.slice(1), table]];
  return Object.entries(table ?? {}).flatMap(([key, value]) => textsOf(value, `${path}.${key}`));
}

function englishTable(records: readonly (ContentTranslation & { readonly id: string })[]) {
  return Object.fromEntries(
    records.map(({ id, name, description, penetrationNote }) => [id, { name, description, penetrationNote }]),
  );
}

const ENGLISH: Texts = new Map([
  ...textsOf({
    materials: englishTable(MATERIALS),
    materialInfo: MATERIAL_INFO_EN,
    projectiles: englishTable(PROJECTILES),
    targets: englishTable(TARGETS),
    experiments: Object.fromEntries(EXPERIMENTS.map(({ id, name }) => [id, { name }])),
  }),
  // The other languages say what sets these copies of the T-34-85 apart.
  ["targets.t34_85_varnium.description", "The T-34-85 with its glacis of varnium, which hardly anything gets through."],
  ["targets.t34_85_kinetium.description", "The T-34-85 with its glacis of Kinetium, which throws the blows back."],
]);

/** What tells the languages apart. */
interface Writing {
  /** Any character that no text holds. */
  readonly stray: RegExp;
  readonly slips: readonly RegExp[];
  /** The length of a text, as a share of the English one. */
  readonly length: readonly [least: number, most: number];
  /** The figures of a text, where they aren't those of the English one. */
  readonly figures?: Readonly<Record<string, string>>;
  /** The texts that make two sentences of an English one. */
  readonly split?: readonly string[];
}

const WRITING: Readonly<Record<Exclude<LanguageId, "en">, Writing>> = {
  pt: {
    stray: /[^\wÁÂÉÍÓÔÚáâãàçéêíóôõú .,:;()"'+\-/×°%~⚡₂₃³ºδ]/u,
    slips: [
      /\bem uma?\b/,
      /(?<!\bd)'/,
      // Engines alone have a decimal point.
      /(?<!motor \d|diesel \d|V6 \d|\b3)(?<=\d)\.\d(?!\d\d)/,
      /neutrões|[óé]nio\b|betão|telemóvel|autocarro/,
    ],
    length: [0.6, 1.7],
    figures: { "experiments.burst.name": "3 6", "targets.office_glass_6.description": "4" },
  },
  ru: {
    stray: /[^\wа-яёА-ЯЁ .,:;()«»+\-—/×°%~⚡₂₃³δ]/u,
    slips: [
      // Two alphabets in one word, or a Soviet designation in the wrong one.
      /[A-Za-z][а-яё]|[а-яё][A-Za-z]/i,
      /\b(T-\d\d|IS-2|BMP|RPG|BR-\d|S-400|Tu-|\dBM|\dOF)/,
      /\d\.\d/,
      /(?<![а-яё])(ты|тебя|тебе|твой)(?![а-яё])/i,
    ],
    length: [0.4, 1.8],
    split: [
      "materials.radio_rx.description",
      "materialInfo.delay_pellet.about",
      "materialInfo.neutronium.about",
      "materialInfo.muscle.points.0",
    ],
  },
  es: {
    stray: /[^\wÁÉÍÓÚÑáéíóúüñ .,:;()"¿?+\-/×°%~⚡₂₃³δ]/u,
    slips: [/\d\.\d(?!\d\d)/, /\b(usted|ustedes|vos|vosotros|coches?|móvil|concreto)\b/i],
    length: [0.5, 1.8],
    figures: { "targets.car_classic_compact.description": "70 4.07 1.50 2.40 41 6 1" },
  },
  zh: {
    stray: /[^\w\p{Script=Han} 。，：；、（）“”.\-/+×°%⚡₂₃δ()／]/u,
    slips: [/\p{Script=Han}[,.:;](?!\d)|[,:;]\p{Script=Han}/u, / [。，：；、（）“”]|[。，：；、（）“”] /, /您/],
    length: [0.12, 0.6],
    figures: {
      "targets.tiger2.description": "150 180 8.8",
      "targets.crawler_dozer.description": "15.5 25",
      "targets.water_tower.description": "35000",
      "targets.gas_station.description": "30000",
    },
  },
};

const THOUSANDS: Readonly<Record<string, number>> = { mil: 1000, тысяч: 1000, 万: 10_000 };

/** All figures in ascending order, in the English notation without separators of thousands. */
function figuresOf(text: string, language: LanguageId): string {
  const point = language === "en" || language === "zh" ? "." : ",";
  const plain = text
    .replace(point === "." ? /(?<=\d),(?=\d{3})/g : /(?<=\d)\.(?=\d{3})/g, "")
    .replace(/(?<=\d),(?=\d)/g, ".")
    .replace(/([\d.]+) ?(mil(?= )|тысяч|万)/g, (_, figure, word) => String(figure * THOUSANDS[word]));
  return (plain.match(/\d+(\.\d+)?/g) ?? []).sort().join(" ");
}

/** Abbreviations within a sentence have a small letter behind them. */
function sentencesIn(text: string): number {
  return text.replace(/EE\. UU|л\. с/g, "").match(/。|\.(?= \P{Ll}|$)/gu)?.length ?? 0;
}

/** Which texts are one and the same. Points and notes recur; the rest names or describes one thing. */
function equalTexts(texts: Texts): string[] {
  const paths = new Map<string, string[]>();
  for (const [path, text] of texts) {
    if (/name$|description$|about$/.test(path)) paths.set(text, [...(paths.get(text) ?? []), path]);
  }
  return [...paths.values()]
    .filter(({ length }) => length > 1)
    .map((equal) => equal.sort().join(" = "))
    .sort();
}

function textsIn(language: LanguageId): Texts {
  setLanguage(language);
  const { countries: _, ...tables } = currentContent() ?? { countries: {} };
  setLanguage("en");
  return new Map(textsOf(tables));
}

const languages = (Object.keys(WRITING) as (keyof typeof WRITING)[]).map((id) => ({ id, texts: textsIn(id) }));

describe.each(languages)("the catalogue in $id", ({ id, texts }) => {
  const { stray, slips, length, figures, split } = WRITING[id];
  /** The texts for which the check finds something, with what it finds. */
  const faults = (check: (text: string, english: string, path: string) => unknown) =>
    [...texts].flatMap(([path, text]) => {
      const fault = check(text, ENGLISH.get(path) ?? "", path);
      return fault ? [[path, fault]] : [];
    });

  test("has each text of the English one, and no other", () => {
    expect([...texts.keys()].sort()).toEqual([...ENGLISH.keys()].sort());
  });

  test("gives the same figures", () => {
    expect(
      faults((text, english, path) => {
        const expected = figures?.[path]?.split(" ").sort().join(" ") ?? figuresOf(english, "en");
        const found = figuresOf(text, id);
        return found !== expected && `${found} for ${expected}`;
      }),
    ).toEqual([]);
  });

  test("goes along sentence by sentence", () => {
    const wrong = faults((text, english, path) => {
      if (/name$|penetrationNote$/.test(path)) return /[.。]$/.test(text);
      return sentencesIn(text) !== sentencesIn(english) + (split?.includes(path) ? 1 : 0) && text;
    });
    expect(wrong).toEqual([]);
  });

  test("gives two things the same name only where English does, and no two the same description", () => {
    expect(equalTexts(texts)).toEqual(equalTexts(ENGLISH));
  });

  test("has no text left in English, cut short or put in another's place", () => {
    const wrong = faults((text, english, path) => {
      if (/\b(the|of|and|with|from|that|which|against|steel|armour)\b/i.test(text)) return text;
      if (path.endsWith("name") || english.length < 20) return false;
      const share = text.length / english.length;
      return (share < length[0] || share > length[1]) && `${share.toFixed(2)}: ${text}`;
    });
    expect(wrong).toEqual([]);
  });

  test("keeps to its own letters and notation", () => {
    const common = [/^\s|\s$|\s\s|[^\S ]/, /\d(mm|cm|km|kg|kV|mJ|мм|см|км|кг|°C)/, /\d °(?!C)/];
    const wrong = faults((text) => {
      const slip = [stray, ...common, ...slips].find((pattern) => pattern.test(text));
      return slip && `${slip.exec(text)?.[0]} in ${text}`;
    });
    expect(wrong).toEqual([]);
  });
});

test("Russian writes ё wherever a word has it", () => {
  const words = new Set(
    [...textsIn("ru").values()]
      .join(" ")
      .toLowerCase()
      .match(/[а-яё]+/g),
  );
  // These are two words each.
  const pairs = ["всё", "всём", "чём", "нём"];
  const wrong = [...words].filter(
    (word) => /ё/.test(word) && !pairs.includes(word) && words.has(word.replace("ё", "е")),
  );
  expect(wrong).toEqual([]);
});

/** Their Chinese descriptions have no blank between Chinese and Latin characters or figures. All others have one. */
const SOLID_IN_CHINESE = new Set(
  `50bmg_slap 338_lapua apc_16in_mk8 api_30_pgu14 buckshot_00 he_155_m107 he_125_3of26 mortar_81_m821 grenade_f1
   gustav_800 gustav_800_he gustav_800_wc moab foab crawler_dozer killdozer bunker_casemate safe_vault
   military_checkpoint aircraft_shelter water_tower power_substation gas_station`.split(/\s+/),
);

test("Chinese keeps to simplified characters and to one way of spacing", () => {
  // The rows of GB 2312, which has no traditional ones.
  const bytes = Array.from({ length: 72 * 94 }, (_, i) => [0xb0 + Math.floor(i / 94), 0xa1 + (i % 94)]);
  const simplified = new Set(new TextDecoder("gbk").decode(new Uint8Array(bytes.flat())));
  const wrong = [...textsIn("zh")].filter(([path, text]) => {
    if (text.match(/\p{Script=Han}/gu)?.some((character) => !simplified.has(character))) return true;
    const [, id, field] = path.split(".");
    if (!SOLID_IN_CHINESE.has(id)) return /\p{Script=Han}[\w⚡]|[\w%°⚡]\p{Script=Han}/u.test(text);
    return field === "description" && /\p{Script=Han} \w|\w \p{Script=Han}/u.test(text);
  });
  expect(wrong).toEqual([]);
});
