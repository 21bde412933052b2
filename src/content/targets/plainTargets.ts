// Targets of plain matter: plates, stacks of layers, blocks, filled cells, and sections made of rectangles.
import { mm } from "../../scene/geometry";
import { blockTarget, cartridgeStack, customTarget, layeredTarget, plateTarget, rectMm } from "./makers";
import type { TargetDef, TargetLayer } from "./model";

/**
 * The thickness stands before the material and the plate's other extent after it: steel3 is 3 mm
 * by 120 mm, rha100 is 100 mm by 400 mm. The thickness is written by hand in the id, the name and
 * the mm() call, and nothing here compares the three, so change them together. An id is also the
 * key for lookups, and getTarget throws for one that it does not know, so a renamed plate is lost
 * to whatever still asks for the old id. The description may be left out, as in steel12 and rha50.
 */
const PLATES: readonly TargetDef[] = [
  plateTarget("steel3", "Mild steel plate 3 mm", mm(3), "steel_mild", mm(120), {
    tags: ["armour", "steel"],
    description: "Thin sheet metal: it slows a pistol bullet, but does not stop it.",
  }),
  plateTarget("steel6", "Mild steel plate 6 mm", mm(6), "steel_mild", mm(160), {
    tags: ["armour", "steel"],
    description: "Stops a pistol, but not a rifle.",
  }),
  plateTarget("steel12", "Mild steel plate 12 mm", mm(12), "steel_mild", mm(180), { tags: ["armour", "steel"] }),
  plateTarget("rha25", "RHA 25 mm", mm(25), "steel_rha", mm(220), {
    tags: ["armour", "steel"],
    description: "The side armour of a light tank.",
  }),
  plateTarget("rha50", "RHA 50 mm", mm(50), "steel_rha", mm(280), { tags: ["armour", "steel"] }),
  plateTarget("rha100", "RHA 100 mm", mm(100), "steel_rha", mm(400), {
    tags: ["armour", "steel"],
    description: "As thick as the front of a wartime heavy tank.",
  }),
  plateTarget("hha12", "High-hardness steel 12 mm", mm(12), "steel_hha", mm(200), {
    tags: ["armour", "steel"],
    description: "Hard enough to break bullets, and hard enough to crack.",
  }),
  plateTarget("al25", "Aluminium 5083 25 mm", mm(25), "al_5083", mm(220), {
    tags: ["armour", "metal"],
    description: "The hull of a light armoured carrier.",
  }),
  plateTarget("titanium20", "Titanium 20 mm", mm(20), "titanium", mm(200), { tags: ["armour", "metal"] }),
  plateTarget("copper20", "Copper 20 mm", mm(20), "copper", mm(180), {
    tags: ["armour", "metal"],
    description: "Soft metal that flows round the shot instead of breaking.",
  }),
  plateTarget("lead30", "Lead 30 mm", mm(30), "lead", mm(180), {
    tags: ["armour", "metal"],
    description: "The softest of the metals, and a heavy one.",
  }),
  plateTarget("glass6", "Glass 6 mm", mm(6), "glass", mm(150), {
    tags: ["structures", "brittle"],
    description: "An ordinary window pane.",
  }),
  plateTarget("gold50", "Gold slab 50 mm", mm(50), "gold", mm(200), {
    tags: ["armour", "metal"],
    description: "Soft, very heavy, and no bargain as armour.",
  }),
  plateTarget("diamond30", "Diamond plate 30 mm", mm(30), "diamond", mm(200), {
    tags: ["armour", "brittle"],
    description: "Nothing is harder, yet it shatters.",
  }),
  plateTarget("varnium100", "Varnium plate 100 mm", mm(100), "varnium", mm(400), {
    tags: ["armour", "steel"],
    description: "An invented metal that hardly anything gets through.",
  }),
  plateTarget("kinetium50", "Kinetium plate 50 mm", mm(50), "kinetium", mm(400), {
    tags: ["armour", "exotic"],
    description: "Soaks up the blow, then throws it back.",
  }),
];

