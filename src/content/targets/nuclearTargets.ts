// Cores that can go critical, from a bare block to whole devices. Each waits for a blow from the left.
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { circlePart } from "../sectionParts";
import { customTarget, nuclearTarget, rectMm, rectShape } from "./makers";
import type { TargetDef } from "./model";

/** Plutonium in its reflector. */
function reflectedBlock(x: number): Shape[] {
  // The order counts: nuclearTarget numbers z by the place in the list, so the plutonium lies over
  // the beryllium and leaves a ring 5 mm wide. Swapped, the beryllium would cover it whole. Here x
  // is in metres, so callers wrap it in mm(), while rectMm takes plain millimetres. The outer
  // radius also fixes where an initiator must stand to touch: round a centre at -75 the left edge
  // is at -105, just where the 8 mm wide one centred on -109 ends.
  return [circlePart(x, 0, mm(30), "beryllium", "refletor"), circlePart(x, 0, mm(25), "pu239", "bloco")];
}

/**
 * An "empty" rectangle cuts into what is listed before it, so its place in the list matters. In
 * crit_rod the channel comes after the core and before the rod: 23.5 mm against 20 mm leaves 1.75
 * mm free above and below the rod, which is not welded. Listed last, the channel would cut through
 * the rod too. The gun_device entry goes through customTarget, which turns plain rectangles into
 * shapes itself and anchors by "edges" unless told otherwise, hence the "base" in its extra;
 * nuclearTarget sets that on its own.
 */
export const NUCLEAR_TARGETS: readonly TargetDef[] = [
  nuclearTarget(
    "crit_bare",
    "Stable plutonium block",
    [circlePart(0, 0, mm(40), "pu239", "bloco")],
    "A bare block of plutonium. It only crackles until it is squeezed or fed hot neutrons.",
  ),
  nuclearTarget(
    "crit_reflected",
    "Plutonium block with an initiator",
    [
      circlePart(0, 0, mm(43), "beryllium", "refletor"),
      circlePart(0, 0, mm(35), "pu239", "bloco"),
      rectShape(rectMm(-47, 0, 8, 16, "impact_initiator", "iniciador")),
    ],
    "A plutonium block in a shell of beryllium, which throws its neutrons back. Hit the initiator on the left: once crushed, it gives off the hot neutrons that start the chain.",
  ),
  nuclearTarget(
    "chain_pair",
    "Two plutonium blocks",
    [
      ...reflectedBlock(mm(-75)),
      rectShape(rectMm(-109, 0, 8, 16, "impact_initiator", "iniciador")),
      ...reflectedBlock(mm(75)),
    ],
    "Two blocks in reflectors, of which only the left one has an initiator. Crush it and the first block goes off; its neutrons cross the gap and light the second.",
  ),
  nuclearTarget(
    "crit_rod",
    "Critical core with a control rod",
    [
      circlePart(0, 0, mm(50), "beryllium", "refletor"),
      circlePart(0, 0, mm(40), "u235", "núcleo"),
      rectShape(rectMm(0, 0, 104, 23.5, "empty", "canal da barra")),
      rectShape(rectMm(6, 0, 112, 20, "b4c", "barra de controle", false)),
      rectShape(rectMm(-54, 0, 6, 16, "impact_initiator", "iniciador")),
    ],
    "A uranium core that a rod of boron carbide keeps quiet. A hit on the tip of the rod crushes the initiator, and the chain runs before the rod has left the core.",
  ),
  customTarget(
    "gun_device",
    "Gun-type device",
    [
      rectMm(85, 0, 80, 128, "du", "tampão"),
      rectMm(70, 0, 50, 68, "beryllium", "refletor"),
      rectMm(65, 0, 40, 48, "empty", "cavidade"),
      rectMm(78, 0, 14, 48, "u235", "alvo"),
      rectMm(72, 0, 6, 16, "impact_initiator", "iniciador"),
      rectMm(-40, 0, 170, 128, "steel_rha", "corpo do canhão"),
      rectMm(-10, 0, 110, 48, "empty", "cano"),
      rectMm(-82.5, 0, 35, 48, "propellant", "propelente"),
      rectMm(-112.5, 0, 25, 12, "propellant", "ouvido"),
      rectMm(-51.5, 0, 25, 47, "du", "tampão do projétil", false),
      rectMm(-26, 0, 26, 47, "u235", "projétil", false),
    ],
    {
      anchoring: "base",
      tags: ["nuclear", "device"],
      description:
        "A short gun with a slug of uranium in its barrel and a cup of uranium in front of the muzzle. Fire a round into the open tail: it lights the charge, which drives the slug into the cup.",
    },
  ),
  nuclearTarget(
    "implosion_device",
    "Implosion device",
    [
      circlePart(0, 0, mm(66), "c4", "explosivo"),
      rectShape(rectMm(-62, 0, 16, 46, "primer_poly", "iniciador de contato")),
      circlePart(0, 0, mm(30), "beryllium", "refletor"),
      circlePart(0, 0, mm(22), "pu239", "núcleo"),
    ],
    "A thick shell of C-4 round a small plutonium core. Hit the strip on its front: the shell detonates and squeezes the core until the chain runs.",
    ["nuclear", "device"],
  ),
];
