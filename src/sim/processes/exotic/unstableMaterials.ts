// How unstable matter sees every other material, by material index.
import type { MaterialCategory } from "../../state/materials/material";
import { MATERIALS, materialIndex } from "../../state/materials/materials";

export const MATTER_KIND = {
  ORDINARY: 0,
  ANTI: 1,
  STRANGE: 2,
  /** Unstable matter leaves it alone. */
  STABLE: 3,
  /** Other invented matter: only antimatter and bursts touch it. */
  INVENTED: 4,
  ACID: 5,
} as const;

export const KIND_OF = Uint8Array.from(MATERIALS, ({ exotic, indestructible, category }) => {
  if (exotic?.kind === "anti") return MATTER_KIND.ANTI;
  if (exotic?.kind === "strange") return MATTER_KIND.STRANGE;
  if (exotic?.kind === "stabilizer" || indestructible) return MATTER_KIND.STABLE;
  if (exotic?.kind === "acid") return MATTER_KIND.ACID;
  return exotic || category === "scifi" ? MATTER_KIND.INVENTED : MATTER_KIND.ORDINARY;
});

const ACID_RESIST: Partial<Record<MaterialCategory, number>> = {
  organic: 1,
  polymer: 0.8,
  energetic: 0.7,
  electrical: 0.5,
  mineral: 0.45,
  metal: 0.45,
  nuclear: 0.3,
  ceramic: 0.25,
};

/** How fast acid eats it, 0 to 1; 0 for liquids. */
export const RESIST = Float64Array.from(MATERIALS, ({ phase, category }) =>
  phase === "liquid" ? 0 : (ACID_RESIST[category] ?? 0.4),
);
export const IS_ORGANIC = Uint8Array.from(MATERIALS, ({ category }) => (category === "organic" ? 1 : 0));
export const IS_METAL = Uint8Array.from(MATERIALS, ({ category }) => (category === "metal" ? 1 : 0));

/** What acid makes of tissue and of metal. */
export const NECROTIC = materialIndex("necrotic_tissue");
export const CORRODED = materialIndex("corroded_metal");

/** 1 for the solids that acid can eat. */
export const IS_EDIBLE = KIND_OF.map((kind, index) => (kind === MATTER_KIND.ORDINARY && RESIST[index] > 0 ? 1 : 0));
