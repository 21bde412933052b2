// The three missiles. Their circuits work: a red wire from the battery and a blue one to the detonator run side by side, and
// whatever switch closes between them fires the warhead. A receiver with its own source lets a radio signal do the same.

import { boxOutline, rectOutline, upperSide } from "../../src/content/projectiles/outlines";
import { ogiveProfile, profileOutline } from "../../src/content/projectiles/roundParts";
import type { Profile } from "../../src/content/sectionParts";
import { mm } from "../../src/scene/geometry";
import type { Shape } from "../../src/scene/sceneTypes";
import { box, type DrawnDesign, disc, hole, part, ring, twin } from "./designKit";

/** Width of every wire: the lattice must resolve it. */
const WIRE = 3;
/** Thickness of the hull. */
const SKIN = 2;

interface Body {
  readonly rear: number;
  readonly front: number;
  readonly radius: number;
  /** The shape of the nose. */
  readonly nose: Profile;
  /** Half the gap between the two wires, which is half the height of a switch. */
  readonly gap: number;
}

function bodyOf(rear: number, front: number, radius: number, nose: number, pointiness: number, gap: number): Body {
  return { rear, front, radius, nose: ogiveProfile(front - nose, nose, radius, pointiness), gap };
}

/** What lies `wall` under the surface, from x to the nose. */
function inner({ front, nose }: Body, x: number, wall: number): number[] {
  return profileOutline(nose, x, front - wall, wall, 1);
}

/** A switch between the two wires. */
function rung({ gap }: Body, x0: number, x1: number, material: string): Shape {
  return disc(x0, x1, gap, material);
}

/**
 * The last switch, flush with the hull, at which the red wire ends. The blue one passes under it, leaves the hull and runs
 * along the warhead, which lies between `rear` and `front`, to the detonator.
 */
function wiringBehind({ radius, gap }: Body, front: number, rear: number, sensor: string): Shape[] {
  const inside = radius - SKIN;
  const blue = -gap - WIRE;
  const outer = -radius - 1 - WIRE;
  const exit = front + 2;
  const entry = rear - 5;
  const riser = (x: number, top: number) => [
    box(x - 1, x + WIRE + 1, -radius, -inside, "pvc"),
    box(x, x + WIRE, outer, top, "wire_blue"),
  ];
  return [
    box(exit + 5, exit + 13, inside, radius, "pvc"),
    box(exit + 6, exit + 12, -gap, radius, sensor),
    box(exit, exit + 12, blue, -gap, "wire_blue"),
    box(entry - 1, exit + WIRE + 1, outer - 1, -radius, "pvc"),
    box(entry, exit + WIRE, outer, outer + WIRE, "wire_blue"),
    ...riser(exit, -gap),
    ...riser(entry, -gap - 2),
  ];
}

/** Behind the charge, which begins at x: the detonator, and the circuit that fires it by radio. */
function fuzing({ radius, gap }: Body, x: number, source: string): Shape[] {
  const inside = radius - SKIN;
  return [
    disc(x - 46, x, inside, "pvc"),
    disc(x - 6, x, gap + 2, "detonator"),
    disc(x - 20, x - 6, gap, "wire_red"),
    box(x - 17, x - 10, gap, gap + 5, "radio_tx"),
    disc(x - 26, x - 20, gap + 2, "radio_rx"),
    disc(x - 42, x - 26, inside - 4, source),
  ];
}

/** Propellant round a channel, from x back to the chamber, and the nozzle behind it. */
function motor({ rear, radius, gap }: Body, x: number, chamber: number, housing: string): Shape[] {
  const inside = radius - SKIN;
  const channel = gap + 2;
  const throat = chamber - 14;
  const nozzle = [chamber, 0.7 * inside, throat, gap + 1, throat - 4, gap + 1, rear, 0.7 * radius];
  return [
    disc(chamber, x, inside, "propellant"),
    hole(rectOutline(chamber, x - 16, channel)),
    disc(rear, chamber, inside, housing),
    disc(throat - 10, chamber, inside - 2, "sic"),
    hole([...nozzle, ...upperSide(nozzle)]),
  ];
}

/** A copper cone with its mouth at x, and free space in front of it. */
function liner(x: number, radius: number, depth: number, space: number): Shape[] {
  return [
    hole(rectOutline(x, x + space, radius)),
    part([x, radius, x, -radius, x - depth, 0], "copper"),
    hole([x, 0.55 * radius, x, -0.55 * radius, x - 0.55 * depth, 0]),
  ];
}

const SIDEWINDER = bodyOf(-350, 350, 14.5, 55, 0.42, 1.5);

