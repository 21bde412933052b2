/*
 * Bakes small scenes that are described in millimetres and compares the resulting state with
 * counts, positions and masses that can be worked out by hand. Small helpers build the shapes,
 * bodies and scenes, and one mixed scene serves the tests that look at the layout of the whole
 * state. Other tests replay the random draws in the bake's own order, so a draw added, dropped or
 * moved makes them fail. The last ones push scenes to the limits, partly by calling the steps of
 * the bake directly with counts set beforehand.
 */
import { expect, test, vi } from "vitest";
import type { Scene, SceneBody, Shape, ShapeGeom } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../codes";
import { MAX_CHUNKS, MAX_PARTICLES } from "../limits";
import { soundSpeed } from "../materials/material";
import { materialById, materialIndex } from "../materials/materials";
import { SeededRandom, weibullScale } from "../random";
import { sheet } from "../testSheet";
import { BakeRun } from "./bakeRun";
import { bakeScene } from "./bakeScene";
import { bakeBody } from "./bodyBake";
import { bodyBounds, prepareShapes } from "./bodyShapes";
import { BodySites, bodyFrame, fillWithSites } from "./bodySites";

/**
 * The scenes below use this as their lattice spacing too, unless they set `h`, so a length in
 * millimetres is also a length in spacings.
 */
const MM = 0.001;

/**
 * `x` and `y` are the centre: `rect(3, 1, -2)` reaches from −3.5 to −0.5 mm and covers the sites
 * at −3, −2 and −1.
 */
function rect(w: number, h: number, x = 0, y = 0): ShapeGeom {
  return { kind: "rect", x: x * MM, y: y * MM, w: w * MM, h: h * MM };
}

function of(material: string, geom: ShapeGeom, more: Partial<Shape> = {}): Shape {
  return { geom, fill: { type: "material", material }, ...more };
}

/** On a lattice that stands straight, so that sites can be counted by hand. */
function body(shapes: Shape[], more: Partial<SceneBody> = {}): SceneBody {
  // `more` is spread last, so a test can replace the straight, unjittered lattice as well as add
  // fields.
  return { id: "body", kind: "target", position: [0, 0], latticeAngle: 0, jitter: 0, shapes, ...more };
}

/**
 * No seed is given, so the bake falls back to seed 1 and repeats its draws from run to run.
 */
function scene(...bodies: SceneBody[]): Scene {
  return { id: "scene", name: "scene", h: MM, bodies };
}

/** Something of everything: plate, shot, masonry, soft tissue, hidden parts, a circuit, a charge with its jet. */
const MIXED = scene(
  body([of("steel_rha", rect(20, 140)), of("concrete", rect(80, 60, 50))], {
    latticeAngle: "random",
    jitter: 0.05,
    anchor: { top: 0.004 },
    absorb: { top: 0.01, right: 0.01 },
  }),
  body([of("muscle", rect(20, 20)), of("bone", rect(6, 6), { z: 1, hidden: true }), of("water", rect(4, 4, 8))], {
    id: "tissue",
    position: [0.2, 0.1],
    rotation: 0.7,
  }),
  body(
    [
      {
        geom: { ...sheet("BB.rrrr", "BBrr..L", "BB....L", "BBrrrrL"), kind: "pixels", x: 0, y: 0 },
        fill: { type: "empty" },
      },
    ],
    {
      id: "circuit",
      position: [0.2, -0.1],
    },
  ),
  body([of("rdx", rect(20, 20)), of("copper", rect(2, 20, 11))], {
    id: "charge",
    kind: "projectile",
    position: [-0.1, 0.1],
  }),
  body([of("copper", rect(20, 3))], {
    id: "jet",
    kind: "projectile",
    position: [-0.08, 0.1],
    velocity: [8000, 0],
    slab: 1.5,
    dormant: { host: "charge", speed: 8000 },
  }),
  body([of("steel_hha", rect(30, 30))], { id: "shot", kind: "projectile", position: [-0.1, 0], velocity: [1000, 0] }),
);

