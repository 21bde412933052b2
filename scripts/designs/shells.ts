// The three shells of the 800 mm railway gun. Their copper bands stay off the axis: copper in front of explosive is a liner.
import { ogiveOutline, shiftOutline } from "../../src/content/projectiles/outlines";
import { type DrawnDesign, disc, hole, part, ring } from "./designKit";

/** A pointed body from x0 to x1. */
function ogive(x0: number, x1: number, radius: number, noseLength: number, pointiness: number): number[] {
  return shiftOutline(ogiveOutline(2 * radius, x1 - x0, noseLength, pointiness, 0), (x0 + x1) / 2);
}

function concretePiercing(): DrawnDesign {
  const parts = [
    // A hollow ballistic cap over a hard, blunt one.
    part(ogive(-299, 300, 67, 240, 0.75), "al_6061"),
    hole(ogive(100, 290, 58, 230, 0.75)),
    part(ogive(-299, 150, 67, 130, 0.5), "steel_hha"),
    part(ogive(-299, 104, 67, 60, 0.4), "steel_rha"),
    part(ogive(20, 130, 14, 24, 0.6), "wc"),
    disc(20, 40, 22, "tungsten"),
    disc(-240, 0, 30, "explosive_d"),
    disc(-299, -240, 50, "steel_cast"),
    // The fuze touches the delay pellet alone; the pellet ends in the booster.
    disc(-288, -240, 16, "brass"),
    disc(-276, -262, 8, "fuze_heavy"),
    disc(-262, -222, 5, "delay_pellet"),
    disc(-224, -200, 14, "comp_b"),
    disc(-299, -292, 20, "al_5083"),
    ...ring(-262, -246, 60, 70, "copper"),
    ...ring(-226, -210, 60, 70, "copper"),
  ];
  return {
    name: "800 mm concrete-piercing shell",
    w: 656,
    h: 192,
    cell: 0.006,
    speed: 720,
    height: 140,
    length: 599,
    parts,
  };
}

function highExplosive(): DrawnDesign {
  const rods = Array.from({ length: 20 }, (_, k) =>
    ring(-210 + 14 * k, -196 + 14 * k, 44.5, 48.5, k % 2 === 0 ? "tungsten" : "wc"),
  );
  const parts = [
    part(ogive(-274, 275, 57.5, 250, 0.6), "steel_mild"),
    part(ogive(60, 275, 57.5, 250, 0.6), "al_5083"),
    // A layer of fragments, and the charge behind a plastic liner.
    ...rods.flat(),
    part(ogive(-224, 206, 44.5, 180, 0.6), "polycarbonate"),
    part(ogive(-222, 204, 42.5, 178, 0.6), "tnt"),
    ...ring(-222, -190, 14.5, 42.5, "thermite"),
    // The nose fuze fires the charge on touch; the heavy one at the base is there in case the nose breaks off.
    part(ogive(196, 275, 20.5, 60, 0.5), "brass"),
    disc(150, 206, 12.5, "c4"),
    disc(190, 275, 3.5, "primer_poly"),
    disc(-274, -222, 40.5, "steel_hha"),
    disc(-250, -222, 10.5, "fuze_heavy"),
    disc(-222, -196, 14.5, "c4"),
    ...ring(-236, -222, 50.5, 60.5, "copper"),
    ...ring(-206, -192, 50.5, 60.5, "copper"),
  ];
  return {
    name: "800 mm high-explosive shell",
    w: 646,
    h: 173,
    cell: 0.007,
    speed: 820,
    height: 121,
    length: 549,
    parts,
  };
}

function carbidePenetrator(): DrawnDesign {
  const parts = [
    part(ogive(-299, 300, 67, 260, 0.7), "al_6061"),
    hole(ogive(150, 288, 56, 240, 0.7)),
    part(ogive(-250, 220, 40, 150, 0.6), "wc"),
    part(ogive(110, 236, 40, 120, 0.6), "steel_hha"),
    part(ogive(-250, 220, 40, 150, 0.62), "wc"),
    disc(-270, -250, 40, "rubber"),
    disc(-299, -270, 67, "steel_hha"),
    disc(-290, -270, 30, "tungsten"),
    ...ring(-299, -286, 58, 67, "brass"),
    ...ring(-262, -246, 60, 70, "copper"),
    ...ring(-226, -210, 60, 70, "copper"),
  ];
  return {
    name: "800 mm carbide penetrator",
    w: 646,
    h: 192,
    cell: 0.006,
    speed: 600,
    height: 140,
    length: 599,
    parts,
  };
}

export const SHELL_DESIGNS = {
  gustavConcrete: concretePiercing,
  gustavExplosive: highExplosive,
  gustavCarbide: carbidePenetrator,
};