function sidewinder(): DrawnDesign {
  const { rear, front, radius, gap } = SIDEWINDER;
  const red = gap + WIRE;
  const parts = [
    // Wings with the gyro wheels that keep the missile from rolling, and canards.
    ...twin([-214, 14, -252, 49.5, -332, 49.5, -341, 14], "al_7075"),
    ...twin(boxOutline(-332, -318, 39.5, 49.5), "steel_hha"),
    ...twin([254, 14, 238, 26, 212, 43, 204, 43, 204, 14], "al_7075"),

    part(inner(SIDEWINDER, rear, 0), "al_6061"),
    part(inner(SIDEWINDER, 320, 0), "sic"),
    part(inner(SIDEWINDER, 180, SKIN), "pvc"),
    disc(62, 180, radius, "steel_hha"),
    disc(rear, 76, radius, "steel_304"),

    // Seeker.
    box(194, 341, gap, red, "wire_red"),
    box(194, 341, -red, -gap, "wire_blue"),
    rung(SIDEWINDER, 338, front, "proximity_sensor"),
    rung(SIDEWINDER, 322, 330, "thermal_switch"),
    box(308, 316, red, red + 4, "lamp"),
    box(286, 302, red, red + 5, "electromagnet"),
    box(270, 278, gap, red, "fuse_link"),
    box(222, 256, red, red + 6, "battery"),
    rung(SIDEWINDER, 206, 216, "magnetic_sensor"),

    // Warhead.
    disc(76, 176, 11.5, "rdx"),
    disc(76, 90, 11.5, "c4"),
    ...liner(166, 11.5, 24, 10),
    ...fuzing(SIDEWINDER, 76, "battery"),
    ...wiringBehind(SIDEWINDER, 180, 76, "contact_switch"),
    ...motor(SIDEWINDER, 24, -306, "steel_304"),
  ];
  return { name: "AIM-9 Sidewinder", w: 758, h: 99, cell: mm(3020 / 700), speed: 850, height: 99, length: 700, parts };
}

const AMRAAM = bodyOf(-349, 349, 17, 110, 0.55, 2);

function amraam(): DrawnDesign {
  const { rear, front, radius, gap } = AMRAAM;
  const red = gap + WIRE;
  const parts = [
    // Wings half way, steering fins at the tail.
    ...twin([66, 16, 8, 38, -6, 38, -6, 16], "al_7075"),
    ...twin([-262, 16, -300, 46, -334, 46, -340, 30, -340, 16], "al_7075"),

    part(inner(AMRAAM, rear, 0), "al_6061"),
    disc(116, 250, 15, "pvc"),
    disc(-20, 116, radius, "steel_rha"),
    disc(rear, 0, radius, "steel_304"),

    // The antenna behind its radome, and the tube that carries the wires to the tip.
    part(inner(AMRAAM, 250, 0), "polycarbonate"),
    hole(inner(AMRAAM, 250, 3)),
    ...ring(250, 254, 6, 14, "al_6061"),
    disc(250, 338, 6, "pvc"),
    box(130, 340, gap, red, "wire_red"),
    box(130, 340, -red, -gap, "wire_blue"),
    rung(AMRAAM, 336, front, "proximity_sensor"),
    box(226, 234, gap, red, "fuse_link"),
    box(170, 216, red, red + 8, "battery"),

    // Warhead with a layer of fragments.
    disc(0, 114, 15, "tungsten"),
    disc(0, 114, 13, "rdx"),
    ...liner(102, 13, 27, 12),
    ...fuzing(AMRAAM, 0, "battery"),
    ...wiringBehind(AMRAAM, 116, 0, "proximity_sensor"),
    ...motor(AMRAAM, -54, -290, "al_6061"),
  ];
  return { name: "AIM-120 AMRAAM", w: 756, h: 96, cell: mm(3650 / 700), speed: 1360, height: 92, length: 698, parts };
}

const INTERCEPTOR = bodyOf(-349, 349, 24, 130, 0.6, 2);

function interceptor(): DrawnDesign {
  const { rear, front, radius, gap } = INTERCEPTOR;
  const red = gap + WIRE;
  const parts = [
    ...twin([-266, 23, -310, 55, -338, 55, -338, 23], "al_7075"),

    part(inner(INTERCEPTOR, rear, 0), "al_6061"),
    disc(116, 240, 22, "pvc"),
    disc(10, 116, radius, "steel_304"),
    disc(rear, 28, radius, "steel_304"),

    part(inner(INTERCEPTOR, 240, 0), "polycarbonate"),
    hole(inner(INTERCEPTOR, 240, 3)),
    ...ring(240, 244, 6, 21, "al_6061"),
    disc(240, 338, 6, "pvc"),
    box(130, 340, gap, red, "wire_red"),
    box(130, 340, -red, -gap, "wire_blue"),
    rung(INTERCEPTOR, 336, front, "proximity_sensor"),
    rung(INTERCEPTOR, 222, 230, "thermal_switch"),
    box(204, 212, gap, red, "fuse_link"),
    box(160, 198, red, red + 12, "battery"),
    rung(INTERCEPTOR, 178, 188, "inertia_switch"),
    rung(INTERCEPTOR, 152, 162, "magnetic_sensor"),

    // Warhead with a thick layer of fragments.
    disc(28, 112, 22, "tungsten"),
    disc(28, 112, 18, "rdx"),
    ...fuzing(INTERCEPTOR, 28, "capacitor"),
    ...wiringBehind(INTERCEPTOR, 116, 28, "contact_switch"),
    ...motor(INTERCEPTOR, -26, -296, "steel_hha"),
  ];
  return {
    name: "S-400 48N6 missile",
    w: 754,
    h: 110,
    cell: mm(7500 / 700),
    speed: 2000,
    height: 110,
    length: 698,
    parts,
  };
}

export const MISSILE_DESIGNS = { aim9: sidewinder, aim120: amraam, "48n6": interceptor };
