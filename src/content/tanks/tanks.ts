// The tanks of the catalogue, in its order, and the copies of one of them with a glacis that no factory could cast.
import type { TankSpec } from "./model";

/** Each is a measured drawing: it joins the list with its file. */
export const TANKS: readonly TankSpec[] = [];

/** The layers of a layered hull plate keep their materials, and the facts stay as they are. */
export function withGlacisMaterial(tank: TankSpec, material: string, id: string, name: string): TankSpec {
  const { glacis, measured } = tank;
  const runs = measured?.hull.runs.map((run) => (run.label === "glacis" ? { ...run, material } : run));
  return {
    ...tank,
    id,
    name,
    unlisted: true,
    glacis: { ...glacis, layers: glacis.layers.map((layer) => ({ ...layer, material })) },
    ...(measured && runs && { measured: { ...measured, hull: { ...measured.hull, runs } } }),
  };
}

export const SPECIAL_GLACIS_TANKS: readonly TankSpec[] = TANKS.filter(({ id }) => id === "t34_85").flatMap((tank) => [
  withGlacisMaterial(tank, "varnium", "t34_85_varnium", "T-34-85 (varnium glacis)"),
  withGlacisMaterial(tank, "kinetium", "t34_85_kinetium", "T-34-85 (Kinetium glacis)"),
]);