test("a scene baked twice gives the same bytes, also after another scene", () => {
  const first = bakeScene(MIXED);
  // A bake with other draws comes in between, so anything that one bake leaves behind for the next
  // would show up in the comparison.
  bakeScene({ ...MIXED, seed: 2 });
  const second = bakeScene(MIXED);
  expect(Buffer.compare(new Uint8Array(first.state.buffer), new Uint8Array(second.state.buffer))).toBe(0);
  // The counters and `gasPush` are compared on their own because the bytes of the buffer don't
  // cover them.
  expect(second.state.scalars()).toEqual(first.state.scalars());
  expect(second.state.gasPush).toEqual(first.state.gasPush);
  // `bakeMs` may differ between two equal bakes, so it is levelled on both sides.
  expect({ ...second.info, bakeMs: 0 }).toEqual({ ...first.info, bakeMs: 0 });
});

test("bonds stand in buckets that the solver can take in any order, and particles know their bonds", () => {
  const { state } = bakeScene(MIXED);
  const { n, nb, nbIn, numChunks, bondRange, inBondRange, inBondIdx, bI, bJ, chunkOf, nbrBond, bondCount } = state;
  const bondsOf = new Uint8Array(n);
  const crossing: number[] = [];
  const astray: number[] = [];
  for (let colour = 0; colour < 6; colour++) {
    const used = new Set<number>();
    for (let chunk = 0; chunk < numChunks; chunk++) {
      const bucket = colour * numChunks + chunk;
      for (let bond = bondRange[bucket]; bond < bondRange[bucket + 1]; bond++) {
        const known =
          nbrBond[6 * bI[bond] + (colour >> 1)] === bond && nbrBond[6 * bJ[bond] + (colour >> 1) + 3] === bond;
        if (!known || chunkOf[bI[bond]] !== chunk) astray.push(bond);
        used.add(bI[bond]).add(bJ[bond]);
        bondsOf[bI[bond]]++;
        bondsOf[bJ[bond]]++;
      }
      for (let k = inBondRange[bucket]; k < inBondRange[bucket + 1]; k++) {
        const bond = inBondIdx[k];
        if (chunkOf[bJ[bond]] !== chunk || chunkOf[bI[bond]] === chunk) astray.push(bond);
        crossing.push(bond);
      }
    }
    // The set holds two particles for each bond only if no particle occurs twice in the colour.
    // That is what lets the bonds of one colour be solved in any order without touching the same
    // particle.
    expect(used.size).toBe(2 * (bondRange[(colour + 1) * numChunks] - bondRange[colour * numChunks]));
  }
  expect(astray).toEqual([]);
  expect(bondRange[6 * numChunks]).toBe(nb);
  expect(new Set(crossing).size).toBe(nbIn);
  expect([...bondCount.subarray(0, n)]).toEqual([...bondsOf]);
  // Each bond takes one slot at either end; free slots hold −1.
  expect(nbrBond.filter((bond) => bond >= 0).length).toBe(2 * nb);
});

test("particles and every list of them stand chunk by chunk", () => {
  const { state } = bakeScene(MIXED);
  const { n, numChunks, chunkOf, chunkStart, flags, bondCount } = state;
  expect(chunkStart[numChunks]).toBe(n);
  // Each entry is a list, its start per chunk, its end per chunk and its length. The static
  // candidates have no array of ends, so the start of the next chunk, one place further on, stands
  // in for it.
  const lists = [
    [state.candStatic, state.candChunkStart, state.candChunkStart.subarray(1), state.pass.candStaticCount],
    [state.reactive, state.chunkReactStart, state.chunkReactEnd, state.reactiveCount],
    [state.spallList, state.spallChunkStart, state.spallChunkEnd, state.spallCount],
  ] as const;
  for (const [list, start, end, count] of lists) {
    // An empty list would pass the loop below without checking anything.
    expect(count).toBeGreaterThan(0);
    expect(start[numChunks]).toBe(count);
    for (let chunk = 0; chunk < numChunks; chunk++) {
      for (let k = start[chunk]; k < end[chunk]; k++) expect(chunkOf[list[k]]).toBe(chunk);
    }
  }
  const listed = new Set(state.candStatic.subarray(0, state.pass.candStaticCount));
  for (let p = 0; p < n; p++) {
    expect(p >= chunkStart[chunkOf[p]] && p < chunkStart[chunkOf[p] + 1]).toBe(true);
    // A full lattice site has six bonds. A particle with fewer lies at an edge and can touch
    // something; a liquid particle is a candidate whatever its bonds.
    expect(listed.has(p)).toBe(bondCount[p] < 6 || (flags[p] & PARTICLE_FLAGS.LIQUID) !== 0);
  }
});

