// What a projectile without a known mass weighs, judged from its section.

import { gridBounds } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";
import { MATERIALS, materialById } from "../../sim/state/materials/materials";
import type { ProjectileDef } from "./model";
import { BOAT_TAIL_RADIUS, noseLength, noseRadius, windshieldLength } from "./outlines";

/**
 * Slices that the body is cut into along its axis; more of them follow a curved nose more closely.
 */
const SLICES = 64;

/** kg */
export function projectileMass(def: ProjectileDef): number {
  if (def.family === "pixels") return def.art ? sheetMass(def.art) : 0;
  return def.family === "sphere" ? sphereMass(def) : roundMass(def);
}

/** The drawing is taken for the section of a round body. */
function sheetMass(art: PixelArt): number {
  const { w, cell, data } = art;
  const painted = gridBounds(art);
  if (!painted) return 0;
  // Halfway between the outermost painted rows, so empty rows around the drawing don't shift the
  // axis. An even number of rows puts it between two cells.
  const axis = (painted.r0 + painted.r1) / 2;
  let mass = 0;
  for (let i = 0; i < data.length; i++) {
    // Zero is an empty cell; other values are one above the material's index, hence the
    // subtraction below.
    if (data[i] === 0) continue;
    // Two opposite cells share a ring; one on the axis is a disc.
    const radius = Math.max(0.25, Math.abs(Math.floor(i / w) - axis));
    mass += (MATERIALS[data[i] - 1]?.density ?? 0) * Math.PI * radius;
  }
  // Radii were counted in cells, so the cube of the cell size turns the sum into kilograms.
  return mass * cell ** 3;
}

function sphereMass({ params: { caliber, core, jacket } }: ProjectileDef): number {
  const radius = caliber / 2;
  const density = materialById(core).density;
  const volume = (4 / 3) * Math.PI * radius ** 3;
  // A jacket as thick as the radius or thicker leaves no core to subtract, so the ball then counts
  // as solid core.
  if (!jacket || jacket.thickness <= 0 || jacket.thickness >= radius) return volume * density;
  const inside = (4 / 3) * Math.PI * (radius - jacket.thickness) ** 3;
  return inside * density + (volume - inside) * materialById(jacket.material).density;
}

/** A solid of revolution of mixed density, with the ballistic cap as a cone. */
function roundMass({ family, params }: ProjectileDef): number {
  const { caliber, core, jacket, windshield, baseCavity, cavity = 0 } = params;
  const radius = caliber / 2;
  const cap = windshieldLength(params);
  let volume = bodyVolume(family, params);
  // Both shares stop at 0.9, so some body is left. A hollow of half the calibre and 0.4 of the
  // length removes 0.25 * 0.4, a tenth of the volume.
  if (baseCavity) volume *= 1 - Math.min(baseCavity.diameter, 0.9) ** 2 * Math.min(baseCavity.depth, 0.9);
  if (cavity > 0) volume *= 1 - 0.12 * Math.min(cavity, 1);

  let density = materialById(core).density;
  if (jacket && jacket.thickness > 0) {
    // The jacket counts by its share of the diameter: 1 mm on a 10 mm round gives 0.2, moving the
    // density a fifth of the way toward the jacket's.
    const share = Math.min(0.9, (2 * jacket.thickness) / caliber);
    density += (materialById(jacket.material).density - density) * share;
  }
  const cone = windshield ? (Math.PI * radius * radius * cap * materialById(windshield.material).density) / 3 : 0;
  return volume * density + cone;
}

/** m³ */
function bodyVolume(family: ProjectileDef["family"], params: ProjectileDef["params"]): number {
  const { caliber, windshield, fins, noseFraction, boatTail } = params;
  // The cap is left out here because its cone is added separately; counting it in the body too
  // would weigh it twice.
  const length = params.length - windshieldLength(params);
  const finned = family === "rod" && (fins !== undefined || windshield !== undefined);
  const pointiness = finned && windshield ? 0.4 : params.pointiness;
  let nose = finned ? noseLength(params, length) : noseFraction * length;
  if (family === "cylinder") nose = 0;

  let area = 0;
  for (let k = 0; k < SLICES; k++) {
    // Shares of the way through the nose and through the boat tail.
    const x = ((k + 0.5) * length) / SLICES;
    // Zero or less behind the nose, then rising toward 1 at the tip: with a 90 mm body and a 30 mm
    // nose, x = 75 mm gives 0.5.
    const inNose = nose > 0 ? (x - (length - nose)) / nose : 0;
    const inTail = boatTail > 0 ? x / (boatTail * length) : 1;
    let radius = caliber / 2;
    if (inNose > 0) radius *= noseRadius(inNose, pointiness);
    else if (inTail < 1) radius *= BOAT_TAIL_RADIUS + (1 - BOAT_TAIL_RADIUS) * inTail;
    area += Math.PI * radius * radius;
  }
  // The mean cross-section times the body length.
  return (area * length) / SLICES;
}
