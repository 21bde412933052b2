// What is told about a material: a few short facts beside the palette, and all its properties in the info dialog.
//
// Everything follows from the record that is passed in, so a tuned record tells of the tuned material.
import { type HintedKey, type TextKey, translate } from "../../i18n/translate";
import { DEVICE_KIND, deviceKindOf, isFerromagnetic } from "../../sim/state/materials/electricKinds";
import {
  type ElectricKind,
  type ElectricProps,
  type EnergeticProps,
  type FlammableProps,
  isBrittle,
  isSolid,
  type Material,
  soundSpeed,
} from "../../sim/state/materials/material";
import { criticalSize, meanFreePath } from "../../sim/state/materials/neutronFacts";
import {
  formatBigMass,
  formatCount,
  formatFewDigits,
  formatKelvinAsCelsius,
  formatPressure,
  formatQuantity,
  formatShortLength,
  formatSpecificEnergy,
  withUnit,
} from "../../ui/units";

/** The hint explains the number. */
export type FactPair = readonly [label: string, value: string, hint?: string];

/**
 * The title is still a key for whoever shows it to translate, while the rows are finished texts.
 * They have to be built again when the language changes.
 */
interface InfoSection {
  readonly title: TextKey;
  readonly rows: readonly FactPair[];
}

/** What sources give is told for a part of this drawn area, m². */
const REFERENCE_AREA = 0.001;

function fact(key: TextKey, value: string): FactPair {
  return [translate(key), value];
}

/**
 * Only for hints without a number in them. Where the hint repeats a figure, the row is put
 * together by hand, as for the critical size and the neutron paths.
 */
function explained(key: HintedKey, value: string): FactPair {
  return [translate(key), value, translate(`${key}Hint`)];
}

/**
 * Records hold kg/m³. Light materials get a second decimal: 950 becomes 0.95, where one decimal
 * would blur it, and 7800 becomes 7.8.
 */
function formatDensity({ density }: Material): string {
  return formatQuantity(density / 1000, density < 1000 ? 2 : 1, "unit.gcm3");
}

/**
 * Rounds to whole percents, so 0.019 reads as 2 %. Whether something is brittle has to be decided
 * on the share itself, before it comes here.
 */
function formatPercent(share: number): string {
  return `${(share * 100).toFixed(0)} %`;
}

/**
 * Below 1000 V the value is shown as it is; from there on it is rounded to whole kilovolts, so
 * 25,000 gives 25 kV.
 */
function formatVolts(volts: number): string {
  return volts < 1000 ? withUnit(volts, "unit.V") : formatQuantity(volts / 1000, 0, "unit.kV");
}

/**
 * Takes joules: 0.004 J gives 4 mJ. Less than half a millijoule is rounded to 0.
 */
function formatMillijoules(joules: number): string {
  return formatQuantity(joules * 1000, 0, "unit.mJ");
}

/**
 * The translated text names the area itself, as 10 cm², which is the 0.001 m² of REFERENCE_AREA.
 * If one changes, the other has to follow in every language.
 */
function perArea(amount: string): string {
  return translate("fact.perArea", { v: amount });
}

/** What sets a sensor off within a distance in metres. */
function triggerWithin(key: TextKey, metres: number): FactPair[] {
  // Ranges are kept in metres and told in whole centimetres: 0.03 gives 3 cm.
  return [fact("fact.trigger", translate(key, { d: formatQuantity(metres * 100, 0, "unit.cm") }))];
}

/**
 * Gives back a function because the table below is built once, when the module loads. Translating
 * right there would fix the text in the language of that moment.
 */
function trigger(key: TextKey): () => FactPair[] {
  return () => [fact("fact.trigger", translate(key))];
}

/**
 * Shared by the parts that are told of by resistance alone. A record without one reads as 0 ohm.
 */
function resistance(electric: ElectricProps): FactPair[] {
  return [fact("fact.resistance", withUnit(electric.resistance ?? 0, "unit.ohm"))];
}

/**
 * Shared by the detonator and the igniter; the record holds joules.
 */
function fireEnergy(electric: ElectricProps): FactPair[] {
  return [fact("fact.fireEnergy", formatMillijoules(electric.fireEnergy ?? 0))];
}

/** A kind without an entry has nothing to tell in numbers. */
const ELECTRIC_FACTS: Readonly<
  Partial<Record<ElectricKind, (electric: ElectricProps, material: Material) => FactPair[]>>