/** Thin steel walls round a filling that is free to move. */
function filledCell(filling: string, label: string): TargetLayer[] {
  // One object serves as both the first and the last layer, so code that changed one of them in
  // place would change the other too. Only the filling carries welded: false; without the flag it
  // would be treated like the layers that do not give it. The depth comes to 2 + 220 + 2 = 224 mm.
  // The fuel, water and napalm tanks take their layers from here, so a new wall thickness alters
  // all three at once.
  const wall = { thickness: mm(2), material: "steel_mild", label: "parede" };
  return [wall, { thickness: mm(220), material: filling, label, welded: false }, wall];
}

/**
 * Layers are listed from the side that the shot meets first, so their order is part of the design:
 * with the two layers of ceramic_backed swapped, the fibre would be hit before the alumina. A gap
 * belongs to the layer behind the air, not to the one before it. The spaced target is thus 25 + 60
 * + 40 = 125 mm deep, and the car door 0.8 + 70 + 0.8 = 71.6 mm. Layers without a gap follow each
 * other directly, as in composite_armor with 15 + 12 + 10 + 20 = 57 mm. The size after the list is
 * the extent across the layers.
 */
const LAMINATES: readonly TargetDef[] = [
  layeredTarget(
    "laminated_glass",
    "Laminated glass",
    [
      { thickness: mm(3), material: "glass", label: "vidro" },
      { thickness: mm(1.5), material: "polycarbonate", label: "interlayer" },
      { thickness: mm(3), material: "glass", label: "vidro" },
    ],
    mm(150),
    {
      tags: ["structures", "brittle"],
      description: "Two panes with a plastic layer between them: they crack, but stay in one piece.",
    },
  ),
  layeredTarget(
    "ceramic_backed",
    "Ceramic + UHMWPE",
    [
      { thickness: mm(8), material: "alumina", label: "alumina" },
      { thickness: mm(12), material: "uhmwpe", label: "respaldo" },
    ],
    mm(140),
    {
      tags: ["armour", "composite"],
      description: "The ceramic breaks the bullet, and the fibre behind it catches the pieces.",
    },
  ),
  layeredTarget(
    "composite_armor",
    "Composite armour",
    [
      { thickness: mm(15), material: "steel_rha" },
      { thickness: mm(12), material: "sic", label: "cerâmica" },
      { thickness: mm(10), material: "aramid", label: "aramida" },
      { thickness: mm(20), material: "steel_rha" },
    ],
    mm(260),
    { tags: ["armour", "composite"], description: "Steel, ceramic, aramid, and steel once more for what is left." },
  ),
  layeredTarget(
    "spaced",
    "Spaced armour",
    [
      { thickness: mm(25), material: "steel_rha" },
      { thickness: mm(40), material: "steel_rha", gap: mm(60) },
    ],
    mm(320),
    {
      tags: ["armour", "spaced"],
      description: "The first plate disturbs the shot, and the gap gives it room to tumble.",
    },
  ),
  layeredTarget(
    "car_door",
    "Car door",
    [
      { thickness: mm(0.8), material: "steel_mild", label: "chapa externa" },
      { thickness: mm(0.8), material: "steel_mild", label: "chapa interna", gap: mm(70) },
    ],
    mm(200),
    { tags: ["structures"], description: "Two thin sheets with air between them: cover in films only." },
  ),
  layeredTarget(
    "sandbag_wall",
    "Sandbag wall",
    [
      { thickness: mm(1), material: "fiberglass", label: "saco" },
      { thickness: mm(200), material: "sand", label: "areia" },
      { thickness: mm(1), material: "fiberglass", label: "saco" },
    ],
    mm(300),
    { tags: ["structures"], description: "Loose sand soaks up what would go straight through wood." },
  ),
  layeredTarget(
    "vest",
    "Vest over a torso",
    [
      { thickness: mm(6), material: "aramid", label: "aramida" },
      { thickness: mm(8), material: "alumina", label: "placa" },
      { thickness: mm(6), material: "uhmwpe", label: "respaldo" },
      { thickness: mm(150), material: "gelatin", label: "gelatina" },
    ],
    mm(220),
    { tags: ["bodies", "composite"], description: "Ceramic and fibre over a chest of gelatin." },
  ),
];