test("a straight lattice has the sites, bonds and chunks that a ruler gives", () => {
  const square = bakeScene(scene(body([of("steel_mild", rect(3.5, 3.5))]))).state;
  // Rows are 0.866 mm apart, so five fit within ±1.75 mm: three with 3 sites and two with 4, which
  // makes 17. Bonds along the rows are 3 × 2 + 2 × 3 = 12, and each of the four gaps between rows
  // has 6, so 36 in all.
  expect([square.n, square.nb, square.numChunks]).toEqual([17, 36, 1]);
  // A single chunk leaves one bucket per colour, and the 12 bonds of each direction split evenly
  // into two parities.
  expect([...square.bondRange]).toEqual([0, 6, 12, 18, 24, 30, 36]);

  const bar = bakeScene(scene(body([of("steel_mild", rect(40.4, 1))]))).state;
  // 41 sites from −20 to 20 mm fall into chunks of 10, 14, 14 and 3, since chunk borders needn't
  // start at the end of the body.
  expect([...bar.chunkStart]).toEqual([0, 10, 24, 38, 41]);
  // Three bonds cross the borders between four chunks. Entry 4 is where colour 1 begins, after the
  // 20 bonds of even or odd parity that make up colour 0; a single row has bonds in one direction
  // only.
  expect([bar.nb, bar.nbIn, bar.bondRange[4]]).toEqual([40, 3, 20]);
});

test("shapes cut, cover and join each other", () => {
  const painted = { ...sheet("s.s"), kind: "pixels", x: 0, y: 0 } as const;
  const empty = { type: "empty" } as const;
  // In a row of seven sites at −3 to 3 mm.
  const bar = rect(6.4, 1);
  // The void of 1.2 mm covers just the site at 0. As a gap it leaves two runs of three sites, so 6
  // particles and 2 + 2 bonds; filled, the row has 7 and 6. The two parts cover three sites each,
  // and a weld adds the fifth bond between −1 and 0.
  const cases: [string, Shape[], particles: number, bonds: number][] = [
    ["a void above leaves a gap", [of("steel_mild", bar), { geom: rect(1.2, 1), fill: empty, z: 1 }], 6, 4],
    ["a void below is filled", [{ geom: rect(1.2, 1), fill: empty, z: -1 }, of("steel_mild", bar)], 7, 6],
    ["an empty cell shows what lies below", [of("steel_mild", bar), { geom: painted, fill: empty }], 7, 6],
    ["welded parts join", [of("steel_mild", rect(3, 1, -2)), of("copper", rect(3, 1, 1))], 6, 5],
    ["loose parts don't", [of("steel_mild", rect(3, 1, -2), { welded: false }), of("copper", rect(3, 1, 1))], 6, 4],
    ["a body that is a single crumb is there", [of("steel_mild", rect(1, 1))], 1, 0],
    ["a drop of a liquid stays", [of("water", rect(1, 1))], 1, 0],
    [
      "a loose crumb beside a solid is dropped",
      [of("lead", rect(1, 1, -1), { welded: false }), of("lead", rect(2.2, 1, 1))],
      3,
      2,
    ],
  ];
  for (const [name, shapes, particles, bonds] of cases) {
    const { info } = bakeScene(scene(body(shapes)));
    expect([info.particleCount, info.bondCount], name).toEqual([particles, bonds]);
  }
});