> = {
  // The fallbacks in this table only fill in the text for fields that the record leaves out; they
  // do not change the record. Here 423 K reads as 150 °C.
  wire: ({ insulationLimit = 423 }) => [fact("fact.insulation", formatKelvinAsCelsius(insulationLimit))],
  // 1 kV/mm is 1e6 V/m, so 1.18e8 gives 118. Without a limit of its own the insulation is said to
  // last until the material melts.
  insulator: ({ dielectric = 0, insulationLimit }, { meltingPoint }) => [
    fact("fact.dielectric", formatQuantity(dielectric / 1e6, 0, "unit.kVmm")),
    fact("fact.insulation", formatKelvinAsCelsius(insulationLimit ?? meltingPoint)),
  ],
  // Without a threshold the fuse is said to blow at the melting point of its material.
  fuse: ({ threshold }, { meltingPoint }) => [fact("fact.blows", formatKelvinAsCelsius(threshold ?? meltingPoint))],
  battery: ({ voltage = 12, resistanceArea = 2e-4 }) => {
    // The resistance times area, divided by the reference area, gives ohms: 2e-4 / 0.001 is 0.2,
    // and 12 V across that is 60 A. Only the inner resistance counts, as for a short circuit.
    const shortCircuit = voltage / (resistanceArea / REFERENCE_AREA);
    return [
      fact("fact.voltage", formatVolts(voltage)),
      fact("fact.current", perArea(formatQuantity(shortCircuit, 0, "unit.A"))),
    ];
  },
  capacitor: ({ voltage = 0, capacitancePerArea = 0 }) => {
    // Half the capacitance times the voltage squared. At 400 V and 1 F/m² the reference area holds
    // 0.001 F, so 0.5 × 0.001 × 160,000 is 80 J. If either field is missing, this comes to 0.
    const stored = 0.5 * capacitancePerArea * REFERENCE_AREA * voltage ** 2;
    return [
      fact("fact.voltage", formatVolts(voltage)),
      fact("fact.stored", perArea(formatQuantity(stored, 1, "unit.J"))),
    ];
  },
  hv: ({ voltage = 0 }) => [fact("fact.voltage", formatVolts(voltage))],
  piezo: ({ pulse = 0 }) => [fact("fact.pulse", formatMillijoules(pulse))],
  pressure: trigger("trigger.pressure"),
  tripwire: trigger("trigger.tripwire"),
  contact: trigger("trigger.contact"),
  // The unit of a threshold depends on the kind: kelvins here and for the fuse, m/s for the jolt
  // sensor, a count per second for the neutron sensor. The fallback of 343 K reads as 70 °C.
  thermal: ({ threshold = 343 }) => [fact("fact.trigger", formatKelvinAsCelsius(threshold))],
  inertia: ({ threshold = 5 }) => [
    fact("fact.trigger", translate("trigger.inertia", { v: withUnit(threshold, "unit.mps") })),
  ],
  proximity: ({ range = 0.03 }) => triggerWithin("trigger.proximity", range),
  magnetic: ({ range = 0.08 }) => triggerWithin("trigger.magnetic", range),
  photocell: ({ range = 0.3 }) => triggerWithin("trigger.photocell", range),
  // The unit is joined on without a space, so 2000 reads as 2.0k/s.
  neutron: ({ threshold = 0 }) => [fact("fact.trigger", formatCount(threshold) + translate("unit.perS"))],
  radio_rx: trigger("trigger.radio"),
  // 1 m/s is 1 mm/ms.
  delay: ({ speed = 0 }) => [fact("fact.delaySpeed", withUnit(speed, "unit.mmms"))],
  detonator: fireEnergy,
  igniter: fireEnergy,
  ebw: ({ firePower = 0 }) => [fact("fact.firePower", formatQuantity(firePower / 1000, 0, "unit.kW"))],
  heater: resistance,
  radio_tx: resistance,
  magnet: resistance,
  ground: resistance,
  lamp: ({ nominalPower = 0 }) => [fact("fact.power", withUnit(nominalPower, "unit.W"))],
};

/**
 * An electrical part is told of by its kind alone, even if that yields no rows, as for a terminal.
 * Only a material without such a part is asked whether it is a metal, and a non-metal gets no row
 * rather than a "no".
 */
