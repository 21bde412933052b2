// The three shells of the 800 mm railway gun. Their copper bands stay off the axis: copper in front of explosive is a liner.
import { ogiveProfile, profileOutline } from "../../src/content/projectiles/roundParts";
import { type DrawnDesign, disc, hole, part, ring } from "./designKit";

/** A body from x0 to x1 whose nose ends at `tip`. */
function ogive(x0: number, x1: number, tip: number, radius: number, nose: number, pointiness: number): number[] {
  return profileOutline(ogiveProfile(tip - nose, nose, radius, pointiness), x0, x1, 0, 1);
}

function concretePiercing(): DrawnDesign {
  const parts = [
    part(ogive(-300, 300, 300, 67, 240, 0.75), "steel_rha"),
    // A hollow ballistic cap, a hard one under it, and a hard core in the nose.
    part(ogive(60, 300, 300, 67, 240, 0.75), "al_6061"),
    hole(ogive(60, 290, 290, 60, 230, 0.75)),
    part(ogive(20, 150, 150, 67, 130, 0.5), "steel_hha"),
    part(ogive(20, 104, 104, 62, 84, 0.5), "steel_rha"),
    part(ogive(20, 130, 130, 14, 24, 0.6), "wc"),
    disc(16, 30, 22, "tungsten"),
    disc(-240, 0, 30, "explosive_d"),
    disc(-300, -240, 50, "steel_cast"),
    // Brass keeps the burning pellet from the charge until it reaches the booster.
    disc(-288, -242, 14, "brass"),
    disc(-276, -262, 8, "fuze_heavy"),
    disc(-262, -240, 6, "delay_pellet"),
    disc(-242, -216, 14, "comp_b"),
    disc(-300, -288, 20, "al_5083"),
    ...ring(-270, -254, 60, 70, "copper"),
    ...ring(-234, -218, 60, 70, "copper"),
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
  const fragments = Array.from({ length: 22 }, (_, k) =>
    ring(-222 + 14 * k, -208 + 14 * k, 43.5, 48.5, k % 2 === 0 ? "tungsten" : "wc"),
  );
  const parts = [
    part(ogive(-274, 275, 275, 57.5, 250, 0.6), "steel_mild"),
    part(ogive(120, 275, 275, 57.5, 250, 0.6), "al_5083"),
    ...fragments.flat(),
    part(ogive(-222, 212, 212, 44.5, 150, 0.5), "polycarbonate"),
    part(ogive(-222, 210, 210, 42.5, 148, 0.5), "tnt"),
    ...ring(-222, -194, 14.5, 42.5, "thermite"),
    // The nose fuze fires the charge on touch, the one at the base when the nose has been torn off.
    part(ogive(200, 275, 275, 24.5, 75, 0.5), "brass"),
    disc(160, 210, 12.5, "c4"),
    disc(196, 275, 3.5, "primer_poly"),
    disc(-274, -222, 44.5, "steel_hha"),
    disc(-246, -222, 10.5, "fuze_heavy"),
    disc(-222, -194, 14.5, "c4"),
    ...ring(-252, -238, 50.5, 60.5, "copper"),
    ...ring(-218, -204, 50.5, 60.5, "copper"),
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
    part(ogive(-300, 300, 300, 67, 250, 0.7), "al_6061"),
    hole(ogive(130, 290, 290, 59, 240, 0.7)),
    part(ogive(60, 236, 236, 44, 176, 0.55), "steel_hha"),
    part(ogive(-250, 216, 216, 42, 166, 0.55), "wc"),
    disc(-266, -250, 42, "rubber"),
    disc(-300, -266, 67, "steel_hha"),
    disc(-288, -266, 30, "tungsten"),
    ...ring(-300, -288, 58, 67, "brass"),
    ...ring(-258, -242, 60, 70, "copper"),
    ...ring(-222, -206, 60, 70, "copper"),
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
