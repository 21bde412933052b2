// What the cards say of an item in figures, in the user's language and units.
import { projectileMass } from "../../content/projectiles/mass";
import type { MissileFacts, ProjectileDef } from "../../content/projectiles/model";
import {
  type TankFacts,
  type TargetDef,
  targetMaterials,
  targetWidth,
  type VehicleFacts,
} from "../../content/targets/model";
import { materialNameById, penetrationNote } from "../../i18n/contentTexts";
import { getLanguage } from "../../i18n/language";
import { type TextKey, translate } from "../../i18n/translate";
import { MATERIALS } from "../../sim/state/materials/materials";
import {
  formatCardLength,
  formatCardMass,
  formatImperialLength,
  formatImperialMass,
  formatPenetration,
  formatQuantity,
  formatSpeed,
  formatTopSpeed,
  isImperial,
  toDisplaySpeed,
  withUnit,
} from "../../ui/units";
import { vehicleOriginYear } from "./catalogueItems";

/** m/s, in air. */
const SPEED_OF_SOUND = 343;

/**
 * One row of a card. The key names the label's text and also identifies the row when the card is
 * drawn, so a list must not hold the same key twice.
 */
export interface Fact {
  readonly key: TextKey;
  readonly value: string;
  /** What has to be known about the value. */
  readonly note?: string;
  /** Takes both columns. */
  readonly wide?: boolean;
}

/**
 * Rounds to at most the given digits without padding, in the notation of the language: 3.65 is
 * "3.65" in English and "3,65" in Portuguese, and 152 stays "152".
 */
function localNumber(value: number, maximumFractionDigits: number): string {
  return value.toLocaleString(getLanguage(), { maximumFractionDigits });
}

/** A length that the records hold in millimetres, written as it stands there. */
function millimetres(mm: number): string {
  // The imperial formatter takes metres: 178 mm goes in as 0.178 and reads "7.0 in".
  return isImperial() ? formatImperialLength(mm / 1000) : withUnit(mm, "unit.mm");
}

/**
 * Metric speeds appear as they are stored, so 1203.5 keeps its fraction, while feet per second are
 * rounded to whole numbers. Only missiles get a Mach number.
 */
function speedText({ defaultSpeed, missile }: ProjectileDef): string {
  const imperial = isImperial();
  if (!missile) return imperial ? formatSpeed(defaultSpeed, 0) : withUnit(defaultSpeed, "unit.mps");
  // Taken from m/s before any conversion, as the ratio has no unit: 1360 / 343 is 3.97, which one
  // digit rounds to 4.
  const mach = localNumber(defaultSpeed / SPEED_OF_SOUND, 1);
  return imperial
    ? translate("card.speedMachFps", { v: Math.round(toDisplaySpeed(defaultSpeed, true)), mach })
    : translate("card.speedMach", { v: defaultSpeed, mach });
}

function roundCalibre({ family, gun, params }: ProjectileDef): string {
  // The bore of the gun counts as the calibre; the round's own width stands in when no gun is
  // given.
  return family === "pixels" ? "-" : formatCardLength(gun ?? params.caliber);
}

export function massText(def: ProjectileDef): string {
  try {
    // Recorded masses go before the computed one, so projectileMass, which can throw, runs only
    // when neither record has a figure.
    return formatCardMass(def.missile?.massKg ?? def.referenceMass ?? projectileMass(def));
  } catch {
    // A design from an earlier version may be of a material that is no more.
    return "-";
  }
}

function penetration(def: ProjectileDef, value: string): Fact {
  return { key: "card.penetration", value, note: penetrationNote(def), wide: true };
}

/**
 * Lengths and masses go through localNumber and not the card formatters, which keeps the precision
 * of the record: 3.65 m, 152 kg.
 */
function missileFacts(def: ProjectileDef, { lengthM, diameterMm, massKg, role }: MissileFacts): Fact[] {
  const imperial = isImperial();
  const length = imperial ? formatImperialLength(lengthM) : withUnit(localNumber(lengthM, 2), "unit.m");
  const mass = imperial ? formatImperialMass(massKg) : withUnit(localNumber(massKg, 1), "unit.kg");
  const facts: Fact[] = [
    { key: "card.speed", value: speedText(def), wide: true },
    { key: "card.diameter", value: millimetres(diameterMm) },
    { key: "card.length", value: length },
    { key: "card.mass", value: mass },
    { key: "card.role", value: translate(`role.${role}`) },
  ];
  // An undefined penetration means that nothing is known, so the row is left out instead of
  // showing a dash.
  if (def.penetrationMm === undefined) return facts;
  return [...facts, penetration(def, formatPenetration(def.penetrationMm))];
}