/**
 * Both sizes come before the material here, unlike in plateTarget, where the material stands
 * between them. The first is the thickness that the id and the name repeat, the second the other
 * extent: gelatin300 is 300 mm thick and 220 mm across. Two lengths side by side can be swapped
 * without a type error, and for soil300, with 300 mm both ways, a swap would not even show. The
 * brick wall and the gelatin name their anchoring; the other blocks leave it to blockTarget.
 */
const BLOCKS: readonly TargetDef[] = [
  blockTarget("concrete150", "Concrete 150 mm", mm(150), mm(260), "concrete", {
    tags: ["structures", "construction"],
    description: "A thin bunker wall without reinforcement.",
  }),
  blockTarget("brick200", "Brick wall 200 mm", mm(200), mm(280), "brick", {
    anchoring: "edges",
    tags: ["structures", "construction"],
  }),
  blockTarget("granite300", "Granite 300 mm", mm(300), mm(400), "granite", {
    tags: ["structures", "construction"],
    description: "A block of solid rock.",
  }),
  blockTarget("wood200", "Oak log 200 mm", mm(200), mm(220), "wood_oak", { tags: ["structures", "organic"] }),
  blockTarget("ice120", "Ice block 120 mm", mm(120), mm(200), "ice", {
    tags: ["structures", "brittle"],
    description: "One hit, and it cracks right through.",
  }),
  blockTarget("gelatin300", "Ballistic gelatin 300 mm", mm(300), mm(220), "gelatin", {
    anchoring: "base",
    tags: ["bodies", "test"],
    description: "The standard block of wound tests.",
  }),
  blockTarget("soil300", "Compacted soil 300 mm", mm(300), mm(300), "soil", { tags: ["structures", "construction"] }),
];

/**
 * The reactive block lists its layers itself, since its explosive lies between hard plates and
 * carries no welded: false as the tank fillings do. Its first three layers touch and make 3 + 12 +
 * 3 = 18 mm; the gap on the last one then puts 80 mm of air before the 50 mm of RHA, 148 mm in
 * all. The tanks pass filledCell a material id first and a label second. The two happen to be
 * equal for diesel and napalm, but not for water, so keep their order.
 */
const FILLED_CELLS: readonly TargetDef[] = [
  layeredTarget(
    "era_block",
    "Reactive armour over RHA",
    [
      { thickness: mm(3), material: "steel_hha", label: "placa externa" },
      { thickness: mm(12), material: "era_explosive", label: "explosivo" },
      { thickness: mm(3), material: "steel_hha", label: "placa interna" },
      { thickness: mm(50), material: "steel_rha", label: "armour", gap: mm(80) },
    ],
    mm(300),
    { tags: ["armour", "reactive"], description: "Explosive between two hard plates, in front of 50 mm of RHA." },
  ),
  layeredTarget("fuel_cell", "Fuel tank", filledCell("diesel", "diesel"), mm(260), {
    tags: ["internal"],
    description: "Diesel in thin steel walls: it leaks first and burns later.",
  }),
  layeredTarget("water_cell", "Water tank", filledCell("water", "água"), mm(260), {
    tags: ["internal"],
    description: "Water has nowhere to go, so the hit bursts the tank from inside.",
  }),
  layeredTarget("napalm_cell", "Napalm tank", filledCell("napalm", "napalm"), mm(260), {
    tags: ["internal"],
    description: "What runs out sticks to everything, and burns there.",
  }),
];

