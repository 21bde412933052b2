// The registries as one list: every listed target and projectile with its group and the text that finds it.

import { DRAWN_STRUCTURES } from "../../content/drawings/structures";
import { BODY_TARGETS } from "../../content/people/dummies";
import type { ProjectileDef } from "../../content/projectiles/model";
import { allProjectiles, isBuiltinProjectile } from "../../content/projectiles/registry";
import type { TargetDef } from "../../content/targets/model";
import { allTargets, isBuiltinTarget } from "../../content/targets/registry";
import {
  countryName,
  projectileDescription,
  projectileName,
  targetDescription,
  targetName,
} from "../../i18n/contentTexts";
import type { DesignKind } from "../../ui/state/store";
import { foldForSearch } from "../searchText";

/**
 * Name and search text are fixed in the language of the moment when the item is built, so the list
 * has to be built again after a change of language.
 */
interface ItemFacts {
  readonly id: string;
  /** In the current language. */
  readonly name: string;
  readonly group: string;
  /** Drawn or imported by the user. */
  readonly mine: boolean;
  /** Folded for searching. */
  readonly search: string;
}

/**
 * Both kinds carry both definition fields, one of them null. That lets a caller write
 * item.projectile ?? item.target without asking for the kind first.
 */
interface ProjectileItem extends ItemFacts {
  readonly kind: "projectile";
  readonly projectile: ProjectileDef;
  readonly target: null;
}

interface TargetItem extends ItemFacts {
  readonly kind: "target";
  readonly projectile: null;
  readonly target: TargetDef;
}

/**
 * Testing kind tells the compiler which of the two definitions is present.
 */
export type CatalogueItem = ProjectileItem | TargetItem;

/** The group of the user's own items. */
export const MINE_GROUP = "mine";

/**
 * Orders the chips of the browser. The order of the items themselves comes from catalogueItems, so
 * moving a group here does not move its cards.
 */
const GROUP_ORDER: readonly string[] = [
  MINE_GROUP,
  "vehicles",
  "bodies",
  "structures",
  "small-arms",
  "cannon",
  "armour-piercing",
  "anti-tank",
  "missiles",
  "explosive",
  "nuclear",
  "electrical",
  "exotic",
  "armour",
  "other",
];

/** Groups without a place come last. */
export function groupOrderIndex(group: string): number {
  const index = GROUP_ORDER.indexOf(group);
  // The -1 of indexOf would put an unknown group before all others; it gets 15 instead, one past
  // the last index.
  return index < 0 ? GROUP_ORDER.length : index;
}

const AP_ROUND_CLASSES: readonly string[] = ["AP", "APCBC", "APCR", "APDS", "APFSDS"];

/**
 * The first rule that fits wins, so the order of the lines matters: an HE round with the tag
 * "missile" is a missile. Missing tags or class count as empty and fall through to the last line.
 */
export function projectileGroup({ tags = [], roundClass = "", family }: ProjectileDef): string {
  if (tags.includes("nuclear")) return "nuclear";
  if (tags.includes("missile")) return "missiles";
  if (roundClass === "HE" || tags.includes("explosive")) return "explosive";
  if (roundClass === "HEAT" || roundClass === "HESH" || tags.includes("anti-tank")) return "anti-tank";
  // Stands before the cannon and armour-piercing rules, so an AP round with the tag "historical"
  // lands here.
  if (["exotic", "test", "historical"].some((tag) => tags.includes(tag))) return "exotic";
  if (tags.includes("autocannon")) return "cannon";
  // A rod counts as armour-piercing whatever its class; whatever fits no rule at all ends in small
  // arms.
  return AP_ROUND_CLASSES.includes(roundClass) || family === "rod" ? "armour-piercing" : "small-arms";
}

/** The first tag in this order decides. */
const TARGET_GROUPS: readonly (readonly [tag: string, group: string])[] = [
  ["electrical", "electrical"],
  ["nuclear", "nuclear"],
  ["bodies", "bodies"],
  ["organic", "bodies"],
  ["vehicles", "vehicles"],
  ["structures", "structures"],
  ["construction", "structures"],
];

