// The ready-made experiments, in the order in which they are offered.
import { degToRad } from "../scene/geometry";
import type { Composition, ShotPlacement, TargetPlacement } from "../scene/sceneTypes";
import { defaultShot } from "./placement";
import { getProjectile } from "./projectiles/registry";
import { DEFAULT_QUALITY } from "./quality";
import { getTarget } from "./targets/registry";

/**
 * Both builders, experimentFromSpec and staged, fall back on this, and no entry of the list sets a
 * seed of its own. A new value here therefore changes the seed of every ready-made experiment at
 * once, and what was checked against their texts should be looked at again.
 */
const DEFAULT_SEED = 7;

/**
 * The part that a finished experiment, a spec and the input of staged() have in common. Both
 * builders copy these strings unchanged and keep them out of the composition, so rewording a text
 * can't change a scene.
 */
interface ExperimentTexts {
  /**
   * The key for getExperiment, and it must be unique in the list: the search stops at the first
   * match, so a later entry with the same id could never be reached by it.
   */
  readonly id: string;
  /** English title. */
  readonly name: string;
  /** What to look at during the run, in English. No screen shows it: whoever changes the scene or the physics checks it. */
  readonly whatToWatch: string;
}

/**
 * The finished form, whichever builder made it. Callers can't tell a spec from a staged scene any
 * more: shorthand such as nearer, obliquity or the number of shots has been worked into the places
 * and angles of comp by then.
 */
interface Experiment extends ExperimentTexts {
  /** Found by its id, but not offered. */
  readonly unlisted?: true;
  /**
   * Targets and shots stand in here by id and place, not as the definitions themselves. Whoever
   * wants to run it has to compose it into a scene first, as the tests do with composeScene.
   */
  readonly comp: Composition;
}

/** One target at the origin, and shots at its aim point. */
interface ExperimentSpec extends ExperimentTexts {
  /**
   * A plain boolean here, but only true or absent in the finished experiment: false is dropped on
   * the way, so it means the same as leaving the field out.
   */
  readonly unlisted?: boolean;
  /**
   * An id from the registry of targets, looked up as soon as the spec is built. For the entries of
   * the list this happens while the module loads, not when somebody picks the experiment.
   */
  readonly target: string;
  /**
   * Needed even if nothing is fired, because the projectile is looked up before the shots are
   * counted. The experiment nuke_subcritical has 0 shots and still has to name a known one; its
   * composition doesn't mention it.
   */
  readonly projectile: string;
  /**
   * The name of a preset, passed on as it is without a check here; DEFAULT_QUALITY if it isn't
   * told. It doesn't depend on the budget: scifi_acid_plate, a staged scene, sets 6000 particles
   * and keeps the default quality.
   */
  readonly quality?: string;
  /** Number of shots; one if it isn't told. */
  readonly shots?: number;
  /** m/s; the projectile's own if it isn't told. */
  readonly speed?: number;
  /** Moves the start of the shots this much nearer to the target, m; negative: further away. */
  readonly nearer?: number;
  /** Turns the target under the line of fire, degrees. */
  readonly obliquity?: number;
  /** Particles. */
  readonly budget?: number;
  /**
   * Goes into the composition; DEFAULT_SEED if it isn't told. As the fallback uses ??, a seed of 0
   * counts as given and is kept.
   */
  readonly seed?: number;
}

/**
 * Turns the short form into a full composition: looks up both definitions, lets defaultShot aim
 * each shot, then shifts the starts along x and sets the speeds. The target always stands at the
 * origin, so a scene with several targets needs withTargets afterwards, or staged() from the
 * start. Nothing outside is changed, and the same spec gives the same places again, which lets the
 * tests compare two variants of one spec.
 */