/**
 * Later shapes cover earlier ones, so containers come before their contents: the vehicle's diesel,
 * 248 by 148 mm, lies over a steel tank of 260 by 160 and leaves walls of 6 mm. Drawn the other
 * way round, the steel would hide the fuel. rectMm takes bare millimetres, centre first and then
 * size, while cartridgeStack wants mm() values. Positions depend on sizes: the C-4 starts at 10 -
 * 60 = -50, just where the initiator ends, at -58 + 8 = -50. Widen either one without moving it,
 * and they overlap.
 */
const SECTIONS: readonly TargetDef[] = [
  customTarget(
    "ammo_rack",
    "Ammunition rack",
    [
      rectMm(-95, 0, 10, 300, "steel_rha", "armour"),
      rectMm(20, 0, 150, 280, "empty", "compartimento"),
      ...cartridgeStack(mm(20), mm(-100), 5, mm(50), mm(130), mm(34)),
      rectMm(95, 0, 6, 300, "steel_mild", "painel de alívio", false),
    ],
    {
      tags: ["internal"],
      description:
        "Five rounds between an armour plate and a loose blow-out panel. Hit one hard, and the rounds cook off; the panel lets the fire out.",
    },
  ),
  customTarget(
    "primed_charge",
    "Primed charge",
    [rectMm(10, 0, 120, 200, "c4", "carga de C-4"), rectMm(-58, 0, 16, 90, "primer_poly", "iniciador")],
    {
      tags: ["internal"],
      description:
        "A block of C-4 with a strip of polymer initiator on its face. Hit the strip: it lights where plain C-4 does not, and takes the whole block with it.",
    },
  ),
  customTarget(
    "vehicle_side",
    "Vehicle in section",
    [
      rectMm(-440, 0, 25, 520, "steel_rha", "casco frontal"),
      rectMm(440, 0, 15, 520, "steel_rha", "casco traseiro"),
      rectMm(0, 255, 900, 12, "steel_rha", "teto"),
      rectMm(0, -255, 900, 12, "steel_rha", "piso"),
      rectMm(0, 0, 850, 490, "empty", "interior"),
      rectMm(-250, -60, 180, 220, "empty", "tripulação"),
      rectMm(300, -40, 230, 280, "cast_iron", "motor"),
      rectMm(60, 140, 260, 160, "steel_mild", "tank"),
      rectMm(60, 140, 248, 148, "diesel", "combustível", false),
      rectMm(-40, -150, 220, 130, "steel_mild", "paneleiro"),
      ...cartridgeStack(mm(-40), mm(-190), 3, mm(42), mm(150), mm(30)),
    ],
    {
      anchoring: "base",
      bending: 8,
      tags: ["vehicles"],
      description:
        "A simple carrier, cut open: room for the crew behind the front plate, then the rounds, the fuel tank and the engine. What goes wrong depends on how far the shot gets.",
    },
  ),
];

/** Left out of the lists. */
export const BUNKER = customTarget(
  "bunker",
  "Concrete bunker",
  [
    rectMm(-250, 0, 100, 500, "concrete", "parede"),
    rectMm(-250, 0, 12, 430, "steel_mild", "vergalhão"),
    rectMm(150, 0, 500, 430, "empty", "interior"),
    rectMm(360, -120, 140, 160, "steel_mild", "armário"),
    rectMm(360, -120, 128, 148, "black_powder", "pólvora"),
  ],
  {
    anchoring: "block",
    unlisted: true,
    tags: ["structures", "construction"],
    description: "A plain concrete wall with a steel bar in it, and behind it a cabinet full of black powder.",
  },
);

/**
 * The groups follow one another in this order, and a new group reaches the list only when it is
 * spread here as well. BUNKER stays out and is exported by itself. Its unlisted flag would not be
 * enough to hide it among built-in targets, because allTargets checks that flag for the user's
 * targets only. Ids must be unique across the groups: nothing here checks them, and a map built by
 * id, like the one in the registry, keeps just the last of two equal ones.
 */
export const PLAIN_TARGETS: readonly TargetDef[] = [...PLATES, ...LAMINATES, ...BLOCKS, ...FILLED_CELLS, ...SECTIONS];