test("every place of the lattice, then every bond, then every particle takes its own draws", () => {
  const jitter = 0.2;
  const disc = body([of("lead", { kind: "circle", x: 0, y: 0, r: 5 * MM })], { jitter, latticeAngle: "random" });
  const { state } = bakeScene({ ...scene(disc), seed: 7 });

  // A second generator with the scene's seed replays the bake's stream. The order has to match
  // exactly: the lattice angle first, then two draws per place, one per bond and one per particle.
  const random = new SeededRandom(7);
  // A triangular lattice looks the same after a turn of 60°, so angles up to π/3 cover every
  // orientation.
  const frame = bodyFrame(disc, bodyBounds(disc) ?? [0, 0, 0, 0], MM, random.range(0, Math.PI / 3));
  const { rmin, rmax, qmin, qmax, rowH, ct, st } = frame;
  const inside: number[] = [];
  // Both draws are made for every place of the lattice box, also for those outside the disc;
  // skipping them there would shift all the later ones.
  for (let r = rmin; r <= rmax; r++) {
    for (let q = qmin; q <= qmax; q++) {
      const angle = random.range(0, 2 * Math.PI);
      // The square root spreads the offsets evenly over the area of a disc of 0.2 mm; without it
      // they would crowd around its centre.
      const radius = jitter * MM * Math.sqrt(random.next());
      const u = MM * (q + r / 2) + radius * Math.cos(angle);
      const v = r * rowH + radius * Math.sin(angle);
      // Places in the outer 0.1 mm are left out of the comparison, so it doesn't depend on how the
      // bake treats the rim. The offset is applied in the lattice's own axes, then turned into the
      // body's.
      if (Math.hypot(u, v) < 4.9 * MM) inside.push(u * ct - v * st);
    }
  }
  expect(inside.length).toBeGreaterThan(70);
  expect(inside.filter((x) => state.posX.every((place) => Math.abs(place - x) > 1e-12))).toEqual([]);

  const { weibullModulus: modulus } = materialById("lead");
  const strengths = Float32Array.from(state.bScale, () => random.weibull(modulus, weibullScale(modulus)));
  // Strengths are drawn as bonds are created, but the state keeps bonds by bucket, so only the
  // sorted values can be compared.
  expect(state.bScale.toSorted()).toEqual(strengths.toSorted());
  // Seeds are compared unsorted, as they are drawn in the final order of the particles. Storing a
  // 32-bit draw in a byte keeps its lowest 8 bits.
  expect(state.seed).toEqual(Uint8Array.from(state.seed, () => random.nextU32()));
});

test("hidden parts change nothing of what shows", () => {
  const visible = [of("bone", rect(10, 20, -8)), of("bone", rect(10, 20, 8))];
  // It exactly fills the 6 mm between the two visible parts. As it isn't welded, it adds no bonds
  // to them that would count among the visible strengths.
  const between = of("bone", rect(6, 20), { hidden: true, welded: false });
  const seen = (shapes: Shape[]) => {
    const { state } = bakeScene(scene(body(shapes, { jitter: 0.05, latticeAngle: "random" })));
    const shows = (p: number) => (state.flags[p] & PARTICLE_FLAGS.HIDDEN) === 0;
    return {
      hidden: state.n - state.flags.filter((_, p) => shows(p)).length,
      x: state.posX.filter((_, p) => shows(p)),
      seeds: state.seed.filter((_, p) => shows(p)),
      strengths: state.bScale.filter((_, bond) => shows(state.bI[bond])),
    };
  };
  const plain = seen(visible);
  const { hidden, ...rest } = seen([...visible, between]);
  expect(hidden).toBeGreaterThan(50);
  // Putting `hidden: 0` back also checks that the scene without the hidden part reports no hidden
  // particles.
  expect({ hidden: 0, ...rest }).toEqual(plain);
});

test("what touches without a bond keeps its distance, so that a tank and its lid stay calm when they wake", () => {
  const tank = [
    of("steel_mild", rect(16, 16)),
    of("diesel", rect(10, 10), { z: 1 }),
    of("steel_mild", rect(16, 3, 0, 9), { welded: false }),
  ];
  const { state } = bakeScene(scene(body(tank, { jitter: 0.05, latticeAngle: 0.4 })));
  const { n, posX, posY, bI, bJ } = state;
  // `i * n + j` is a different number for each ordered pair because j stays below n. A bond may be
  // stored either way round, so both orders are looked up.
  const bonded = new Set(bI.map((i, bond) => i * n + bJ[bond]));
  let closest = Number.POSITIVE_INFINITY;
  for (let i = 0; i < n; i++) {
    for (let j = 0; j < i; j++) {
      if (bonded.has(i * n + j) || bonded.has(j * n + i)) continue;
      closest = Math.min(closest, Math.hypot(posX[i] - posX[j], posY[i] - posY[j]));
    }
  }
  // Jitter alone would bring some unbonded neighbours closer than one spacing. The nearest such
  // pair stands at exactly that distance, so contacts have nothing to push apart at the start.
  expect(closest).toBeCloseTo(MM, 12);
});