function electricFacts(material: Material): FactPair[] {
  const { electric } = material;
  if (electric) return ELECTRIC_FACTS[electric.kind]?.(electric, material) ?? [];
  if (deviceKindOf(material) !== DEVICE_KIND.METAL) return [];
  return [fact("fact.electricity", translate("fact.conductsValue"))];
}

/** One sentence on what the part does in a circuit; null for what is no electrical part. */
export function electricUseText({ electric }: Material): string | null {
  // The key is made from the kind, so a new kind needs a text of its own in the translations.
  return electric ? translate(`elec.use.${electric.kind}`) : null;
}

/**
 * There are three outcomes: a critical size with two rows, one row saying "never" for what
 * fissions too weakly, and nothing for what does not fission.
 */
function criticalFacts(material: Material): FactPair[] {
  const size = criticalSize(material);
  if (size) {
    // The sizes come as radii and are told as diameters. The row of the sphere shows its mass, and
    // its diameter appears only in the hint.
    const disc = formatShortLength(2 * size.discRadius);
    const sphere = formatShortLength(2 * size.sphereRadius);
    return [
      [translate("fact.critical"), `⌀ ${disc}`, translate("fact.criticalHint", { d: disc })],
      [translate("fact.critSphere"), formatBigMass(size.sphereMass), translate("fact.critSphereHint", { d: sphere })],
    ];
  }
  // It fissions, but gives back too few neutrons.
  const fissions = (material.nuclear?.fissionSigma ?? 0) > 0;
  // Tells the last two outcomes apart. A material that only scatters or absorbs has no fission
  // value, counts as 0 and gets no row about a critical size.
  return fissions
    ? [[translate("fact.critical"), translate("fact.criticalNever"), translate("fact.criticalNeverHint")]]
    : [];
}

/** How far neutrons fly before the material does this to them. */
function neutronPath(key: HintedKey, sigma = 0): FactPair[] {
  // The default turns a missing value into 0. At 0 nothing ever stops a neutron and there is no
  // finite path to tell, so the row is left out.
  if (sigma <= 0) return [];
  const mfp = formatShortLength(meanFreePath(sigma));
  return [[translate(key), mfp, translate(`${key}Hint`, { mfp })]];
}

/**
 * Serves both the short facts and the dialog, so a change here shows in both places. Without
 * nuclear data the list is empty, which hides the section in the dialog.
 */
function nuclearFacts(material: Material): FactPair[] {
  const { nuclear } = material;
  if (!nuclear) return [];
  const rows = [
    ...criticalFacts(material),
    ...neutronPath("fact.scatters", nuclear.reflectSigma),
    ...neutronPath("fact.absorbs", nuclear.absorbSigma),
  ];
  const { spontaneous = 0 } = nuclear;
  // A missing or zero rate gives no row, so only materials that emit neutrons by themselves
  // mention it.
  if (spontaneous > 0) {
    rows.push(explained("fact.emits", translate("fact.emitsValue", { v: formatCount(spontaneous / 1000) })));
  }
  return rows;
}

/**
 * A jolt replaces the impact speed here, while the dialog tells both. A front below 100 m/s gets
 * two decimals, since 20 m/s would otherwise read as 0.0 km/s instead of 0.02.
 */
function explosiveFacts({ energyPerKg, frontSpeed, tempSensitivity, jolt, shockSensitivity }: EnergeticProps) {
  return [
    fact("fact.energy", formatSpecificEnergy(energyPerKg)),
    fact("fact.front", formatQuantity(frontSpeed / 1000, frontSpeed < 100 ? 2 : 1, "unit.kmps")),
    fact("fact.heat", formatKelvinAsCelsius(tempSensitivity)),
    jolt === undefined
      ? fact("fact.impact", withUnit(shockSensitivity, "unit.mps"))
      : fact("fact.jolt", withUnit(jolt, "unit.mps")),
  ];
}

function ignitionFacts({ flammable }: Material): FactPair[] {
  return flammable ? [fact("fact.ignites", formatKelvinAsCelsius(flammable.ignitionTemp))] : [];
}

