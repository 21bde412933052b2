// Shaped-charge jets. The simulation does not form a jet out of its liner: a finished one lies asleep in the round and is
// let go when the charge fires. Here a round's liner is measured, and its jet is made with the same area.
import { projectileName } from "../../i18n/contentTexts";
import type { DormantJet, SceneBody, Shape, ShotPlacement } from "../../scene/sceneTypes";
import { bodiesArea, bodyBounds } from "../../sim/state/bake/bodyShapes";
import { BodySites, fillBody } from "../../sim/state/bake/bodySites";
import { SQRT3_HALF } from "../../sim/state/lattice";
import { MATERIAL_INDEX, MATERIALS, materialIndex } from "../../sim/state/materials/materials";
import { SeededRandom } from "../../sim/state/random";
import { findLinerWidth, LINER_METALS } from "./liner";
import { JET_CALIBRE, JET_LENGTH, type ProjectileDef, withDefaultParams } from "./model";
import { getProjectile, makeJetProjectile } from "./registry";
import { projectileShapes } from "./shapes";

/** m/s */
const JET_SPEED = 8000;
const JET_SLOWEST = 7000;
/** Speed of a jet's tail as a share of that of its tip. */
const JET_TAIL_SHARE = 0.8;
/** Length of a jet over its calibre. */
const JET_SLENDERNESS = JET_LENGTH / JET_CALIBRE;
/** Particles across a jet that it needs at least. */
const JET_WIDTH = 3;

/** From and to, m. */
type Span = readonly [from: number, to: number];

interface LinerMeasure {
  /** Of the liner's section, m². */
  readonly area: number;
  readonly metal: string;
  /** Where the liner stands across the round when it lies off its middle. */
  readonly band?: Span;
}

function areaOf(shapes: readonly Shape[]): number {
  return bodiesArea([{ id: "jet", kind: "projectile", shapes, position: [0, 0] }]);
}

/** The material indices in some shapes, and the largest cell of their sheets. */
function surveyShapes(shapes: readonly Shape[]): { readonly materials: ReadonlySet<number>; readonly cell: number } {
  const materials = new Set<number>();
  let cell = 0;
  for (const { geom, fill } of shapes) {
    if (geom.kind === "pixels") {
      cell = Math.max(cell, geom.cell);
      for (const value of new Set(geom.data)) if (value !== 0) materials.add(value - 1);
    } else if (fill.type === "material") {
      materials.add(MATERIAL_INDEX.get(fill.material) ?? -1);
    }
  }
  return { materials, cell };
}

/**
 * The liner of a round, or null without one that explosive could drive. With `requireColumn` the metal must stand as a
 * liner does, between explosive and free space; otherwise all of it counts, within the zone if one is given.
 */
export function measureLiner(def: ProjectileDef, requireColumn: boolean, zone?: Span): LinerMeasure | null {
  const shapes = projectileShapes(def);
  const { materials, cell } = surveyShapes(shapes);
  const metals = LINER_METALS.filter((metal) => materials.has(materialIndex(metal)));
  const isDriven = [...materials].some((material) => MATERIALS[material]?.energetic?.mode === "detonate");
  const { caliber, length } = def.params;
  const h = Math.max(caliber / 30, length / 400, cell);
  if (metals.length === 0 || !isDriven || !(h > 0 && h < Number.POSITIVE_INFINITY)) return null;

  try {
    const round: SceneBody = { id: "liner", kind: "projectile", shapes, position: [0, 0] };
    const box = bodyBounds(round);
    if (box === null) return null;
    // The sites of a bake tell the liner; its bonds would take several times as long.
    const sites = new BodySites();
    fillBody(sites, round, box, h, new SeededRandom(1), 0, false, new Uint8Array(MATERIALS.length));
    const { count: n, x, y, material } = sites;
    for (const metal of metals) {
      const liner = materialIndex(metal);
      const column = requireColumn ? findLinerWidth(x, y, material, n, h, liner) : null;
      if (requireColumn && column === null) continue;
      const band = column?.band;
      let count = 0;
      for (let i = 0; i < n; i++) {
        if (material[i] !== liner) continue;
        if (zone && (x[i] < zone[0] || x[i] >= zone[1])) continue;
        if (band && (y[i] < band[0] || y[i] > band[1])) continue;
        count++;
      }
      return count > 0 ? { area: count * SQRT3_HALF * h * h, metal, ...(band && { band }) } : null;
    }
  } catch {
    // A drawing that can't be baked has no jet; the scene itself tells the user what is wrong with it.
  }
  return null;
}

/** A jet with the area of its liner; `base` gives it identity and texts. */
export function jetOfArea(area: number, base: ProjectileDef | null = null, metal = "copper"): ProjectileDef {
  const coneDiameter = Math.sqrt(area / (JET_CALIBRE * JET_LENGTH));
  const jet = makeJetProjectile(coneDiameter, base, metal);
  // The pointed nose takes a little off the nominal area.
  const drawn = areaOf(projectileShapes(jet));
  return drawn > 0 ? makeJetProjectile(coneDiameter * Math.sqrt(area / drawn), base, metal) : jet;
}