test("the lines of a drawn sheet stay whole on a lattice that is coarser than its cells", () => {
  // Row 0 is a full line of 60 cells; each later row has two cells, one step further right, which
  // makes a diagonal that hangs on the line.
  const rows = Array.from(
    { length: 30 },
    (_, r) => ".".repeat(r) + "s".repeat(r === 0 ? 60 : 2) + ".".repeat(r === 0 ? 0 : 58 - r),
  );
  const frame: Shape = { geom: { ...sheet(...rows), kind: "pixels", x: 0, y: 0 }, fill: { type: "empty" } };
  const { cell } = sheet("s");
  // The diagonal is about 1.4 cells thick, less than one spacing of 1.8 cells, so plain sampling
  // at the sites could break it.
  const { state } = bakeScene({ ...scene(body([frame], { latticeAngle: "random" })), h: 1.8 * cell });
  const { n, nb, bI, bJ } = state;
  const piece = new Set([0]);
  // Each round extends the piece along its bonds. No particle is more than n − 1 bonds away from
  // the first, so n rounds reach everything connected to it.
  for (let rounds = 0; rounds < n; rounds++) {
    for (let bond = 0; bond < nb; bond++)
      if (piece.has(bI[bond]) || piece.has(bJ[bond])) piece.add(bI[bond]).add(bJ[bond]);
  }
  expect(n).toBeGreaterThan(50);
  expect(piece.size).toBe(n);
});

test("a wire thinner than the lattice stays whole when the scene asks for it", () => {
  const wireSites = (around: string, snapWires: boolean) => {
    // The wire lies between 0.3 and 0.5 mm, while the nearest rows of sites are at 0 and 0.866 mm,
    // so without snapping it gets no site.
    const wire = scene(body([of("wire_red", rect(20, 0.2, 0, 0.4)), of(around, rect(20, 5), { z: -1 })]));
    return bakeScene({ ...wire, snapWires }).state.matId.filter((m) => m === materialIndex("wire_red")).length;
  };
  expect(wireSites("pvc", false)).toBe(0);
  expect(wireSites("pvc", true)).toBeGreaterThanOrEqual(20);
  expect(wireSites("primer_poly", true)).toBe(wireSites("pvc", true));
});

test("the primer of a drawn round reaches from its fuze to its charge, however thin it is", () => {
  const [w, h, cell] = [60, 24, 0.25 * MM];
  const primer = materialIndex("primer_poly");
  const data = new Uint8Array(w * h).fill(materialIndex("steel_mild") + 1);
  // Cells hold a material's index plus 1. One row of cells is 0.25 mm thick, a quarter of the
  // lattice spacing.
  data.fill(primer + 1, 11 * w, 12 * w);
  const shape: Shape = { geom: { kind: "pixels", x: 0, y: 0, w, h, cell, data }, fill: { type: "empty" } };
  for (const latticeAngle of [0, 0.3]) {
    const { state } = bakeScene(scene(body([shape], { kind: "projectile", latticeAngle })));
    const { posX, matId } = state;
    const along = [...posX.filter((_, i) => matId[i] === primer)].sort((a, b) => a - b);
    expect(along[along.length - 1] - along[0]).toBeGreaterThan((w * cell) / 2);
    // Sorted along the axis, neighbouring primer particles may be hardly more than one spacing
    // apart; a larger step would be a break in the line.
    expect(Math.max(...along.slice(1).map((x, k) => x - along[k]))).toBeLessThan(1.1 * MM);
  }
});

test("the wire in a drawn round keeps its width, also where primer surrounds it", () => {
  const [w, h, cell] = [60, 24, 0.25 * MM];
  const wire = materialIndex("wire_red");
  const wireSites = (around: string) => {
    const data = new Uint8Array(w * h).fill(materialIndex(around) + 1);
    // Six rows of cells make a wire of 1.5 mm by 15 mm, room for about 26 sites. The count must
    // not change when the material around it is primer.
    data.fill(wire + 1, 9 * w, 15 * w);
    const shape: Shape = { geom: { kind: "pixels", x: 0, y: 0, w, h, cell, data }, fill: { type: "empty" } };
    const { state } = bakeScene(scene(body([shape], { kind: "projectile", latticeAngle: 0.3 })));
    return state.matId.filter((material) => material === wire).length;
  };
  expect(wireSites("pvc")).toBeGreaterThan(20);
  expect(wireSites("primer_poly")).toBe(wireSites("pvc"));
});