export function experimentFromSpec(spec: ExperimentSpec): Experiment {
  // A default of 0 for nearer and obliquity leaves the place and the angle as they are, so no
  // later step has to ask whether they were given. The budget has no default on purpose of the
  // step below: undefined has to stay recognisable there, so that the field can be left out.
  const { id, name, whatToWatch, nearer = 0, obliquity = 0, budget } = spec;
  // The whole definition is needed and not just the id, because defaultShot works out the aim from
  // it. The id is read back from it for the placement further down.
  const target = getTarget(spec.target);
  // Used twice for each shot: defaultShot starts from it, and its length in params sets the
  // distance between the rounds of a burst.
  const projectile = getProjectile(spec.projectile);
  // The operator ?? matters here: 0 shots is a real choice and gives an empty list, while || would
  // turn it into one shot. The index n starts at 0, so the first round keeps its usual place apart
  // from nearer. With 3 shots, n is 0, 1 and 2, and the rounds start 0, 2.2 and 4.4 lengths of the
  // projectile further back, which leaves a gap of 1.2 lengths between one round and the next.
  const shots = Array.from({ length: spec.shots ?? 1 }, (_, n): ShotPlacement => {
    // The index lets defaultShot spread a burst in height: for three rounds at steel6 the second
    // starts 12% of the plate's height above the first, and the third as much below it. Only x is
    // shifted afterwards, so this spread survives. The target goes in without the obliquity, so
    // turning a plate doesn't move the line of fire.
    const shot = defaultShot(target, projectile, n);
    // A burst flies in a row.
    const x = shot.x + nearer - n * 2.2 * projectile.params.length;
    // The spread comes first, so that x and speed replace those of the default shot while its
    // other fields stay. The shift and the speed are independent: a faster round starts at the
    // same place and simply arrives sooner. A speed in the spec holds for all the rounds of a
    // burst, as in 120 m/s for the ball of the experiment "glass".
    return { ...shot, x, speed: spec.speed ?? shot.speed };
  });
  // The optional fields are spread in so that they are missing altogether when they aren't wanted:
  // spreading undefined or false adds no key. An experiment without a budget thus has no budget
  // field, rather than one that holds undefined. The budget is compared with undefined and not
  // tested for truth, so even 0 would be passed on. The obliquity is in degrees in the spec and
  // becomes radians here: 65 for the ricochet gives about 1.134.
  return {
    id,
    name,
    whatToWatch,
    ...(spec.unlisted && { unlisted: true }),
    comp: {
      targets: [{ targetId: target.id, x: 0, y: 0, rotation: degToRad(obliquity) }],
      shots,
      quality: spec.quality ?? DEFAULT_QUALITY,
      ...(budget !== undefined && { budget }),
      seed: spec.seed ?? DEFAULT_SEED,
      gravity: true,
    },
  };
}

/** An experiment whose targets and shots all have their own places. */
function staged({ id, name, whatToWatch, ...stage }: ExperimentTexts & Partial<Composition>): Experiment {
  // A complete composition with nothing in it, so that a staged scene has to tell only what
  // differs. Without shots the list stays empty, as for elec_fuse, which lives from its circuits
  // alone. There is no budget among the defaults: it is absent unless the scene gives one. It is
  // made anew for each call, so no two experiments share these empty lists.
  const empty = { targets: [], shots: [], quality: DEFAULT_QUALITY, seed: DEFAULT_SEED, gravity: true };
  // Fields of the scene win because they are spread last, and each replaces the default as a
  // whole: gravity: false switches it off, and a list of targets isn't merged with anything. A
  // field given as undefined would also win, so leave it out instead. No unlisted is returned,
  // which means that whatever is built here is offered.
  return { id, name, whatToWatch, comp: { ...empty, ...stage } };
}

/**
 * For an experiment that is aimed like a simple one but has more things standing round it. The
 * shots are already placed when the others join, so these have no influence on the aim, even if
 * one of them stands in the way. The gun-type device goes from 1 target to 5 like this. The budget
 * isn't raised for the additions: the spec has to allow for them, as its 34 000 particles must
 * serve all five.
 */
function withTargets(experiment: Experiment, more: readonly TargetPlacement[]): Experiment {
  // Only the composition is taken apart; texts and a possible unlisted flag are carried over by
  // the spread below.
  const { comp } = experiment;
  // New objects and a new list are made at each level that changes, so the experiment passed in
  // keeps its own targets. The additions come after the first target, which stays at index 0. The
  // shots are not copied: both experiments refer to the same list, so it must not be altered in
  // place.
  return { ...experiment, comp: { ...comp, targets: [...comp.targets, ...more] } };
}

/** Metres and radians; an unknown id stops the start. */
function placed(targetId: string, x: number, y: number, rotation = 0): TargetPlacement {
  // The id is read back from the definition instead of being used directly, because the lookup is
  // the check: a misspelt id shows up while the list is being built, not when the scene is opened.
  // Unlike obliquity in a spec, the rotation is already in radians: the two plates of
  // scifi_acid_plate lie flat with Math.PI / 2, a quarter turn.
  return { targetId: getTarget(targetId).id, x, y, rotation };
}

/** Metres and m/s, along x unless told otherwise; an unknown id stops the start. */
function flying(
  projectileId: string,
  x: number,
  y: number,
  speed: number,
  turn: Pick<Partial<ShotPlacement>, "angle" | "spin"> = {},
): ShotPlacement {
  // Nothing is aimed or filled in from the projectile here: place and speed are just what the
  // caller says, so moving a target means moving its shots by hand. The turn is spread after
  // angle: 0 and so replaces it: acid_pour starts at a height of 1.5 m with -Math.PI / 2 and goes
  // straight down. Spin is absent unless it is given, as the -9 of the laser shell.
  return { projectileId: getProjectile(projectileId).id, x, y, speed, angle: 0, ...turn };
}