function strengthFacts(material: Material): FactPair[] {
  // The comparison is strict, so exactly 0.02 is left out.
  const { ductility } = material;
  // A little wider than what the simulation calls brittle: at 2 % nobody sees it yield.
  const ductile = ductility > 0.02;
  // Yield and elongation come or go together, but each keeps its place in the order: a ductility
  // of 0.25 gives five rows, 0.02 gives three.
  return [
    ...(ductile ? [fact("fact.yields", formatPressure(material.yieldStrength))] : []),
    fact("fact.breaks", formatPressure(material.tensileStrength)),
    fact("fact.compressive", formatPressure(material.compressiveStrength)),
    ...(ductile ? [fact("fact.elongates", formatPercent(ductility))] : []),
    fact("fact.melts", formatKelvinAsCelsius(material.meltingPoint)),
  ];
}

/** The few facts that tell materials of one kind apart. */
export function materialFacts(material: Material): FactPair[] {
  // Density and electricity come first for every material. What follows depends on the checks
  // below, and the first one that fits ends the list.
  const rows = [fact("fact.density", formatDensity(material)), ...electricFacts(material)];
  // Stands before the check for liquids, so a liquid explosive is told of as an explosive. Its
  // boiling point, strength, ignition and nuclear facts are left out.
  if (material.energetic) return [...rows, ...explosiveFacts(material.energetic)];
  if (material.phase === "liquid") {
    // A liquid has no strength to tell of, and its boiling point takes the place of the melting
    // point.
    return [...rows, fact("fact.boils", formatKelvinAsCelsius(material.boilingPoint)), ...ignitionFacts(material)];
  }
  // Solids and loose grains end up here alike, and only here are nuclear facts added; for a
  // material without such data they add nothing.
  return [...rows, ...strengthFacts(material), ...ignitionFacts(material), ...nuclearFacts(material)];
}

/**
 * Called only for what isSolid accepts, so liquids and loose grains get none of these rows.
 */
function solidRows(material: Material): FactPair[] {
  const { yieldStrength, fractureToughness, ductility } = material;
  // The simulation's own limit, a little lower than that of the short facts: 0.02 is ductile here
  // and 0.019 is brittle.
  const brittle = isBrittle(material);
  const rows = [explained("info.stiffness", formatPressure(material.youngModulus))];
  // A greater strength stands for "never yields".
  if (!brittle && yieldStrength < 1e11) rows.push(explained("info.yield", formatPressure(yieldStrength)));
  rows.push(
    explained("info.tensile", formatPressure(material.tensileStrength)),
    explained("info.compressive", formatPressure(material.compressiveStrength)),
  );
  // A missing or zero toughness gives no row. The record is divided by a million to match the
  // unit, so 5e7 reads as 50.
  if (fractureToughness) {
    rows.push(explained("info.toughness", withUnit(formatFewDigits(fractureToughness / 1e6), "unit.MPam")));
  }
  // The word replaces the number for brittle materials, since 1.9 % would be rounded to 2 % and
  // look the same as a ductile one.
  rows.push(explained("info.ductility", brittle ? translate("info.brittle") : formatPercent(ductility)));
  return rows;
}

/**
 * The state comes first, without a hint, and is always there, so this section is never dropped
 * from the dialog.
 */
function propertyRows(material: Material): FactPair[] {
  const { phase, meltingPoint } = material;
  const rows = [
    fact("info.state", translate(`info.state.${phase}`)),
    explained("info.density", formatDensity(material)),
    ...(isSolid(material) ? solidRows(material) : []),
  ];
  // A melting point of 0 stands for none to tell. Loose grains do get the row, although they have
  // no strength.
  if (phase !== "liquid" && meltingPoint > 0) rows.push(explained("info.melts", formatKelvinAsCelsius(meltingPoint)));
  rows.push(
    explained("info.boils", formatKelvinAsCelsius(material.boilingPoint)),
    explained("info.specificHeat", formatQuantity(material.specificHeat, 0, "unit.JkgK")),
    explained("info.conductivity", withUnit(formatFewDigits(material.thermalConductivity), "unit.WmK")),
  );
  // Sound is told for solids and liquids, but not for loose grains.
  if (phase !== "granular") {
    rows.push(explained("info.soundSpeed", formatQuantity(soundSpeed(material), 0, "unit.mps")));
  }
  return rows;
}

/**
 * The speed of the flame is optional, and a missing or zero one drops its row. The heat is kept in
 * J/kg: 4.6e7 gives 46 MJ/kg.
 */