/**
 * The table's order decides, not that of the tags: a target tagged "vehicles" and "organic" is one
 * of the bodies. Without a listed tag it is armour.
 */
export function targetGroup({ tags = [] }: TargetDef): string {
  return TARGET_GROUPS.find(([tag]) => tags.includes(tag))?.[1] ?? "armour";
}

/**
 * Built once at load, as the sort asks for ranks again and again.
 */
const BODY_IDS = new Set(BODY_TARGETS.map(({ id }) => id));
const STRUCTURE_IDS = new Set(DRAWN_STRUCTURES.map(({ id }) => id));

/** What looks best comes first: vehicles, people, buildings, then all else and the user's own. */
function builtInTargetRank({ id, vehicle, cut }: TargetDef): number {
  // Asked first, or a vehicle of the user's own would get rank 0 and stand among the built-in
  // ones.
  if (!isBuiltinTarget(id)) return 3;
  if (vehicle || cut) return 0;
  if (BODY_IDS.has(id)) return 1;
  return STRUCTURE_IDS.has(id) ? 2 : 3;
}

/**
 * Folds the texts with the same function as the typed query, which a plain includes depends on.
 * The spaces keep the end of one text from running into the next.
 */
function searchText(...texts: readonly (string | undefined)[]): string {
  return foldForSearch(texts.map((text = "") => text).join(" "));
}

function targetItem(target: TargetDef): TargetItem {
  const name = targetName(target);
  // Whatever the registry does not know as built in is the user's own. Such a target goes into
  // that group whatever its tags, which still help to find it.
  const mine = !isBuiltinTarget(target.id);
  const country = countryName(target.vehicle?.origin);
  return {
    kind: "target",
    id: target.id,
    name,
    group: mine ? MINE_GROUP : targetGroup(target),
    mine,
    search: searchText(name, targetDescription(target), country, ...(target.tags ?? [])),
    projectile: null,
    target,
  };
}

/**
 * The class is part of the search text, so typing "heat" finds such rounds even where the name
 * does not say it.
 */
function projectileItem(projectile: ProjectileDef): ProjectileItem {
  const { id, roundClass, origin, tags = [] } = projectile;
  const name = projectileName(projectile);
  const mine = !isBuiltinProjectile(id);
  return {
    kind: "projectile",
    id,
    name,
    group: mine ? MINE_GROUP : projectileGroup(projectile),
    mine,
    search: searchText(name, projectileDescription(projectile), roundClass, countryName(origin), ...tags),
    projectile,
    target: null,
  };
}

/** Targets come before projectiles, whatever the order of the kinds. */
export function catalogueItems(kinds: readonly DesignKind[]): CatalogueItem[] {
  // The registries are read on each call, so a design registered later appears only in a list made
  // after that.
  const targets = kinds.includes("target") ? allTargets() : [];
  const projectiles = kinds.includes("projectile") ? allProjectiles() : [];
  // The filter returns a new array, so sorting it in place leaves the one from the registry alone.
  // The sort is stable and keeps targets of equal rank in registry order; projectiles are not
  // sorted at all.
  return [
    ...targets
      .filter(({ unlisted }) => !unlisted)
      .sort((a, b) => builtInTargetRank(a) - builtInTargetRank(b))
      .map(targetItem),
    ...projectiles.filter(({ unlisted }) => !unlisted).map(projectileItem),
  ];
}

/** Country and year of a vehicle; null for other targets. */
export function vehicleOriginYear({ vehicle, cut }: TargetDef): string | null {
  // A target with both records is described by the tank's.
  const facts = vehicle ?? cut;
  if (!facts) return null;
  const country = countryName(facts.origin);
  // A year of 0 means that it is not known: "Germany · 1942" becomes just "Germany".
  return facts.year > 0 ? `${country} · ${facts.year}` : country;
}