test("a round smaller than the lattice is coarse still flies, and weighs what it is drawn with", () => {
  // Of lead with a copper tip, and a gap between the two.
  const shapes = [of("lead", rect(0.6, 0.4, -0.2)), of("copper", rect(0.2, 0.4, 0.4))];
  // Each seed turns the lattice differently, yet the one particle must stand at the body's
  // position. The areas, 0.24 mm² of lead and 0.08 mm² of copper, are added up and weighed at the
  // density of lead.
  for (const seed of [1, 2, 3]) {
    const round = body(shapes, {
      kind: "projectile",
      position: [0.1, 0.2],
      velocity: [300, 0],
      latticeAngle: "random",
    });
    const { state } = bakeScene({ ...scene(round), seed });
    expect([state.n, state.posX[0], state.posY[0], state.velX[0]]).toEqual([1, 0.1, 0.2, 300]);
    // 0.32 mm² of metal, one spacing deep.
    expect(state.mass[0] / materialById("lead").density / MM).toBeCloseTo(0.32 * MM * MM, 8);
  }
});

test("a long round of which a single site is left weighs all that it is drawn with", () => {
  // Only every other row has a site within the 0.3 mm width, so the sites that lie inside are 1.73
  // mm apart and have no bonds. The one that remains carries the whole area, 0.3 × 4 = 1.2 mm².
  const round = body([of("lead", rect(0.3, 4))], { kind: "projectile", position: [0.5, 0], latticeAngle: 0 });
  const { state } = bakeScene(scene(round));
  expect(state.n).toBe(1);
  expect(state.mass[0] / materialById("lead").density / MM).toBeCloseTo(1.2 * MM * MM, 8);
});

test("a charge that lies between the sites of a coarse lattice can go off", () => {
  // The charge spans 0.3 to 0.7 mm, between the sites at 0 and 1 mm. It must still get a particle,
  // and its material must still set the shock trigger and the reaction step.
  const charge = body([of("c4", rect(0.4, 0.4, 0.5))], { kind: "projectile" });
  const { state, info } = bakeScene(scene(charge));
  expect([state.n, state.minShockTrigger]).toEqual([1, 3000]);
  expect(info.maxReactionDt).toBeLessThan(1e-6);
});

test("bodies are held, moved and made heavy as their description says", () => {
  const plate = body([of("bedrock", rect(4, 4, 3)), of("steel_rha", rect(4, 10, -3))], { anchor: { top: 0.002 } });
  const disc = body([of("lead", rect(6, 6)), of("wood_oak", rect(6, 6, 6))], {
    kind: "projectile",
    position: [0.1, 0],
    velocity: [10, 0],
    angularVelocity: 1000,
    massScale: 3,
  });
  const jet = { ...disc, dormant: { host: "body", speed: 8000 }, slab: 1.5 };
  const { state, info } = bakeScene(scene(plate, disc, jet));
  const { posX, posY, velX, velY, mass, invMass, flags, chunkOf, chunkActive } = state;
  const [held, spun, waiting] = info.bodies;
  for (let p = 0; p < held.particleEnd; p++) {
    // Bedrock, on the right, is held everywhere. The steel reaches up to 5 mm, so an anchor of 2
    // mm at the top holds what lies above 3 mm.
    const pinned = posX[p] > 0 || posY[p] > 0.003;
    expect(invMass[p] === 0 && (flags[p] & PARTICLE_FLAGS.PINNED) !== 0, `${posX[p]}, ${posY[p]}`).toBe(pinned);
    expect(mass[p]).toBeGreaterThan(0);
  }

  // The centre of mass flies on straight, whatever the body turns about.
  let momentumX = 0;
  let momentumY = 0;
  let total = 0;
  // Lead and oak differ in density, so the centre of mass isn't the middle of the shape. The
  // velocities have to be weighted by mass; a plain mean would pick up part of the spin.
  for (let p = spun.particleStart; p < spun.particleEnd; p++) {
    momentumX += mass[p] * velX[p];
    momentumY += mass[p] * velY[p];
    total += mass[p];
    expect(chunkActive[chunkOf[p]]).toBe(1);
  }
  expect(momentumX / total).toBeCloseTo(10, 4);
  expect(momentumY / total).toBeCloseTo(0, 4);
  expect(total).toBeCloseTo(spun.mass, 7);
  expect(spun).toMatchObject({ spin: 1000, velocity: [10, 0] });

  expect(waiting).toMatchObject({ dormant: true, jet: true, planar: 1.5 });
  // The jet is a copy of the disc and so asks for the same spin and velocity, but a dormant body
  // is baked at rest, with its particles not alive and its chunks asleep.
  expect(waiting).not.toHaveProperty("spin");
  for (let p = waiting.particleStart; p < waiting.particleEnd; p++) {
    expect([velX[p], flags[p] & PARTICLE_FLAGS.ALIVE, chunkActive[chunkOf[p]]]).toEqual([0, 0, 0]);
  }
});

