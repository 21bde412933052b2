// What a shock wave does to each material: how much of it gets in, and how hot it leaves the material behind.
import { MATERIALS } from "../../state/materials/materials";

/** Weaker shocks than this leave no heat, Pa. */
const LEAST_PRESSURE = 1e9;
const STEPS_PER_DECADE = 16;
const STEPS = 5 * STEPS_PER_DECADE;
/** Growth of the shock speed with the speed that it gives the matter. */
const HUGONIOT_SLOPE = 1.5;
/** Impedance of detonation products, kg/(m²·s). */
const REFERENCE_IMPEDANCE = 13e6;

/** Speed of sound under pressure from all sides, m/s: for a Poisson's ratio of 0.3. */
export function bulkSoundSpeed(youngModulus: number, density: number): number {
  return Math.sqrt(youngModulus / (1.2 * density));
}

/** Heat that a shock of a pressure in Pa leaves behind: what it puts in, less what comes back as it fades, J/kg. */
export function shockWasteHeat(pressure: number, density: number, soundSpeed: number, slope: number): number {
  if (!(pressure > 0)) return 0;
  const ratio = pressure / (density * soundSpeed * soundSpeed);
  const compression = (2 * ratio * slope + 1 - Math.sqrt(4 * ratio * slope + 1)) / (2 * ratio * slope * slope);
  const o = slope * compression;
  const put = (pressure * compression) / (2 * density);
  const back = ((soundSpeed * soundSpeed) / (slope * slope)) * (1 / (1 - o) - 1 + Math.log(1 - o));
  return Math.max(put - back, 0);
}

/** The tables of all materials, each made when it is first asked for. */
export class ShockTables {
  private readonly heating = new Map<number, Float32Array>();
  private readonly transmissions = new Map<number, number>();

  /** Forgets the tables: the materials may have been retuned. */
  reset(): void {
    this.heating.clear();
    this.transmissions.clear();
  }

  /** By how much a shock heats a material, K. */
  rise(material: number, pressure: number): number {
    if (!(pressure > LEAST_PRESSURE)) return 0;
    const table = this.heating.get(material) ?? this.heatTable(material);
    const at = STEPS_PER_DECADE * Math.log10(pressure / LEAST_PRESSURE);
    if (at >= STEPS) return table[STEPS];
    const step = Math.floor(at);
    return table[step] + (at - step) * (table[step + 1] - table[step]);
  }

  /** Share of its pressure that a shock from detonation products keeps in a material. */
  transmission(material: number): number {
    const known = this.transmissions.get(material);
    if (known !== undefined) return known;
    const { density, youngModulus } = MATERIALS[material];
    const solid = density > 0 && youngModulus > 0;
    const impedance = solid ? density * bulkSoundSpeed(youngModulus, density) : REFERENCE_IMPEDANCE;
    const share = (2 * impedance) / (impedance + REFERENCE_IMPEDANCE);
    this.transmissions.set(material, share);
    return share;
  }

  private heatTable(material: number): Float32Array {
    const { density, youngModulus, specificHeat } = MATERIALS[material];
    const table = new Float32Array(STEPS + 1);
    if (density > 0 && youngModulus > 0 && specificHeat > 0) {
      const soundSpeed = bulkSoundSpeed(youngModulus, density);
      for (let k = 0; k <= STEPS; k++) {
        const pressure = LEAST_PRESSURE * 10 ** (k / STEPS_PER_DECADE);
        table[k] = shockWasteHeat(pressure, density, soundSpeed, HUGONIOT_SLOPE) / specificHeat;
      }
    }
    this.heating.set(material, table);
    return table;
  }
}
