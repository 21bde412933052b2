// The people of the catalogue: anatomical sections in three postures, one in body armour, a torso and a head.
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { profileAt, rectPart } from "../sectionParts";
import type { TargetDef } from "../targets/model";
import { bodyTarget } from "./fittingFigures";
import { airwayPoint, headAirway, headShapes, NECK_X, neckShapes } from "./head";
import { hipJointShapes } from "./limbs";
import { type Posture, posedDummy } from "./postures";
import { TRUNK_BACK_PROFILE, TRUNK_FRONT_PROFILE, torsoShapes } from "./trunk";

function dummyTarget(
  id: string,
  name: string,
  posture: Posture,
  description: string,
  extraShapes: readonly Shape[] = [],
): TargetDef {
  const { shapes, seat } = posedDummy(posture);
  // The extra shapes must be in the coordinates of the posed figure, because centring happens
  // after they are joined to it. They count towards the bounds, and the seat is shifted by the
  // same amount.
  return bodyTarget(id, name, [...shapes, ...extraShapes], description, seat);
}

/** A loose part of a body takes no seat. */
function bodyPartTarget(id: string, name: string, shapes: readonly Shape[], description: string): TargetDef {
  // With the seat left out, bodyTarget adds no seat key at all.
  return bodyTarget(id, name, shapes, description);
}

/** From the outside in; `away` is the distance of a plate's middle from the trunk. */
const VEST_LAYERS = [
  { label: "capa", material: "aramid", thickness: mm(4), away: mm(17) },
  { label: "cerâmica", material: "alumina", thickness: mm(9), away: mm(10.5) },
  { label: "respaldo", material: "uhmwpe", thickness: mm(6), away: mm(3) },
];

/** The two plate stacks of a carrier that covers a standing trunk from y0 to y1. */
function vestPlates(hipY: number, trunkLength: number, y0: number, y1: number): Shape[] {
  // The figure faces −x, so the front is the smallest x found and the back the largest. Starting
  // both at 0 keeps the front plate from passing behind x = 0 and the back plate from passing
  // ahead of it.
  let front = 0;
  let back = 0;
  for (let y = y0; y <= y1; y += 0.01) {
    // The profiles are read by a fraction that is 0 at 7 cm below the hip and 1 at the top of the
    // trunk. With hip 0.92 and length 0.545, y = 1.0 gives 0.15 / 0.615 ≈ 0.24 and y = 1.42 gives
    // about 0.93.
    const f = (y - (hipY - 0.07)) / (trunkLength + 0.07);
    front = Math.min(front, profileAt(TRUNK_FRONT_PROFILE, f));
    back = Math.max(back, profileAt(TRUNK_BACK_PROFILE, f));
  }
  // The plates are flat and stand at the trunk's farthest point in their height range. The layers
  // touch without overlapping: backing from 0 to 6 mm off the trunk, ceramic from 6 to 15, cover
  // from 15 to 19. A new thickness therefore needs new `away` values.
  const stack = (name: string, trunkX: number, side: number) =>
    VEST_LAYERS.map(({ label, material, thickness, away }) =>
      rectPart(trunkX + side * away, (y0 + y1) / 2, thickness, y1 - y0, material, `${name}: ${label}`, false),
    );
  return [...stack("placa frontal", front, -1), ...stack("placa traseira", back, 1)];
}

function isolatedTorso(): Shape[] {
  // The parts are picked by label, so renaming this label in the hip joint would drop them here
  // without an error.
  const thighHead = hipJointShapes([0, 0.07], [0, -0.3]).filter(({ label }) => label === "cabeça do fêmur");
  return [...torsoShapes(0, 0.62), ...thighHead];
}

function isolatedHead(): Shape[] {
  const neck = [NECK_X, -0.18, -0.055] as const;
  const head = [0.006, 0.03] as const;
  // The same neck numbers go to neckShapes and airwayPoint, so the two airways meet. The neck's
  // ends at x = 0.012 − 0.028 = −0.016 and y = −0.18 + 0.8 × 0.125 = −0.08, and the head's last
  // stretch runs there from (−0.008, −0.045).
  return [...neckShapes(...neck), ...headShapes(...head, 0.115), ...headAirway(...head, airwayPoint(...neck))];
}

export const BODY_TARGETS: readonly TargetDef[] = [
  dummyTarget(
    "dummy_standing",
    "Standing dummy",
    "standing",
    "A 1.75 m person in sagittal section. Every tissue, from the skin to the marrow, has its own properties.",
  ),
  dummyTarget(
    "dummy_sitting",
    "Seated dummy",
    "sitting",
    "The posture of a turret crewman, 1.30 m from floor to crown. The gunner's station in every tank is built round this figure.",
  ),
  dummyTarget(
    "dummy_reclined",
    "Reclined dummy (driver)",
    "reclined",
    "The driver, laid back as in a low armoured vehicle. At 0.82 m tall, this is what fits under a hull roof.",
  ),
  dummyTarget(
    "dummy_vest",
    "Dummy in body armour",
    "standing",
    "A person in a plate carrier, with ceramic and its backing over the chest. Fire the same round at the standing dummy to see what the plates are worth.",
    vestPlates(0.92, 0.545, 1.0, 1.42),
  ),
  bodyPartTarget(
    "dummy_torso",
    "Isolated torso",
    isolatedTorso(),
    "The trunk alone: ribs, sternum, segmented spine, lung, heart, liver, spleen, kidney and the loops of intestine.",
  ),
  bodyPartTarget(
    "dummy_head",
    "Isolated head",
    isolatedHead(),
    "A skull of cortical bone with brain, cerebellum and brainstem. Bone is the one part of the body that behaves like an engineering material.",
  ),
];