test("a compact shot thins the plate ahead of it, and soft tissue takes little of the gas's push", () => {
  const { state, info } = bakeScene(MIXED);
  const { posX, posY, mass, matId, bmK, bMat, bI, gasPush } = state;
  expect(info.bodies.map(({ hole }) => hole)).toEqual([undefined, undefined, undefined, undefined, undefined, 1]);
  const steel = materialIndex("steel_rha");
  // Finds the first plate particle less than 1 mm away along both axes; the lattice is turned at
  // random, so no site is sure to lie on the point itself.
  const at = (x: number, y: number) =>
    posX.findIndex((px, p) => matId[p] === steel && Math.abs(px - x) < MM && Math.abs(posY[p] - y) < MM);
  const ahead = at(0, 0);
  const aside = at(0, -0.065);
  expect(mass[ahead] / mass[aside]).toBeCloseTo(0.5, 5);
  expect(gasPush[ahead]).toBe(0.5);
  expect(gasPush[aside]).toBe(1);
  const stiffness = (p: number) => bmK[bMat[bI.indexOf(p)]];
  // Mass and stiffness are halved together, so their ratio, which sets the speed of waves in the
  // plate, stays the same.
  expect(stiffness(ahead) / stiffness(aside)).toBeCloseTo(0.5, 5);
  expect(gasPush[matId.indexOf(materialIndex("muscle"))]).toBeCloseTo(0.075);
});

test("a heavier target is thinned further, but its bonds are confined alike", () => {
  const shot = body([of("steel_hha", rect(30, 30))], { kind: "projectile", position: [-0.05, 0], velocity: [1000, 0] });
  const strengths = (massScale: number) => {
    const { state } = bakeScene(scene(body([of("steel_rha", rect(20, 140))], { massScale }), shot));
    return Array.from(state.bMat, (material) => state.bmFt[material]);
  };
  const plain = strengths(1);
  expect(new Set(plain).size).toBeGreaterThan(5);
  // Strengths are compared bond by bond. Both bakes draw the same random numbers, so a confinement
  // that followed the mass scale would show here.
  for (const massScale of [1.2, 3]) expect(strengths(massScale)).toEqual(plain);
});

test("the scene's materials bound its time steps", () => {
  const empty = bakeScene(scene(body([])));
  // Every size is at least 1, even with nothing to store. Likewise, limits that no material sets
  // stay infinite, and the fastest sound speed stays 0.
  expect(empty.state.sizes).toMatchObject({ N: 1, B: 1, BIN: 1, C: 1, BM: 1, hashSize: 4096 });
  expect(empty.info).toMatchObject({
    particleCount: 0,
    bounds: [-1, -1, 1, 1],
    gravity: 9.81,
    dtHeat: expect.closeTo(0.02, 12),
    maxSoundSpeed: 0,
    minSoundSpeed: Number.POSITIVE_INFINITY,
    maxGravityDt: Number.POSITIVE_INFINITY,
    maxReactionDt: Number.POSITIVE_INFINITY,
    maxNeutronDt: Number.POSITIVE_INFINITY,
    blastDriveSpeed: 0,
    materials: [],
  });

  // The lone grain of steel is dropped; its material still counts for the steps.
  const charge = body([of("rdx", rect(5, 5)), of("u235", rect(5, 5, 5)), of("steel_mild", rect(1, 1, -9))]);
  const { info } = bakeScene({ ...scene(charge), gravity: 9.81 });
  const rdx = materialById("rdx");
  const steel = materialById("steel_mild");
  const front = rdx.energetic?.frontSpeed ?? 0;
  expect(front).toBeGreaterThan(5000);
  // Half the detonation front's speed, but at most 5000 m/s; the cap takes effect for fronts above
  // 10 000 m/s.
  expect(info.blastDriveSpeed).toBe(Math.min(5000, front / 2));
  // The front may cross two lattice spacings in one step: at 8000 m/s, 2 mm would take 0.25 µs.
  expect(info.maxReactionDt).toBe((2 * MM) / front);
  expect(info.maxNeutronDt).toBeCloseTo(8e-7, 12);
  expect(info.maxSoundSpeed).toBeCloseTo(soundSpeed(steel), 6);
  // Lists only what has particles, in ascending order, so the dropped steel is missing here
  // although it set the sound speed above.
  expect(info.materials).toEqual([materialIndex("rdx"), materialIndex("u235")].sort((a, b) => a - b));
});

