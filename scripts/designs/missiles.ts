// The three missiles. Their circuits are real: a red wire from the battery and a blue one to the detonator run side by side,
// and whatever switch closes between them fires the warhead. A receiver of its own lets a signal do the same.
import { noseOutline, ogiveOutline, shiftOutline } from "../../src/content/projectiles/outlines";
import type { Shape } from "../../src/content/sceneTypes";
import { box, type DrawnDesign, disc, hole, part, ring, twin } from "./designKit";

/** Width of every wire: the lattice must resolve it. */
const WIRE = 3;

/** The body of a missile: a tube with a nose. */
interface Body {
  readonly front: number;
  readonly radius: number;
  readonly noseLength: number;
  readonly pointiness: number;
  /** Half the gap between the two wires, which is also half the height of a switch. */
  readonly gap: number;
}

/** The whole body, or what lies `wall` under its skin, from `rear` to the nose. */
function hull({ front, radius, noseLength, pointiness }: Body, rear: number, wall: number): number[] {
  const length = front - rear - wall;
  const outline = ogiveOutline(2 * (radius - wall), length, noseLength - wall, pointiness, 0);
  return shiftOutline(outline, rear + length / 2);
}

/** A switch between the two wires. */
function rung({ gap }: Body, x0: number, x1: number, material: string): Shape {
  return disc(x0, x1, gap, material);
}

/** The blue wire leaves the hull at `from` and enters it again at `to`, behind the warhead. */
function harness({ radius, gap }: Body, from: number, to: number, skin: number, detonatorRadius: number): Shape[] {
  const outer = -radius - 1 - WIRE;
  return [
    box(to - 1, from + 1, outer - 1, -radius, "pvc"),
    box(from - WIRE - 1, from + 1, -radius, -radius + skin, "pvc"),
    box(to - 1, to + WIRE + 1, -radius, -radius + skin, "pvc"),
    box(to, from, outer, outer + WIRE, "wire_blue"),
    box(from - WIRE, from, outer, -gap, "wire_blue"),
    box(to, to + WIRE, outer, -detonatorRadius, "wire_blue"),
  ];
}

/** Behind the charge, which ends at `front`: the detonator, and a circuit of its own that fires it by radio. */
function fuzing({ radius, gap }: Body, front: number, skin: number, source: string): Shape[] {
  const inside = radius - skin;
  return [
    disc(front - 46, front, inside, "pvc"),
    disc(front - 6, front, gap + 2, "detonator"),
    disc(front - 20, front - 6, gap, "wire_red"),
    box(front - 17, front - 10, gap, gap + 5, "radio_tx"),
    disc(front - 26, front - 20, gap + 2, "radio_rx"),
    disc(front - 42, front - 26, inside - 4, source),
  ];
}

const SIDEWINDER: Body = { front: 350, radius: 14.5, noseLength: 55, pointiness: 0.42, gap: 1.5 };

function sidewinder(): DrawnDesign {
  const { radius, noseLength, pointiness, front, gap } = SIDEWINDER;
  const red = gap + WIRE;
  const parts = [
    // Wings with their gyro wheels, and canards.
    ...twin([-214, 14, -252, 49.5, -332, 49.5, -341, 14], "al_7075"),
    ...twin([-318, 39.5, -318, 49.5, -332, 49.5, -332, 39.5], "steel_hha"),
    ...twin([252, 14, 236, 26, 211, 43, 203, 43, 204, 14], "al_7075"),

    part(hull(SIDEWINDER, -350, 0), "al_6061"),
    part(noseOutline(radius, noseLength, pointiness, 24, front), "sic"),

    // Guidance and target detector.
    part(hull(SIDEWINDER, 186, 2), "pvc"),
    box(190, 341, gap, red, "wire_red"),
    box(180, 341, -red, -gap, "wire_blue"),
    rung(SIDEWINDER, 338, 350, "proximity_sensor"),
    rung(SIDEWINDER, 322, 330, "thermal_switch"),
    box(308, 316, red, red + 4, "lamp"),
    box(286, 302, red, red + 5, "electromagnet"),
    box(270, 278, gap, red, "fuse_link"),
    box(222, 256, red, red + 6, "battery"),
    rung(SIDEWINDER, 206, 216, "magnetic_sensor"),
    box(189, 196, 12, radius, "pvc"),
    box(190, 195, -gap, radius, "contact_switch"),

    // Warhead: the explosive drives the copper cone forward.
    disc(64, 184, radius, "steel_hha"),
    disc(76, 172, 11.5, "rdx"),
    disc(76, 88, 11.5, "c4"),
    part([172, 11.5, 172, -11.5, 148, 0], "copper"),
    hole([181, 11.5, 172, 11.5, 172, 6.5, 160, 0, 172, -6.5, 172, -11.5, 181, -11.5]),

    // Rocket motor.
    disc(-350, 76, radius, "steel_304"),
    ...fuzing(SIDEWINDER, 76, 2, "battery"),
    disc(-306, 24, 12.5, "propellant"),
    hole([-306, 3.5, 10, 3.5, 10, -3.5, -306, -3.5]),
    ...twin([-306, 12.5, -322, 12.5, -322, 3.5, -306, 6.5], "sic"),
    hole([-306, 6.5, -320, 3.5, -324, 3.5, -350, 10.5, -350, -10.5, -324, -3.5, -320, -3.5, -306, -6.5]),
    ...harness(SIDEWINDER, 187, 71, 2, gap + 2),
  ];
  return { name: "AIM-9 Sidewinder", w: 758, h: 99, cell: 3.02 / 700, speed: 850, height: 99, length: 700, parts };
}