interface MainJet {
  readonly jet: ProjectileDef | null;
  readonly band?: Span;
}

/** Measured once for each definition. */
const mainJets = new WeakMap<ProjectileDef, MainJet>();
const precursorJets = new WeakMap<ProjectileDef, ProjectileDef | null>();

function findJet(id: string): ProjectileDef | null {
  try {
    return getProjectile(id);
  } catch {
    return null;
  }
}

function makeMainJet(def: ProjectileDef): MainJet {
  if (def.jet === undefined) {
    const liner = measureLiner(def, true);
    return liner ? { jet: jetOfArea(liner.area, null, liner.metal), band: liner.band } : { jet: null };
  }
  const linked = findJet(def.jet);
  if (!linked) return { jet: null };
  const liner = measureLiner(def, false, def.tandem && [Number.NEGATIVE_INFINITY, def.tandem.split]);
  return { jet: liner ? jetOfArea(liner.area, linked, liner.metal) : linked };
}

function mainJetOf(def: ProjectileDef): MainJet {
  const known = mainJets.get(def);
  if (known) return known;
  const made = makeMainJet(def);
  mainJets.set(def, made);
  return made;
}

/** The jet of a round's main charge; null when it has none. */
export function jetFor(def: ProjectileDef): ProjectileDef | null {
  return mainJetOf(def).jet;
}

/** Where the liner stands across the round when it lies off its middle. */
function jetBand(def: ProjectileDef): Span | undefined {
  return mainJetOf(def).band;
}

/** The jet of the charge in the nose of a tandem round. */
export function precursorJetFor(def: ProjectileDef): ProjectileDef | null {
  if (!def.tandem) return null;
  const known = precursorJets.get(def);
  if (known !== undefined) return known;
  const liner = measureLiner(def, false, [def.tandem.split, Number.POSITIVE_INFINITY]);
  const jet = liner ? jetOfArea(liner.area, null, liner.metal) : null;
  precursorJets.set(def, jet);
  return jet;
}

/** The jets that wait in the n-th shot: the main one, then that of a precursor charge. */
export function jetBodies(shot: ShotPlacement, n: number): SceneBody[] {
  const round = getProjectile(shot.projectileId);
  const host = `shot${n}`;
  const turn = shot.angle + (shot.yaw ?? 0);
  const ax = Math.cos(turn);
  const ay = Math.sin(turn);

  const sleepingJet = (
    jet: ProjectileDef,
    id: string,
    { zone, arms, band }: Pick<DormantJet, "zone" | "arms" | "band">,
  ): SceneBody => {
    // Nose at nose, and on the line of its liner.
    const ahead = (round.params.length - jet.params.length) / 2;
    const aside = band ? (band[0] + band[1]) / 2 : 0;
    return {
      id,
      name: projectileName(jet),
      kind: "projectile",
      shapes: projectileShapes(jet),
      position: [shot.x + ahead * ax - aside * ay, shot.y + ahead * ay + aside * ax],
      rotation: turn,
      velocity: [JET_SPEED * ax, JET_SPEED * ay],
      ...(jet.slab !== undefined && { slab: jet.slab }),
      dormant: {
        host,
        speed: JET_SPEED,
        slowest: JET_SLOWEST,
        tailShare: JET_TAIL_SHARE,
        ...(zone && { zone }),
        ...(arms && { arms }),
        ...(band && { band }),
      },
    };
  };

  const bodies: SceneBody[] = [];
  const split = round.tandem?.split;
  const mainJet = jetFor(round);
  const mainId = `${host}-jet`;
  if (mainJet) {
    const zone: Span | undefined = split === undefined ? undefined : [-1e9, split];
    bodies.push(sleepingJet(mainJet, mainId, { zone, band: jetBand(round) }));
  }
  const precursor = precursorJetFor(round);
  if (precursor && split !== undefined) {
    const arms = mainJet ? mainId : undefined;
    bodies.push(sleepingJet(precursor, `${host}-precursor`, { zone: [split, 1e9], arms }));
  }
  return bodies;
}

/** The same jet, shorter and thicker when the lattice could not hold it otherwise. */
export function resizeJetBody(body: SceneBody, h: number): SceneBody {
  const area = areaOf(body.shapes);
  const caliber = JET_WIDTH * h;
  if (!(area > 0) || Math.sqrt(area / JET_SLENDERNESS) >= caliber) return body;
  const metal = body.shapes.map(({ fill }) => fill).find((fill) => fill.type === "material")?.material ?? "copper";
  const rod = (length: number) => {
    const params = withDefaultParams({ caliber, length, noseFraction: 0.1, pointiness: 0.9, core: metal });
    return projectileShapes({ id: "jet", name: "jet", family: "rod", defaultSpeed: 1, params });
  };
  const length = area / caliber;
  const drawn = areaOf(rod(length));
  return { ...body, shapes: rod(Math.max(caliber, drawn > 0 ? (length * area) / drawn : length)) };
}