/** The first one opens with the program. */
export const EXPERIMENTS: readonly Experiment[] = [
  experimentFromSpec({
    id: "tiger_vs_t34",
    name: "T-34-85 against the front of a Tiger",
    whatToWatch: "A hundred millimetres of upright steel and no slope: see what is left of the shell behind the plate.",
    target: "tiger_i",
    projectile: "apcbc_85_br365",
  }),
  experimentFromSpec({
    id: "tiger_vs_sherman",
    name: "Tiger against a Sherman",
    whatToWatch: "The slope is meant to turn the shell aside: watch whether it glances off or digs in.",
    target: "sherman_m4a3",
    projectile: "apcbc_88_pzgr39",
  }),
  experimentFromSpec({
    id: "sherman_vs_panther",
    name: "Sherman against a Panther",
    whatToWatch: "The slope makes 80 mm of steel count for far more: watch the nose of the shell as it turns.",
    target: "panther_g",
    projectile: "apcbc_76_m62",
  }),
  experimentFromSpec({
    id: "panther_vs_is2",
    name: "Panther against an IS-2",
    whatToWatch: "The front is cast steel, 120 mm at 60°: see how deep the shell gets, and which way it leaves.",
    target: "is2",
    projectile: "apcbc_75_kwk42",
  }),
  experimentFromSpec({
    id: "apcr_panther",
    name: "Tungsten core against a Panther",
    whatToWatch: "The mild steel body stays outside: see whether the small hard core bites or glances off.",
    target: "panther_g",
    projectile: "apcr_75",
  }),
  experimentFromSpec({
    id: "panzerfaust_t34",
    name: "Panzerfaust against a T-34",
    whatToWatch:
      "Slope does little against a jet of copper: watch how much of it gets through, and what it meets behind the plate.",
    target: "t34_85",
    projectile: "panzerfaust",
  }),
  experimentFromSpec({
    id: "rpg7_vs_t72",
    name: "RPG-7 against a T-72",
    whatToWatch:
      "The cone folds into a jet when the charge goes off: see how far it gets through steel, fibreglass and steel.",
    target: "t72",
    projectile: "rpg7_full",
  }),
  experimentFromSpec({
    id: "rpg7_vs_era",
    name: "RPG-7 against reactive armour",
    whatToWatch:
      "The jet sets off the bricks, and their plates fly through it: compare with the same grenade on bare armour.",
    target: "t72_era",
    projectile: "rpg7_full",
  }),
  experimentFromSpec({
    id: "rpg_vs_t72",
    name: "RPG-7 jet against a T-72",
    whatToWatch: "Only the jet, without the grenade round it: watch its tip wear away in the sandwich of the glacis.",
    target: "t72",
    projectile: "rpg7",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "rpg_vs_era",
    name: "RPG-7 jet against reactive armour",
    whatToWatch: "Only the jet, without the grenade round it: watch the plates of the bricks cut it to pieces.",
    target: "t72_era",
    projectile: "rpg7",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "javelin_vs_era",
    name: "Javelin against reactive armour",
    whatToWatch:
      "Two charges, one after the other: the small one spends the bricks, and the main jet finds the way free.",
    target: "t72_era",
    projectile: "javelin_full",
  }),
  experimentFromSpec({
    id: "dart_vs_abrams",
    name: "Uranium dart against an Abrams",
    whatToWatch: "The dart loses length in every layer: see in which one it ends.",
    target: "m1a2",
    projectile: "apfsds_120_m829a3",
  }),
  experimentFromSpec({
    id: "dart_vs_leopard",
    name: "Tungsten dart against a Leopard 2A6",
    whatToWatch: "Each of the spaced plates takes a piece of the dart: see what is left of it at the main armour.",
    target: "leopard2a6",
    projectile: "apfsds_120_dm63",
  }),
  experimentFromSpec({
    id: "mango_vs_challenger",
    name: "Mango against a Challenger 2",
    whatToWatch:
      "The dart hits the long glacis at a flat angle: watch the ceramic shatter under it and throw it upward.",
    target: "challenger2",
    projectile: "apfsds_125_3bm42",
  }),
  experimentFromSpec({
    id: "hesh_vs_t55",
    name: "HESH against a T-55",
    whatToWatch:
      "The charge goes off flat on the armour and makes no hole. Look at the inner face of the plate, not at the outer one.",
    target: "t55",
    projectile: "hesh_120_l31",
  }),
  experimentFromSpec({
    id: "heat_vs_m103",
    name: "120 mm HEAT against an M103",
    whatToWatch: "More than 250 mm of cast steel against one thin jet: watch what follows it through the hole.",
    target: "m103",
    projectile: "heat_mp_120_full",
  }),
  experimentFromSpec({
    id: "bradley_vs_bmp",
    name: "Bradley against a BMP-1",
    whatToWatch: "Three shots in a row: see which of them get through the slope, and where their pieces go.",
    target: "bmp1",
    projectile: "apds_25_m791",
    shots: 3,
    nearer: -0.4,
  }),
  experimentFromSpec({
    id: "fifty_vs_m113",
    name: ".50 against an M113",
    whatToWatch: "Two layers of aluminium against a heavy bullet: see which of them stops it.",
    target: "m113",
    projectile: "50bmg",
    nearer: -0.15,
  }),
  experimentFromSpec({
    id: "rifle_steel",
    name: "7.62×39 × mild steel 6 mm",
    whatToWatch: "The plate bulges before it tears: watch the back, where the bulge bursts open.",
    target: "steel6",
    projectile: "762x39",
  }),
  experimentFromSpec({
    id: "pistol_thin",
    name: "9 mm × 3 mm plate",
    whatToWatch: "Thin sheet against a soft bullet: compare how much both of them bend.",
    target: "steel3",
    projectile: "9mm_fmj",
  }),
  experimentFromSpec({
    id: "ap_vs_ball",
    name: "Armour-piercing × RHA 25 mm",
    whatToWatch: "The jacket stays on the face of the plate: see how deep the hard core bites.",
    target: "rha25",
    projectile: "762_api",
  }),
  experimentFromSpec({
    id: "ricochet",
    name: "Rifle at 65° against hard steel",
    whatToWatch: "At this angle the bullet slides instead of biting: watch where its pieces go.",
    target: "hha12",
    projectile: "762x51",
    obliquity: 65,
  }),
  experimentFromSpec({
    id: "glass",
    name: "Steel ball × glass",
    whatToWatch: "The glass breaks before the ball is through: watch the splinters fly ahead of it.",
    target: "glass6",
    projectile: "ball_bearing",
    speed: 120,
    unlisted: true,
  }),
  experimentFromSpec({
    id: "vest",
    name: "Armour-piercing × body armour",
    whatToWatch: "The hard core breaks the ceramic and goes on: see how wide the blow opens the gelatin behind it.",
    target: "vest",
    projectile: "762_api",
  }),
  experimentFromSpec({
    id: "dart_rha",
    name: "Tungsten dart × RHA 100 mm",
    whatToWatch: "The dart wears away from the tip while it digs: compare its length before and after.",
    target: "rha100",
    projectile: "apfsds_120",
    nearer: 0.8,
  }),
  experimentFromSpec({
    id: "spaced",
    name: "Tungsten dart × spaced armour",
    whatToWatch: "The gap spoils a jet, but not a dart: watch how straight it meets the second plate.",
    target: "spaced",
    projectile: "apfsds_120",
    nearer: 0.8,
  }),
  experimentFromSpec({
    id: "composite",
    name: ".50 × composite armour",
    whatToWatch:
      "Each layer has its own task: steel slows, ceramic breaks, aramid catches. See how many this bullet needs.",
    target: "composite_armor",
    projectile: "50bmg",
  }),
  experimentFromSpec({
    id: "gelatin",
    name: "9 mm hollow point × gelatin",
    whatToWatch: "The bullet leaves a cavity about twice as wide as itself: watch it grow and close again.",
    target: "gelatin300",
    projectile: "9mm_jhp",
  }),
  experimentFromSpec({
    id: "concrete",
    name: "Rifle × concrete",
    whatToWatch: "A crater in front and no hole behind: watch the concrete crumble round the bullet.",
    target: "concrete150",
    projectile: "762x51",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "ice",
    name: "Steel ball × ice",
    whatToWatch: "One hit is enough: watch the whole block go to pieces.",
    target: "ice120",
    projectile: "steel_ball_20",
    speed: 180,
    unlisted: true,
  }),
  experimentFromSpec({
    id: "wood",
    name: "Rifle × oak log",
    whatToWatch: "The wood splits along the grain and holds on to the bullet: see how far it gets.",
    target: "wood200",
    projectile: "762x51",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "meteor",
    name: "Meteorite × granite",
    whatToWatch: "At 4 km/s both rocks behave like liquids: watch the crater, not the meteorite.",
    target: "granite300",
    projectile: "meteor",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "burst",
    name: "Burst of three × steel 6 mm",
    whatToWatch: "Three bullets hit one plate in three places: see whether the last one has it easier.",
    target: "steel6",
    projectile: "762x39",
    shots: 3,
  }),
  experimentFromSpec({
    id: "cannonball",
    name: "Cannonball × brick wall",
    whatToWatch:
      "The ball has no charge, only its weight: watch the back of the wall give way before the ball is through.",
    target: "brick200",
    projectile: "cannonball",
  }),
  experimentFromSpec({
    id: "hammer",
    name: "Sledgehammer × glass",
    whatToWatch: "Slow and heavy does it as well: watch the first crack start where the steel touches.",
    target: "glass6",
    projectile: "hammer",
    speed: 20,
    unlisted: true,
  }),
  experimentFromSpec({
    id: "sandbags",
    name: "Rifle × sandbags",
    whatToWatch: "The sand takes the bullet's speed, grain by grain: watch the blow spread until the bags burst.",
    target: "sandbag_wall",
    projectile: "762x51",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "railgun",
    name: "Railgun × RHA 100 mm",
    whatToWatch: "At 2.5 km/s strength hardly counts: watch the slug and the plate turn each other inside out.",
    target: "rha100",
    projectile: "railgun",
  }),
  experimentFromSpec({
    id: "era",
    name: "Tungsten dart × reactive armour",
    whatToWatch: "The explosive throws its plates at the dart: see how little a heavy rod cares.",
    target: "era_block",
    projectile: "apfsds_120",
    nearer: 0.8,
  }),
  experimentFromSpec({
    id: "fuel",
    name: "Armour-piercing × fuel tank",
    whatToWatch: "The tank bursts at the back: see whether the diesel meets anything hot enough to light it.",
    target: "fuel_cell",
    projectile: "762_api",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "water",
    name: "Rifle × water tank",
    whatToWatch: "Water has nowhere to go: watch the walls bulge before the bullet is through.",
    target: "water_cell",
    projectile: "762x51",
  }),
  experimentFromSpec({
    id: "ammo",
    name: "14.5 mm × ammunition rack",
    whatToWatch: "One hard hit, and a round goes off. Watch the loose panel let the blast out.",
    target: "ammo_rack",
    projectile: "145_api",
    speed: 1160,
  }),
  experimentFromSpec({
    id: "primer",
    name: "9 mm × primed charge",
    whatToWatch: "The strip lights where plain explosive would not: watch the front run from it into the block.",
    target: "primed_charge",
    projectile: "9mm_fmj",
  }),
  experimentFromSpec({
    id: "dart_vs_humvee",
    name: "Tungsten dart × Humvee",
    whatToWatch: "Armoured glass stops rifles, not this: follow the dart through the cabin.",
    target: "humvee_m1151",
    projectile: "apfsds_120",
  }),
  experimentFromSpec({
    id: "he_pickup",
    name: "30 mm HE shell × pickup",
    whatToWatch: "The shell bursts on the windscreen: watch glass and splinters cross the cabin.",
    target: "pickup_midsize",
    projectile: "he_shell",
  }),
  experimentFromSpec({
    id: "vehicle",
    name: "Tungsten dart × vehicle in section",
    whatToWatch: "The dart goes on for as long as there is something to hit: count what it passes on the way.",
    target: "vehicle_side",
    projectile: "apfsds_120",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "he_vehicle",
    name: "30 mm HE shell × vehicle in section",
    whatToWatch: "The shell bursts on the front plate: see what reaches the crew's room and what stays outside.",
    target: "vehicle_side",
    projectile: "he_shell",
    unlisted: true,
  }),
  experimentFromSpec({
    id: "gustav_casemate",
    name: "Gustav × gun casemate",
    whatToWatch: "Seven tonnes against two metres of concrete: the fuze waits until the shell is in the wall.",
    target: "bunker_casemate",
    projectile: "gustav_800",
  }),
  experimentFromSpec({
    id: "bunker",
    name: "105 mm HE × gun casemate",
    whatToWatch: "The shell bursts on the surface and not inside: watch the wall between the crater and the embrasure.",
    target: "bunker_casemate",
    projectile: "he_shell_105",
  }),
  experimentFromSpec({
    id: "gustav_building",
    name: "Gustav × three-storey building",
    whatToWatch: "The shell was made for forts: watch how much of the house it crosses before its fuze fires.",
    target: "building_3storey",
    projectile: "gustav_800",
  }),
  experimentFromSpec({
    id: "he_house",
    name: "155 mm HE × furnished house",
    whatToWatch: "The blast goes from room to room: watch the walls, and then the roof that stood on them.",
    target: "house_furnished",
    projectile: "he_155_m107",
  }),
  experimentFromSpec({
    id: "gustav_he_building",
    name: "Gustav HE × three-storey building",
    whatToWatch: "This shell bursts on its first hard hit: watch the floors lift before they fall.",
    target: "building_3storey",
    projectile: "gustav_800_he",
  }),
  experimentFromSpec({
    id: "nuke_subcritical",
    name: "Stable plutonium: crackles and does not explode",
    whatToWatch: "Nothing is fired. Each crackle is a chain of fissions that dies out because the block is too small.",
    target: "crit_bare",
    projectile: "slug_u235",
    quality: "medium",
    shots: 0,
    budget: 9000,
    unlisted: true,
  }),
  experimentFromSpec({
    id: "nuke_shot",
    name: "Railgun against plutonium: squeezed, it goes off",
    whatToWatch: "The same block that only crackles on its own: watch the chain start where the slug squeezes it.",
    target: "crit_bare",
    projectile: "railgun",
    quality: "medium",
    budget: 9000,
  }),
  experimentFromSpec({
    id: "nuke_reflected",
    name: "Initiator: one shot, the whole block",
    whatToWatch: "The bullet crushes the initiator, and the beryllium throws its neutrons back into the core.",
    target: "crit_reflected",
    projectile: "762_api",
    quality: "medium",
    budget: 9000,
  }),
  experimentFromSpec({
    id: "nuke_chain",
    name: "Chain of devices: the first lights the second",
    whatToWatch: "Only the left block is hit: watch its neutrons cross the gap and light the second one.",
    target: "chain_pair",
    projectile: "762_api",
    quality: "medium",
    budget: 16_000,
  }),
  experimentFromSpec({
    id: "nuke_rod",
    name: "Control rod: knock it out and watch",
    whatToWatch: "The hit crushes the initiator first: watch the chain run before the rod is out of the core.",
    target: "crit_rod",
    projectile: "30mm_apds",
    quality: "medium",
    budget: 16_000,
  }),
  withTargets(
    experimentFromSpec({
      id: "nuke_gun",
      name: "Gun-type device",
      whatToWatch:
        "The bullet lights the charge, and the slug runs into its cup. Then look at the plates to the right and to the left: distance is the only protection.",
      target: "gun_device",
      projectile: "762_api",
      quality: "medium",
      budget: 34_000,
    }),
    [placed("glass6", 0.3, 0), placed("steel6", 0.45, 0), placed("steel12", 0.62, 0), placed("al25", -0.42, 0)],
  ),
  experimentFromSpec({
    id: "nuke_implosion",
    name: "Implosion: one hit on the strip is enough",
    whatToWatch:
      "The explosive burns round the core and squeezes it from all sides: watch the neutrons when the fronts meet.",
    target: "implosion_device",
    projectile: "9mm_fmj",
    quality: "medium",
    budget: 28_000,
  }),
  experimentFromSpec({
    id: "elec_crosstalk",
    name: "Insulated wire against bare wire",
    whatToWatch: "Both wires carry current, but only the bare one shares it with its plate: see which lamp lights.",
    target: "circuit_crosstalk",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 10_000,
  }),
  experimentFromSpec({
    id: "elec_mine",
    name: "Pressure mine",
    whatToWatch: "The ball squeezes the pressure plate, and the battery does the rest.",
    target: "circuit_mine",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 90,
    budget: 9000,
  }),
  experimentFromSpec({
    id: "elec_delays",
    name: "Three delays",
    whatToWatch: "One touch, three lines of different length: count the charges as they go off.",
    target: "circuit_delays",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 7000,
  }),
  experimentFromSpec({
    id: "elec_piezo",
    name: "Piezoelectric fuse",
    whatToWatch: "No battery anywhere: the crystal makes its own pulse when the bullet crushes it.",
    target: "circuit_piezo",
    projectile: "9mm_fmj",
    quality: "medium",
    budget: 9000,
  }),
  experimentFromSpec({
    id: "elec_igniter",
    name: "Igniter in a fuel tank",
    whatToWatch: "A touch lights the igniter inside the petrol: watch the fire look for a way out.",
    target: "circuit_igniter",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 9000,
    unlisted: true,
  }),
  experimentFromSpec({
    id: "elec_ebw",
    name: "Capacitor against battery",
    whatToWatch: "Two detonators of the same kind: only the one on the capacitor gets its energy fast enough.",
    target: "circuit_ebw",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 9000,
  }),
  experimentFromSpec({
    id: "elec_radio",
    name: "Radio detonation",
    whatToWatch: "No wire joins the two halves: watch the receiver close when the transmitter gets its power.",
    target: "circuit_radio",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 8000,
  }),
  experimentFromSpec({
    id: "elec_magmine",
    name: "Magnetic mine",
    whatToWatch: "The ball only flies past: watch the sensor close before anything touches it.",
    target: "circuit_magmine",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 30,
    budget: 8000,
  }),
  staged({
    id: "elec_fuze",
    name: "Contact fuze",
    whatToWatch: "The bullet joins two sheets of copper, and the capacitor above them fires the charge.",
    targets: [placed("circuit_fuze", 0, 0)],
    // Below the detonator, which would go off by the blow.
    shots: [flying("50bmg_m8", -0.15, -0.014, 888)],
    quality: "medium",
    budget: 6000,
  }),
  experimentFromSpec({
    id: "elec_spark",
    name: "Spark over petrol",
    whatToWatch: "The spark jumps a gap of 4 mm: watch the petrol under it.",
    target: "circuit_spark",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 8000,
  }),
  experimentFromSpec({
    id: "elec_eye",
    name: "Electric eye",
    whatToWatch: "The lamp lights first, and the cell that sees it fires the charge.",
    target: "circuit_eye",
    projectile: "steel_ball_20",
    quality: "medium",
    speed: 25,
    budget: 8000,
  }),
  staged({
    id: "elec_fuse",
    name: "Fuse against short circuit",
    whatToWatch: "The same short circuit twice: the fuse on the right gives itself up and saves its battery.",
    // So far apart that the copper bar, which the burning battery throws off, doesn't short the other one.
    targets: [placed("circuit_short", -0.14, 0), placed("circuit_fused", 0.14, 0)],
    quality: "medium",
    budget: 6000,
  }),
  staged({
    id: "scifi_blackhole",
    name: "Black hole swallows a wall",
    whatToWatch: "The ball closes the switch: watch what the hole reaches first, and what holds out longest.",
    targets: [
      placed("circuit_blackhole", 0, 0),
      placed("brick200", 0.42, 0.1),
      placed("glass6", 0.2, 0.22),
      placed("steel6", 0.22, -0.18),
      placed("concrete150", -0.05, 0.32),
    ],
    shots: [flying("steel_ball_20", -0.16, 0, 25)],
    quality: "medium",
    budget: 30_000,
  }),
  staged({
    id: "scifi_blackhole_binary",
    name: "Two black holes merge",
    whatToWatch: "The two holes circle each other and merge: watch the debris between them choose a side.",
    targets: [
      placed("circuit_blackhole_timed", -0.3, 0),
      placed("circuit_blackhole_timed", 0.3, 0),
      placed("brick200", 0, 0.5),
      placed("concrete150", -0.9, 0.05),
      placed("steel6", 0.85, 0),
      placed("glass6", 0, -0.45),
    ],
    quality: "medium",
    budget: 30_000,
    gravity: false,
  }),
  staged({
    id: "scifi_blackhole_tank",
    name: "Black hole against an Abrams",
    whatToWatch: "The hole opens in front of the tank: see which parts tear off first.",
    targets: [placed("m1a2", 0, 0), placed("circuit_blackhole", -4.2, 0.2)],
    shots: [flying("cannonball", -4.5, 0.2, 40)],
  }),
  staged({
    id: "scifi_blackhole_binary_tank",
    name: "Two black holes beside an Abrams",
    whatToWatch: "The two holes merge in front of the tank: watch the moment when they become one.",
    targets: [
      placed("m1a2", 0, 0),
      placed("circuit_blackhole_timed", -5.1, 0.6),
      placed("circuit_blackhole_timed", -4.3, 0.6),
    ],
  }),
  staged({
    id: "scifi_laser",
    name: "Red laser against 100 mm of armour",
    whatToWatch: "The beam heats one spot until the steel runs: watch the hole deepen.",
    targets: [placed("circuit_laser", 0, 0), placed("rha100", 0.32, 0.006)],
    quality: "medium",
    budget: 40_000,
    gravity: false,
  }),
  staged({
    id: "scifi_laser_tank",
    name: "Blue laser against an Abrams",
    whatToWatch: "High voltage makes the beam blue and much stronger: watch how far it gets into the tank.",
    targets: [placed("m1a2", 0, 0), placed("circuit_laser_hv", -4.3, 0.3)],
    gravity: false,
  }),
  staged({
    id: "scifi_laser_spin",
    name: "Spinning laser shell against an Abrams",
    whatToWatch: "The shell turns as it flies, and its beam turns with it: watch the cuts that it leaves in the tank.",
    targets: [placed("m1a2", 0, 0)],
    shots: [flying("laser_shell", -6.2, 1.15, 60, { spin: -9 })],
    gravity: false,
  }),
  staged({
    id: "scifi_plasma",
    name: "Plasma against a T-34",
    whatToWatch: "There is only one pulse: watch it push, burn and melt all at once.",
    targets: [placed("t34_85", 0, 0), placed("circuit_plasma", -3.9, 0.3)],
    gravity: false,
  }),
  staged({
    id: "scifi_gamma",
    name: "Gamma rays against a body",
    whatToWatch: "Nothing but rays reaches the body, from chest to hip: see how sharp the edges of the heat are.",
    targets: [placed("circuit_gamma", 0, 0), placed("dummy_standing", 0.9, -0.3)],
    quality: "medium",
    budget: 100_000,
    gravity: false,
  }),
  staged({
    id: "scifi_gamma_pu",
    name: "Gamma rays against plutonium",
    whatToWatch: "Nothing but rays reaches the plutonium: watch where the first neutrons appear.",
    targets: [placed("circuit_gamma", 0, 0), placed("crit_bare", 0.3, 0.006)],
    quality: "medium",
    budget: 30_000,
    gravity: false,
  }),
  staged({
    id: "scifi_antimatter",
    name: "Antimatter out of its jar",
    whatToWatch: "The bullet breaks the jar, and the first touch sets off the whole piece.",
    targets: [
      placed("jar_antimatter", 0, 0),
      placed("brick200", 0.45, 0.1),
      placed("steel6", 0.24, -0.12),
      placed("glass6", 0.2, 0.24),
      placed("concrete150", -0.42, 0.12),
    ],
    shots: [flying("762x51", -0.2, 0, 840)],
    quality: "medium",
    budget: 30_000,
  }),
  experimentFromSpec({
    id: "scifi_antimatter_tank",
    name: "Antimatter against an Abrams",
    whatToWatch: "The jacket holds until the shell hits the armour: watch what is left once it breaks.",
    target: "m1a2",
    projectile: "antimatter_shell",
  }),
  staged({
    id: "scifi_strange_jar",
    name: "Strange matter out of its jar",
    whatToWatch: "Whatever the strange matter touches becomes more of it: watch the change spread from piece to piece.",
    targets: [placed("jar_strange", 0, 0), placed("steel6", 0.16, 0), placed("brick200", 0.34, 0.06)],
    shots: [flying("762x51", -0.16, 0, 840)],
    quality: "medium",
    budget: 30_000,
  }),
  staged({
    id: "scifi_field",
    name: "Force field against a uranium dart",
    whatToWatch: "The dart meets the bubble before it meets the tank: watch the bubble give way and spring back.",
    targets: [placed("m1a2", 0, 0), placed("circuit_field", -3.62, 0)],
    shots: [flying("apfsds_120_m829a3", -6.4, 0, 1555)],
  }),
  staged({
    id: "scifi_vacuum",
    name: "The decay of the false vacuum",
    whatToWatch: "The bubble starts small and stops for nothing: watch the tank disappear into it.",
    targets: [placed("m1a2", 0, 0), placed("circuit_vacuum", -4.5, 0)],
  }),
  staged({
    id: "scifi_warp",
    name: "Alcubierre shell against an Abrams",
    whatToWatch: "The drive starts two milliseconds into the flight: keep an eye on the shell, or you will miss it.",
    targets: [placed("m1a2", 0, 0)],
    shots: [flying("warp_shell", -10.6, 0, 600)],
  }),
  staged({
    id: "scifi_fusion",
    name: "Fusion core beside an Abrams",
    whatToWatch:
      "You have some three milliseconds before the core lights: then watch the side of the tank that faces it.",
    targets: [placed("m1a2", 0, 0), placed("circuit_fusion", -4.5, 0)],
    gravity: false,
  }),
  withTargets(
    experimentFromSpec({
      id: "scifi_fusion_nuke",
      name: "Fusion core beside an implosion",
      whatToWatch: "The first fireball lights the second: watch the core beside the bomb.",
      target: "implosion_device",
      projectile: "9mm_fmj",
      quality: "medium",
      budget: 60_000,
    }),
    [
      placed("fusion_block", 0.24, 0),
      placed("brick200", 1.1, 0.05),
      placed("concrete150", -1.1, 0.05),
      placed("steel6", 0.6, -0.35),
    ],
  ),
  staged({
    id: "scifi_acid",
    name: "Hyper-acid poured over a body",
    whatToWatch: "The acid eats its way down: watch which tissues hold it up.",
    targets: [placed("dummy_standing", 0, 0)],
    shots: [flying("acid_pour", 0, 1.5, 4, { angle: -Math.PI / 2 })],
    quality: "medium",
    budget: 60_000,
  }),
  staged({
    id: "scifi_acid_plate",
    name: "Hyper-acid on two armour plates",
    whatToWatch: "The first plate uses up some of the acid: see how much is left for the second one.",
    targets: [placed("rha100", 0, 0, Math.PI / 2), placed("rha100", 0, -0.26, Math.PI / 2)],
    shots: [flying("acid_trickle", 0, 0.15, 3, { angle: -Math.PI / 2 })],
    // With more particles it takes minutes until the acid comes to the second plate.
    budget: 6000,
  }),
  experimentFromSpec({
    id: "scifi_acid_tank",
    name: "Hyper-acid against a T-34",
    whatToWatch: "The shell breaks on the armour and the acid stays: watch the plate after the hit, not during it.",
    target: "t34_85",
    projectile: "acid_shell",
  }),
  experimentFromSpec({
    id: "ig_t34_varnium",
    name: "Tungsten dart against a varnium T-34",
    whatToWatch: "The same tank with a glacis of varnium: watch the dart, which has met its match.",
    target: "t34_85_varnium",
    projectile: "apfsds_120_dm63",
  }),
  experimentFromSpec({
    id: "scifi_kinetium_t34",
    name: "Tungsten dart against a Kinetium T-34",
    whatToWatch: "The glacis soaks up the blow and throws it back in one pulse: do not look away after the hit.",
    target: "t34_85_kinetium",
    projectile: "apfsds_120_dm63",
  }),
  experimentFromSpec({
    id: "scifi_neutronium",
    name: "Neutronium against an Abrams",
    whatToWatch: "The dart goes through everything and hardly slows down: look at what its gravity pulls in behind it.",
    target: "m1a2",
    projectile: "neutronium_slug",
  }),
  experimentFromSpec({
    id: "scifi_degenerate",
    name: "Degenerate matter against an Abrams",
    whatToWatch:
      "The dart destroys what it meets and pays for it with speed: compare how fast it comes and how fast it leaves.",
    target: "m1a2",
    projectile: "degenerate_slug",
  }),
];

/**
 * Worked out once, when the module loads, in the order of the full list. It holds the same objects
 * and no copies, so an experiment found by getExperiment can be looked for here by identity.
 * Missing and false both count as listed.
 */
export const LISTED_EXPERIMENTS: readonly Experiment[] = EXPERIMENTS.filter(({ unlisted }) => !unlisted);

/**
 * Searches the full list and not just the offered part, so that an unlisted experiment can still
 * be opened by whoever knows its id. What comes back is the shared object itself: two calls with
 * one id give the same one, and a caller who wants a variant has to copy it first, as withTargets
 * does.
 */
export function getExperiment(id: string): Experiment {
  // The comparison is exact, so capitals and spaces count. A walk through the list is enough for a
  // lookup of this size, and there is no second index that would have to be kept in step with it.
  const experiment = EXPERIMENTS.find((known) => known.id === id);
  // Throwing here keeps undefined out of the return type, so callers can read comp without a check
  // of their own. A test compares this message, id included; a new wording has to be changed there
  // too.
  if (!experiment) throw new Error(`Unknown experiment: ${id}`);
  return experiment;
}