const AMRAAM: Body = { front: 349, radius: 17, noseLength: 110, pointiness: 0.55, gap: 2 };

function amraam(): DrawnDesign {
  const { radius, gap } = AMRAAM;
  const red = gap + WIRE;
  const parts = [
    // Wings half way, steering fins at the tail.
    ...twin([66, 16, 8, 38, -6, 38, -6, 16], "al_7075"),
    ...twin([-262, 16, -300, 46, -334, 46, -340, 30, -340, 16], "al_7075"),

    part(hull(AMRAAM, -349, 0), "al_6061"),
    disc(239, 250, radius, "steel_rha"),
    // Seeker: an antenna behind the radome, and the tube that carries the wires to the tip.
    part(hull(AMRAAM, 250, 0), "polycarbonate"),
    hole(hull(AMRAAM, 250, 3)),
    ...ring(256, 260, 7, 13, "al_6061"),
    disc(250, 336, 6, "pvc"),
    disc(130, 250, 15, "pvc"),
    box(124, 340, gap, red, "wire_red"),
    box(118, 340, -red, -gap, "wire_blue"),
    rung(AMRAAM, 336, 349, "proximity_sensor"),
    box(226, 234, gap, red, "fuse_link"),
    box(170, 216, red, red + 8, "battery"),
    box(123, 131, 14, radius, "pvc"),
    box(124, 130, -gap, radius, "proximity_sensor"),

    // Warhead: fragments round the explosive, a copper cone in front of it.
    disc(-14, 122, radius, "steel_304"),
    disc(0, 108, 15, "tungsten"),
    disc(0, 108, 13, "rdx"),
    part([108, 13, 108, -13, 80, 0], "copper"),
    hole([118, 14, 108, 14, 108, 8, 93, 0, 108, -8, 108, -14, 118, -14]),

    disc(-349, 0, radius, "steel_304"),
    ...fuzing(AMRAAM, 0, 2, "battery"),
    disc(-286, -54, 15, "propellant"),
    hole([-286, 4, -70, 4, -70, -4, -286, -4]),
    disc(-349, -286, 15, "al_6061"),
    disc(-306, -286, 12, "sic"),
    hole([-286, 8, -300, 3, -306, 3, -349, 11, -349, -11, -306, -3, -300, -3, -286, -8]),
    ...harness(AMRAAM, 121, -5, 2, gap + 2),
  ];
  return { name: "AIM-120 AMRAAM", w: 756, h: 96, cell: 3.65 / 700, speed: 1360, height: 92, length: 698, parts };
}

const GROWLER: Body = { front: 349, radius: 24, noseLength: 130, pointiness: 0.6, gap: 2 };

function growler(): DrawnDesign {
  const { radius, gap } = GROWLER;
  const red = gap + WIRE;
  const parts = [
    ...twin([-266, 23, -310, 55, -338, 55, -338, 23], "al_7075"),
    part(hull(GROWLER, -349, 0), "al_6061"),
    part(hull(GROWLER, 240, 0), "polycarbonate"),
    hole(hull(GROWLER, 240, 3)),
    ...ring(246, 250, 7, 18, "al_6061"),
    disc(236, 336, 6, "pvc"),
    disc(130, 240, 22, "pvc"),
    box(124, 340, gap, red, "wire_red"),
    box(118, 340, -red, -gap, "wire_blue"),
    rung(GROWLER, 336, 349, "proximity_sensor"),
    rung(GROWLER, 222, 230, "thermal_switch"),
    box(204, 212, gap, red, "fuse_link"),
    box(160, 200, red, red + 12, "battery"),
    rung(GROWLER, 178, 188, "inertia_switch"),
    rung(GROWLER, 150, 160, "magnetic_sensor"),
    box(123, 131, 21, radius, "pvc"),
    box(124, 130, -gap, radius, "contact_switch"),

    disc(20, 116, radius, "steel_304"),
    disc(28, 108, 22, "tungsten"),
    disc(28, 108, 18, "rdx"),

    disc(-349, 28, radius, "steel_304"),
    ...fuzing(GROWLER, 28, 2, "capacitor"),
    disc(-296, -24, 22, "propellant"),
    hole([-296, 5, -44, 5, -44, -5, -296, -5]),
    disc(-349, -296, 22, "steel_hha"),
    disc(-316, -296, 18, "sic"),
    hole([-296, 12, -310, 5, -316, 5, -349, 17, -349, -17, -316, -5, -310, -5, -296, -12]),
    ...harness(GROWLER, 121, 23, 2, gap + 2),
  ];
  return { name: "S-400 48N6 missile", w: 754, h: 110, cell: 7.5 / 700, speed: 2000, height: 110, length: 698, parts };
}

export const MISSILE_DESIGNS = { aim9: sidewinder, aim120: amraam, "48n6": growler };