test("a scene over a limit fails with its reason", () => {
  const plate = (w: number, h: number, more = {}) => scene(body([of("steel_mild", rect(w, h))], more));
  // A square kilometre at 0.866 mm² per site gives about 1.1547 × 10¹² sites. NaN is false in
  // every comparison with a limit, so it needs a check that rejects whatever isn't known to fit.
  const cases: [Scene, RegExp][] = [
    [plate(1e6, 1e6), /^scene too large: 1154\d{9} lattice sites in body$/],
    [{ ...plate(1, 1), h: Number.NaN }, /^scene too large: NaN lattice sites in body$/],
    [plate(Number.NaN, 1), /^scene too large: NaN lattice sites in body$/],
    [
      scene(body([of("steel_mild", rect(1, 1)), of("lead", { kind: "polygon", points: [0, 0, 1, 0, 1, Number.NaN] })])),
      /^scene too large: NaN lattice sites in body$/,
    ],
    // Thin, but long and across the lattice: nearly all of its lattice box is empty.
    [plate(9e5, 1, { latticeAngle: Math.PI / 4 }), /^scene too large: \d+×\d+ lattice box in body$/],
  ];
  for (const [tooLarge, message] of cases) {
    const allocate = vi.fn(() => null);
    expect(() => bakeScene(tooLarge, 1, 1, 1, allocate)).toThrow(
      expect.objectContaining({ message: expect.stringMatching(message), code: "sceneTooLarge" }),
    );
    // The refusal has to come before any memory is asked for.
    expect(allocate).not.toHaveBeenCalled();
  }
  expect(() => bakeScene(scene(body([of("mithril", rect(1, 1))])))).toThrow("Unknown material: mithril");
});

test("the last particle and the last chunk still fit", () => {
  const bar = body([of("steel_mild", rect(40.4, 1))]);
  // Pretends that earlier bodies have already used up so many particles and chunks, without baking
  // them.
  const run = (baked: number, chunks: number) => {
    const bake = new BakeRun(scene(bar), { strength: { target: 1, projectile: 1 }, confinement: 1, ductility: 1 });
    bake.particleCount = baked;
    bake.chunkBody.length = chunks;
    return bake;
  };
  const sites = new BodySites();
  // The bar takes four chunks, as in the ruler test, so with four left it ends exactly at the
  // limit, and with three left it goes over.
  expect(() => bakeBody(run(0, MAX_CHUNKS - 4), sites, bar, 0)).not.toThrow();
  expect(() => bakeBody(run(0, MAX_CHUNKS - 3), sites, bar, 0)).toThrow("scene too large: over 65536 chunks");
  const box = bodyBounds(bar) ?? [0, 0, 0, 0];
  const frame = bodyFrame(bar, box, MM, 0);
  // The particle limit is tested on the filling step alone, which takes the earlier count as a
  // plain number, so no columns of that size are needed. `begin` runs before each fill because
  // `sites` is shared.
  const fill = (baked: number) => {
    sites.begin(prepareShapes(bar), frame);
    fillWithSites(sites, bar, box, frame, MM, new SeededRandom(1), baked, false, new Uint8Array(256));
  };
  // The bar has 41 sites: 41 free places are just enough, 40 are one too few.
  expect(() => fill(MAX_PARTICLES - 41)).not.toThrow();
  expect(() => fill(MAX_PARTICLES - 40)).toThrow("scene too large: over 20000000 particles");
});
