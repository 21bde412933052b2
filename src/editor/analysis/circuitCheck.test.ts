/*
 * Draws small circuits as rows of letters, runs `checkCircuit` on them and pins down its net
 * counts, warnings and overlay colours. `verdict` boils a result down to one flat tuple for the
 * table of cases, while `overlayRow` cuts one row out of the overlay as colour strings. Each call
 * builds a new sheet, so the tests share no state. Limits are tested from both sides: 59 and 60
 * metal cells, and one device more than `MOST_PARTS` against exactly that many.
 */
import { expect, test } from "vitest";
import { newGrid } from "../../content/pixelSheet";
import { MATERIALS } from "../../sim/state/materials/materials";
import { sheet } from "../../sim/state/testSheet";
import { checkCircuit, NO_CIRCUIT } from "./circuitCheck";
import { MOST_PARTS } from "./circuitGraph";

/** Live and potential nets, and the warnings in short. */
function verdict(rows: readonly string[]): [live: number, potential: number, ...warnings: string[]] {
  const { live, potential, warnings } = checkCircuit(sheet(...rows));
  const short = warnings.map((warning) =>
    warning.kind === "structure" ? `structure ${warning.cells}` : `${warning.kind} ${MATERIALS[warning.material].id}`,
  );
  return [live, potential, ...short];
}

const NO_SOURCE_FOR_LAMP = "noSource lamp";

// Warnings come once per material, so two unpowered lamps yield one entry. A switch splits nets:
// the detonator behind it touches a net without a source of its own, which counts as potential and
// gives no `directFire`. A crystal is a device, not a net, so a lamp right beside it is reached
// although both counts stay 0.
test.each<[what: string, rows: string[], expected: ReturnType<typeof verdict>]>([
  ["a battery alone", ["BB"], [1, 0]],
  ["a lamp on a battery", ["BBrLL"], [1, 0]],
  ["a detonator on a battery", ["BBrDD"], [1, 0, "directFire detonator"]],
  ["a bridge wire on a battery", ["BBrEE"], [1, 0]],
  ["a bridge wire on a capacitor", ["CCrEE"], [1, 0, "directFire ebw_detonator"]],
  ["a detonator behind a switch", ["BBrSSrDD"], [1, 1]],
  ["two lamps without a source", ["rLL.LLr"], [0, 0, NO_SOURCE_FOR_LAMP]],
  ["a switch without a source", ["rSSr"], [0, 0, "noSource manual_switch"]],
  ["a ground without a source", ["rGG"], [0, 0]],
  ["a lamp on a crystal", ["zzrLL"], [0, 1]],
  ["a lamp that touches a crystal", ["zzLL"], [0, 0]],
  ["wires of two colours", ["BBrbLL"], [1, 0, NO_SOURCE_FOR_LAMP]],
  ["a wire that ends at bare metal", ["BBrsLL"], [1, 0, NO_SOURCE_FOR_LAMP]],
  ["a terminal between wire and metal", ["BBrtsLL"], [1, 0]],
  ["wires that touch at a corner", ["BBr...", "...rLL"], [1, 0]],
  ["the same beside one insulator", ["BBrp..", "...rLL"], [1, 0]],
  ["the same between two insulators", ["BBrp..", "..prLL"], [1, 0, NO_SOURCE_FOR_LAMP]],
  ["a plate of 59 metal cells", [`BB${"s".repeat(59)}`], [1, 0]],
  ["a plate of 60 behind a switch", [`BBSS${"s".repeat(60)}`], [1, 1, "structure 60"]],
  ["a plate that no power reaches", [`BB..${"s".repeat(60)}`], [1, 0]],
])("%s", (_, rows, expected) => {
  expect(verdict(rows)).toEqual(expected);
});

test("wires and metal alone are no circuit; too many devices are one, but stay unchecked", () => {
  expect(checkCircuit(sheet("rrtsf"))).toBe(NO_CIRCUIT);
  // Lamps in every other column never touch, so each is its own device: 8002 columns give 4001,
  // one over the limit of 4000. Clearing the first leaves exactly 4000, which still passes.
  const lamps = newGrid(2 * MOST_PARTS + 2, 1, 0.001);
  const [lamp] = sheet("L").data;
  for (let col = 0; col < lamps.w; col += 2) lamps.data[col] = lamp;
  expect(checkCircuit(lamps)).toMatchObject({ tooLarge: true, overlay: null, graph: null });
  lamps.data[0] = 0;
  expect(checkCircuit(lamps).tooLarge).toBe(false);
});

/** The colours of a row of the overlay, counted from the top. */
function overlayRow(rows: readonly string[], row: number): string[] {
  const { overlay } = checkCircuit(sheet(...rows));
  const width = rows[0].length;
  return Array.from({ length: width }, (_, col) => {
    const start = 4 * (width * row + col);
    return overlay?.subarray(start, start + 4).join() ?? "";
  });
}

test("the overlay colours live and switched nets, what gets nothing, and every device that is warned of", () => {
  const live = "80,255,200,200";
  const warned = "255,70,60,220";
  const clear = "0,0,0,0";
  const rows = ["BBrSSbhh.rLL", "pp.........."];
  expect(overlayRow(rows, 0)).toEqual([
    ...[live, live, live, "255,215,90,170", "255,215,90,170", "255,190,70,170", "255,140,60,170", "255,140,60,170"],
    ...[clear, "120,140,160,110", warned, warned],
  ]);
  expect(new Set(overlayRow(rows, 1))).toEqual(new Set([clear]));
});

// The three laser cells centre on column 2, and the muzzle search stops at 1.5, where 3.5 rounds
// to column 4. Odd steps are painted, so the first dot is at 2 + 1.5 + 1 = 4.5, rounded to 5. Step
// 23 paints column 27, the last dot of 24 steps; with 6 free cells the sheet ends after column 9.
test.each([
  [30, [5, 7, 9, 11, 13, 15, 17, 19, 21, 23, 25, 27]],
  [6, [5, 7, 9]],
])("a laser with %d free cells ahead shows where it points", (free, dotted) => {
  const colours = overlayRow([`BWWW${".".repeat(free)}`], 0);
  expect([...colours.keys()].filter((col) => colours[col] === "255,70,70,230")).toEqual(dotted);
});