export function projectileFacts(def: ProjectileDef): Fact[] {
  if (def.missile) return missileFacts(def, def.missile);
  const { family, gun, params, penetrationMm } = def;
  // The gun's bore is wider than what flies out of it.
  const rod: Fact[] = gun === undefined ? [] : [{ key: "card.rod", value: formatCardLength(params.caliber) }];
  // A round without a separate tip strikes with its core, so the core is named. A material that
  // MATERIALS lacks appears by its id.
  const tip = family === "pixels" ? "-" : materialNameById(params.tip?.material ?? params.core, MATERIALS);
  // The tip's width keeps the two columns filled. With a gun, speed, calibre, rod and mass make
  // two full lines and the tip takes a third; without one, mass and tip share the second.
  const facts: Fact[] = [
    { key: "card.speed", value: speedText(def) },
    { key: "card.calibre", value: roundCalibre(def) },
    ...rod,
    { key: "card.mass", value: massText(def) },
    { key: "card.tip", value: tip, wide: gun !== undefined },
  ];
  if (penetrationMm === undefined) return facts;
  // Zero is a known result, unlike undefined, and keeps its row with a dash.
  return [...facts, penetration(def, penetrationMm > 0 ? formatPenetration(penetrationMm) : "-")];
}

/**
 * Digits are fixed here, unlike on a missile's card: 3.5 becomes "3.50 m" and 499.6 becomes "500
 * kg".
 */
function drawnVehicleFacts({ lengthM, massKg, topSpeedKmh, fuel }: VehicleFacts): Fact[] {
  const imperial = isImperial();
  return [
    {
      key: "card.length",
      value: imperial ? formatImperialLength(lengthM) : formatQuantity(lengthM, 2, "unit.m"),
    },
    {
      key: "card.mass",
      value: imperial ? formatImperialMass(massKg) : formatQuantity(massKg, 0, "unit.kg"),
    },
    { key: "card.topSpeed", value: formatTopSpeed(topSpeedKmh) },
    { key: "card.fuel", value: translate(`fuel.${fuel}`) },
  ];
}

function tankFacts({ glacisMm, glacisAngle: deg, turretFrontMm, gunMm, fuel, ammo }: TankFacts): Fact[] {
  // Only the thickness depends on the units; the angle is in degrees in both texts.
  const glacis = isImperial()
    ? translate("card.angledValueIn", { v: formatImperialLength(glacisMm / 1000), deg })
    : translate("card.angledValue", { mm: glacisMm, deg });
  return [
    { key: "card.glacis", value: glacis },
    { key: "card.turretFront", value: millimetres(turretFrontMm) },
    { key: "card.gun", value: millimetres(gunMm) },
    { key: "card.fuel", value: translate(`fuel.${fuel}`) },
    { key: "card.ammo", value: translate(`ammo.${ammo}`), wide: true },
  ];
}

/**
 * The order decides for a target with both records: the drawn vehicle's facts hide the tank's.
 * Materials are listed only when there is neither.
 */
export function targetFacts(def: TargetDef): Fact[] {
  if (def.cut) return drawnVehicleFacts(def.cut);
  if (def.vehicle) return tankFacts(def.vehicle);
  const materials = targetMaterials(def);
  return [
    { key: "card.thickness", value: formatCardLength(targetWidth(def)) },
    { key: "card.layers", value: String(materials.length) },
    { key: "card.materials", value: materials.map((id) => materialNameById(id, MATERIALS)).join(" + "), wide: true },
  ];
}

/** One line for a small card: size and speed. */
export function projectileSummary(def: ProjectileDef): string {
  // The diameter comes from the missile's own record, not from gun or params as for other rounds.
  if (def.missile) return `${millimetres(def.missile.diameterMm)} · ${speedText(def)}`;
  return def.family === "pixels" ? speedText(def) : `${roundCalibre(def)} · ${speedText(def)}`;
}

/** One line for a small card: where a vehicle comes from, what anything else is made of. */
export function targetSummary(def: TargetDef): string {
  const origin = vehicleOriginYear(def);
  // Null means that the target is no vehicle, and only then is it described by thickness and
  // material.
  if (origin !== null) return origin;
  const thickness = formatCardLength(targetWidth(def));
  const [first, ...others] = targetMaterials(def);
  if (first === undefined) return thickness;
  // Names the first material and counts the others: steel and alumina give the steel's name and
  // "+1".
  return `${thickness} · ${materialNameById(first, MATERIALS)}${others.length > 0 ? ` +${others.length}` : ""}`;
}