function fireRows({ ignitionTemp, burnDuration, flameSpeed, heatOfCombustion }: FlammableProps): FactPair[] {
  return [
    explained("info.ignites", formatKelvinAsCelsius(ignitionTemp)),
    explained("info.burns", withUnit(formatFewDigits(burnDuration), "unit.s")),
    ...(flameSpeed ? [explained("info.flameSpeed", withUnit(formatFewDigits(flameSpeed), "unit.mps"))] : []),
    explained("info.combustion", formatQuantity(heatOfCombustion / 1e6, 0, "unit.MJkg")),
  ];
}

/**
 * Tells more than the short facts: the shock speed stands here even if there is a jolt. The front
 * changes its unit at 1000 m/s, so 20 reads as 20 m/s and 6900 as 6.9 km/s.
 */
function explosiveRows(energetic: EnergeticProps): FactPair[] {
  const { mode, frontSpeed, jolt, train, cookOff } = energetic;
  const rows = [
    explained("info.mode", translate(mode === "detonate" ? "info.detonates" : "info.deflagrates")),
    explained("info.energy", formatSpecificEnergy(energetic.energyPerKg)),
    explained(
      "info.frontSpeed",
      frontSpeed < 1000 ? withUnit(frontSpeed, "unit.mps") : formatQuantity(frontSpeed / 1000, 1, "unit.kmps"),
    ),
    explained("info.heatTrigger", formatKelvinAsCelsius(energetic.tempSensitivity)),
    explained("info.shockTrigger", withUnit(energetic.shockSensitivity, "unit.mps")),
  ];
  // Compared with undefined, so a jolt of 0 would still be told.
  if (jolt !== undefined) rows.push(explained("info.joltTrigger", withUnit(jolt, "unit.mps")));
  if (train) rows.push(explained("info.train", translate("info.trainValue")));
  // As with the jolt, 0 is told and only a missing value is not. Seconds become milliseconds:
  // 0.002 gives 2 ms.
  if (cookOff !== undefined) {
    rows.push(explained("info.cookOff", withUnit(formatFewDigits(cookOff * 1000), "unit.ms")));
  }
  return rows;
}

/**
 * The kinds that get a "yes" in the dialog. Being absent does not mean a "no": that is told only
 * for insulators and for what is no device at all.
 */
const CONDUCTING_KINDS: ReadonlySet<number> = new Set([
  DEVICE_KIND.METAL,
  DEVICE_KIND.WIRE,
  DEVICE_KIND.TERMINAL,
  DEVICE_KIND.FUSE,
]);

function yesOrNo(holds: boolean): string {
  return translate(holds ? "info.yes" : "info.no");
}

/**
 * A battery or a sensor is neither a plain conductor nor an insulator, so the question is skipped
 * and only its own figures are told.
 */
function electricInfoRows(material: Material): FactPair[] {
  const kind = deviceKindOf(material);
  const conducts = CONDUCTING_KINDS.has(kind);
  const rows: FactPair[] = [];
  if (conducts || kind === DEVICE_KIND.NONE || kind === DEVICE_KIND.INSULATOR) {
    rows.push(explained("info.conducts", yesOrNo(conducts)));
  }
  // A metal is asked about magnetism instead of going through electricFacts, which would say a
  // second time that it conducts. For a material without any electrical part the other branch adds
  // nothing.
  if (kind === DEVICE_KIND.METAL) rows.push(explained("info.magnetic", yesOrNo(isFerromagnetic(material))));
  else rows.push(...electricFacts(material));
  return rows;
}

/**
 * The order here is the order in the dialog, with the properties first. Each group of rows is
 * built in any case, and what does not apply to the material comes out empty.
 */
export function materialInfoSections(material: Material): InfoSection[] {
  const { flammable, energetic } = material;
  const sections: readonly InfoSection[] = [
    { title: "info.properties", rows: propertyRows(material) },
    { title: "info.fire", rows: flammable ? fireRows(flammable) : [] },
    { title: "info.explosive", rows: energetic ? explosiveRows(energetic) : [] },
    { title: "info.nuclear", rows: nuclearFacts(material) },
    { title: "info.electric", rows: electricInfoRows(material) },
  ];
  // Drops sections without rows, so whoever shows them never gets a title with nothing below it.
  return sections.filter(({ rows }) => rows.length > 0);
}
