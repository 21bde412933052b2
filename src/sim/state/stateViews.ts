// Every array of a running simulation, carved in this order out of one buffer. The compiled core knows them all by
// name, too: `scripts/core.mjs` reads them here.
import type { BufferArena } from "./BufferArena";
import { CHUNK_BLOCK, MAX_EVENTS, MAX_IMPACTS, MAX_NEUTRONS, STRIP_CAPACITY, TALLY } from "./codes";
import { BondStats, ContactCounts, Pass } from "./passes";
import { SPEED_BINS } from "./speedBins";

/** The capacities a state is laid out for. */
export interface StateSizes {
  /** Particles. */
  readonly N: number;
  /** Bonds. */
  readonly B: number;
  /** References to bonds whose particles lie in different chunks. */
  readonly BIN: number;
  /** Chunks. */
  readonly C: number;
  /** Bond materials. */
  readonly BM: number;
  /** Capacity of the contact cell hash: a power of two. */
  readonly hashSize: number;
  /** Electrical nodes, their adjacency entries, devices and device members; absent without a network. */
  readonly E?: number;
  readonly EM?: number;
  readonly ED?: number;
  readonly EDL?: number;
  /** Fuze particles. */
  readonly F?: number;
  /** Spall candidates. */
  readonly S?: number;
  /** Cells of the gas grid. */
  readonly G?: number;
}

/** The room that the views are carved from; it exists before them, so that they can be plain fields. */
class StateRoom {
  protected readonly room: Required<StateSizes>;

  constructor(
    readonly sizes: StateSizes,
    protected readonly arena: BufferArena,
  ) {
    this.room = { E: 0, EM: 0, ED: 0, EDL: 0, F: 0, S: 0, G: 0, ...sizes };
  }
}

export class StateViews extends StateRoom {
  // Particles

  /** X position, metres, world coordinates (y points up). */
  readonly posX = this.arena.f64(this.room.N);
  /** Y position. */
  readonly posY = this.arena.f64(this.room.N);
  /** X position at the start of the substep (velocities follow from position minus previous position). */
  readonly prevX = this.arena.f64(this.room.N);
  /** Y position at the start of the substep. */
  readonly prevY = this.arena.f64(this.room.N);
  /** Simulated time at which a reaction front reaches the particle; −1 for none. */
  readonly reactAt = this.arena.f64(this.room.N);
  /** Mass of the moving particles in each speed bin (`speedBins.ts`), rebuilt at each velocity update. */
  readonly speedHist = this.arena.f64(SPEED_BINS);
  /** X velocity, m/s. */
  readonly velX = this.arena.f32(this.room.N);
  /** Y velocity, m/s. */
  readonly velY = this.arena.f32(this.room.N);
  /** 1 / mass; 0 for a pinned particle. */
  readonly invMass = this.arena.f32(this.room.N);
  /** Mass, kg. */
  readonly mass = this.arena.f32(this.room.N);
  /** 1 / heat capacity of the particle, kelvin per joule. */
  readonly invHeatCap = this.arena.f32(this.room.N);
  /** Temperature, kelvin. */
  readonly temp = this.arena.f32(this.room.N);
  /** Friction coefficient (the material's). */
  readonly fric = this.arena.f32(this.room.N);
  /** Velocity damping rate of the particle, per second. */
  readonly damp = this.arena.f32(this.room.N);
  /** Smallest bond strain at the particle in this substep (while `trackStrain`). */
  readonly minStrain = this.arena.f32(this.room.N);
  /** Largest bond strain at the particle in this substep (while `trackStrain`). */
  readonly maxStrain = this.arena.f32(this.room.N);
  /** Damage share: 1/6 for each broken bond of the particle; some processes raise it to a level of at most 1. */
  readonly damage = this.arena.f32(this.room.N);
  /** Remaining fuel share, 1 at the bake. */
  readonly fuel = this.arena.f32(this.room.N);
  /** Remaining burn time in seconds of a burning particle; the same view is also named `latent`. */
  readonly burnLeft = this.arena.f32(this.room.N);

  /** Share of the gas's push that the particle takes, 1 for most. */
  readonly gasPush = this.arena.f32(this.room.N);

  // Bonds, sorted by bucket = colour × chunks + chunk of the first particle. The colour is 2 × direction + parity of the
  // first particle's column (direction 0) or row (1 and 2), so no particle occurs twice within a colour

  /**
   * The bond in each of a particle's six neighbour slots, −1 for none: a bond of lattice direction d (0, 1, 2)
   * stands in slot d of its first particle and slot d + 3 of its second.
   */
  readonly nbrBond = this.arena.i32(6 * this.room.N);
  /** First particle of the bond. */
  readonly bI = this.arena.i32(this.room.B);
  /** Second particle. */
  readonly bJ = this.arena.i32(this.room.B);
  /** Rest length, metres. */
  readonly bRest = this.arena.f32(this.room.B);
  /** Random strength factor of the bond, a Weibull draw of mean 1. */
  readonly bScale = this.arena.f32(this.room.B);
  /** Plastic strain. */
  readonly bPlastic = this.arena.f32(this.room.B);
  /** Bond damage. */
  readonly bDmg = this.arena.f32(this.room.B);
  /**
   * Start of each bond bucket: the bonds are stored sorted by bucket k = colour × C + chunk of the first particle,
   * bucket k holding bonds `bondRange[k]` up to `bondRange[k + 1]` − 1.
   */
  readonly bondRange = this.arena.i32(6 * this.room.C + 1);
  /**
   * The bonds whose second particle lies in another chunk than the first, sorted by bucket colour × C + chunk of the
   * second particle.
   */
  readonly inBondIdx = this.arena.i32(this.room.BIN);
  /** Start of each bucket of `inBondIdx`. */
  readonly inBondRange = this.arena.i32(6 * this.room.C + 1);

  // Bond materials: one entry for each pair of materials that is joined somewhere

  /** Stiffness, N/m. */
  readonly bmK = this.arena.f32(this.room.BM);
  /** Yield force, N (1e30 for brittle pairs). */
  readonly bmFy = this.arena.f32(this.room.BM);
  /** Tensile force limit, N. */
  readonly bmFt = this.arena.f32(this.room.BM);
  /** Compressive force limit, N. */
  readonly bmFc = this.arena.f32(this.room.BM);
  /** Ductility (plastic strain allowed). */
  readonly bmDuct = this.arena.f32(this.room.BM);
  /** Crack time: lattice spacing / the lower crack speed, seconds. */
  readonly bmTau = this.arena.f32(this.room.BM);
  /** Damping rate, per second. */
  readonly bmDamp = this.arena.f32(this.room.BM);
  /** Heat conductance across the bond, W/K. */
  readonly bmG = this.arena.f32(this.room.BM);
  /** Melting temperature of the pair, kelvin. */
  readonly bmTm = this.arena.f32(this.room.BM);
  /** Critical opening of the cohesive law. */
  readonly bmDc = this.arena.f32(this.room.BM);

  // What the bonds of each material are like in the current substep: `bondTables.ts` works it out

  /** Compliance 1 / (dt² k), 1/kg. */
  readonly bmSoft = this.arena.f64(this.room.BM);
  /** Share of a bond's lengthening over the substep that damping takes back. */
  readonly bmDrag = this.arena.f64(this.room.BM);
  /** Melting temperature above ambient, K. */
  readonly bmMelting = this.arena.f64(this.room.BM);
  /** Share of the force that a bond feels. */
  readonly bmShare = this.arena.f64(this.room.BM);
  /** The force, N, within which a whole bond surely needs no inelastic law; not a number when it always may. */
  readonly bmHolds = this.arena.f64(this.room.BM);
  /** The tension and the pressure, N, beyond which whole bonds take damage. */
  readonly bmTears = this.arena.f64(this.room.BM);
  readonly bmCrushes = this.arena.f64(this.room.BM);

  // Per-material tables: index = material id; what a material lacks stays 0

  /** Melting point (K) of solid materials, 0 for the others. */
  readonly matTm = this.arena.f32(256);
  /** Boiling point (K), 0 for flammable and energetic materials. */
  readonly matTb = this.arena.f32(256);
  /** Ignition temperature (K). */
  readonly matIgnition = this.arena.f32(256);
  /** Burn duration (s). */
  readonly matBurnTime = this.arena.f32(256);
  /** Heat of combustion (J/kg). */
  readonly matBurnEnergy = this.arena.f32(256);
  /** Fire spread factor. */
  readonly matSpread = this.arena.f32(256);
  /** Flame speed (m/s). */
  readonly matFlameSpeed = this.arena.f32(256);
  /** Explosive energy (J/kg). */
  readonly matEnergy = this.arena.f32(256);
  /** Reaction front speed (m/s). */
  readonly matFrontSpeed = this.arena.f32(256);
  /** Temperature sensitivity (K). */
  readonly matTempTrigger = this.arena.f32(256);
  /** Shock sensitivity (m/s). */
  readonly matShockTrigger = this.arena.f32(256);
  /** Fission cross-section (1/m). */
  readonly matFissionSigma = this.arena.f32(256);
  /** Neutrons per fission. */
  readonly matNu = this.arena.f32(256);
  /** Fission energy (J/kg). */
  readonly matFissionEnergy = this.arena.f32(256);
  /** Spontaneous fission rate (1/(kg s)). */
  readonly matSpontaneous = this.arena.f32(256);
  /** Crush speed (m/s). */
  readonly matCrushSpeed = this.arena.f32(256);
  /** Arming density ratio. */
  readonly matArmDensity = this.arena.f32(256);
  /** Neutron reflection cross-section (1/m). */
  readonly matReflectSigma = this.arena.f32(256);
  /** Neutron absorption cross-section (1/m). */
  readonly matAbsorbSigma = this.arena.f32(256);
  /**
   * Vaporisation heat / specific heat, kelvin; 0 unless the material has a vaporisation heat, a boiling point in
   * `matTb` and a specific heat, and its `matGasPass` is 0.
   */
  readonly matLatentK = this.arena.f32(256);
  /** Cook-off time (s) of energetic materials that are not flammable. */
  readonly matCookOff = this.arena.f32(256);

  // Chunks and their sleep

  /** Particles are stored grouped by chunk: chunk c holds particles `chunkStart[c]` up to `chunkStart[c + 1]` − 1. */
  readonly chunkStart = this.arena.i32(this.room.C + 1);
  /** Consecutive quiet substeps of the chunk. */
  readonly chunkQuiet = this.arena.i32(this.room.C);
  /** Quiet time accumulated, seconds. */
  readonly chunkQuietTime = this.arena.f32(this.room.C);
  /** Box of the chunk's particles, refreshed at each velocity update. */
  readonly chunkMinX = this.arena.f32(this.room.C);
  readonly chunkMinY = this.arena.f32(this.room.C);
  readonly chunkMaxX = this.arena.f32(this.room.C);
  readonly chunkMaxY = this.arena.f32(this.room.C);
  /** First of the bake's entries of chunk c in `candStatic`; they end where those of the next chunk start. */
  readonly candChunkStart = this.arena.i32(this.room.C + 1);
  /** First entry of chunk c in `reactive`. */
  readonly chunkReactStart = this.arena.i32(this.room.C + 1);
  /** End of chunk c's entries in `reactive`. */
  readonly chunkReactEnd = this.arena.i32(this.room.C);
  /** Particles of the chunk that are burning or reacting. */
  readonly chunkReacting = this.arena.i32(this.room.C);
  /** Near-chunk marks of the contact pass. */
  readonly chunkNear = this.arena.u8(this.room.C);
  /** `renderFrame` at the chunk's last change. */
  readonly chunkStamp = this.arena.i32(this.room.C);
  /**
   * 1 when the particle is held: intact bonds connect it to a live pinned particle, or it rests in a vessel whose walls are
   * held. What merely lies on the ground line isn't.
   */
  readonly grounded = this.arena.u8(this.room.N);
  /** Scratch queue of the grounding flood fill. */
  readonly groundQueue = this.arena.i32(this.room.N);
  /** Start index of each bond range of one colour sweep. */
  readonly rangeStart = this.arena.i32(2 * this.room.C + 2);
  /** End index of each range. */
  readonly rangeEnd = this.arena.i32(2 * this.room.C + 2);
  /** 0: the range indexes bonds directly; 1: it indexes `inBondIdx`. */
  readonly rangeList = this.arena.u8(2 * this.room.C + 2);
  /** Boxes of the awake chunks grown by 2 h, scratch of near-chunk culling. */
  readonly nearAx = this.arena.f32(Math.min(this.room.C, 4096));
  readonly nearAy = this.arena.f32(Math.min(this.room.C, 4096));
  readonly nearBx = this.arena.f32(Math.min(this.room.C, 4096));
  readonly nearBy = this.arena.f32(Math.min(this.room.C, 4096));
  /** Largest squared particle speed in the chunk at the last velocity update. */
  readonly chunkMaxV2 = this.arena.f32(this.room.C);
  /** Largest position correction in the chunk in this substep. */
  readonly chunkMaxCorr = this.arena.f32(this.room.C);
  /**
   * The chunk's largest correction of the previous substep, moved over from `chunkMaxCorr` at integration (1e9 right
   * after a wake, which makes the extra bond passes visit the chunk).
   */
  readonly chunkPrevCorr = this.arena.f32(this.room.C);

  // The solver's passes

  readonly pass = this.arena.record(Pass);
  readonly bondStats = this.arena.record(BondStats);
  readonly contactCounts = this.arena.record(ContactCounts);
  /** What passes over chunks find in each block of them, by `TALLY`. */
  readonly tally = this.arena.f64(TALLY.SIZE * Math.ceil(this.room.C / CHUNK_BLOCK));
  /** Particles that they leave to one thread: those of chunk c from `chunkStart[c]` on, `chunkLeft[c]` of them. */
  readonly leftOver = this.arena.i32(this.room.N);
  readonly chunkLeft = this.arena.i32(this.room.C);
  /** 1 for each particle whose velocity isn't damped, since nothing holds it. */
  readonly undamped = this.arena.u8(this.room.N);

  /** J in each cell of the gas grid, row by row from the lowest. */
  readonly gasEnergy = this.arena.f32(this.room.G);
  /** 1 for chunks with living matter among the gas. */
  readonly chunkInGas = this.arena.u8(this.room.C);

  /** 1 for chunks that hold grained masonry: they get fewer extra bond passes. */
  readonly stoneChunk = this.arena.u8(this.room.C);

  // Contact candidates, cell index and strips

  /**
   * Static contact candidates: particles with fewer than 6 bonds, liquid or granular particles (by chunk, as baked),
   * then particles added as their bonds broke.
   */
  readonly candStatic = this.arena.i32(this.room.N);
  /** What may touch something in this substep. */
  readonly candList = this.arena.i32(this.room.N);
  /** The cell of each: its key in the contact index, or a greater number where the particle takes no part. */
  readonly candKey = this.arena.i32(this.room.N);
  /** Start of each cell's entries in `cellEntries`. */
  readonly cellStart = this.arena.i32(this.room.hashSize + 1);
  /** Candidates sorted by cell. */
  readonly cellEntries = this.arena.i32(this.room.N);
  /** 1 when the candidate takes part and its chunk is awake. */
  readonly candAct = this.arena.u8(this.room.N);
  /** Cell column of each candidate, later its strip bucket (`INT32_MAX` when its cell does not fit 32 bits). */
  readonly candCx = this.arena.i32(this.room.N);
  /** The awake candidates, strip by strip, and their cells. */
  readonly contactSeq = this.arena.i32(this.room.N);
  readonly contactCell = this.arena.i32(this.room.N);
  /** Strip of each column bucket, −1 for an empty bucket. */
  readonly stripMap = this.arena.i32(STRIP_CAPACITY);
  /** First entry of each strip in `contactSeq`. */
  readonly stripStart = this.arena.i32(STRIP_CAPACITY);
  /** End of each strip. */
  readonly stripEnd = this.arena.i32(STRIP_CAPACITY);

  // Wakes and pass bookkeeping, merged across the bond lanes

  /** 1 when the chunk is listed in `wakeList`. */
  readonly wakeMark = this.arena.u8(this.room.C);
  /** Chunks to wake after a pass. */
  readonly wakeList = this.arena.i32(this.room.C);
  /** Largest correction of each chunk in a pass. */
  readonly passMax = this.arena.f64(this.room.C);
  /** Chunks touched in a pass. */
  readonly passTouched = this.arena.i32(this.room.C);
  /** 1 when the strip contact solve woke the chunk. */
  readonly stripWoken = this.arena.u8(this.room.C);
  /** The chunks it woke. */
  readonly stripWokenList = this.arena.i32(this.room.C);

  // Process lists, neutrons and events

  /** Particles of flammable or energetic materials, grouped by chunk. */
  readonly reactive = this.arena.i32(this.room.N);
  /** Particles of nuclear-active materials. */
  readonly fissile = this.arena.i32(this.room.N);
  /** Neutron x position, metres. */
  readonly nX = this.arena.f32(MAX_NEUTRONS);
  /** Neutron y position. */
  readonly nY = this.arena.f32(MAX_NEUTRONS);
  /** Neutron x velocity, m/s. */
  readonly nVX = this.arena.f32(MAX_NEUTRONS);
  /** Neutron y velocity. */
  readonly nVY = this.arena.f32(MAX_NEUTRONS);
  /** Remaining range of the neutron, metres. */
  readonly nLife = this.arena.f32(MAX_NEUTRONS);
  /** The event queue: code, x, y and value of one event after another. */
  readonly events = this.arena.f32(4 * MAX_EVENTS);

  // The blows of the current substep, gathered into a few impacts

  /** Impacts so far: one number. */
  readonly impactCount = this.arena.i32(1);
  /** Energy, J. */
  readonly impactE = this.arena.f64(MAX_IMPACTS);
  /** Sums of energy × position. */
  readonly impactX = this.arena.f64(MAX_IMPACTS);
  readonly impactY = this.arena.f64(MAX_IMPACTS);
  /** Where the first blow fell, m. */
  readonly impactAtX = this.arena.f64(MAX_IMPACTS);
  readonly impactAtY = this.arena.f64(MAX_IMPACTS);

  // Identities, flags and small counters

  /** Material id. */
  readonly matId = this.arena.u16(this.room.N);
  /** Index of the scene body. */
  readonly bodyId = this.arena.u16(this.room.N);
  /** Chunk of the particle. */
  readonly chunkOf = this.arena.u16(this.room.N);
  /** `PARTICLE_FLAGS` */
  readonly flags = this.arena.u16(this.room.N);
  /** Bond material of the bond. */
  readonly bMat = this.arena.u16(this.room.B);
  /** Scene body of the chunk. */
  readonly chunkBody = this.arena.u16(this.room.C);
  /** Intact bonds of the particle, 0 to 6. */
  readonly bondCount = this.arena.u8(this.room.N);
  /** Contacts of the particle in this substep. */
  readonly contactCount = this.arena.u8(this.room.N);
  /** The particle's random byte, drawn at the bake. */
  readonly seed = this.arena.u8(this.room.N);
  /** 1 intact, 0 broken. */
  readonly bState = this.arena.u8(this.room.B);
  /** 0 ductile pair; 1 brittle pair; 2 brittle pair in which each side is either not brittle or a metal. */
  readonly bmBrittle = this.arena.u8(this.room.BM);
  /** 1 awake, 0 asleep. */
  readonly chunkActive = this.arena.u8(this.room.C);
  /** 1 while the chunk needs the heat passes. */
  readonly chunkThermal = this.arena.u8(this.room.C);
  /** 1 when the material's energetic mode is "detonate". */
  readonly matDetonates = this.arena.u8(256);
  /**
   * 1 when the liquid particles of the material leave gas cells open (the gas grid does not count them): materials
   * with an ignition temperature or a temperature trigger, and nuclear-active materials when the scene holds a
   * spontaneously fissioning material.
   */
  readonly matGasPass = this.arena.u8(256);
  /** 1 when the material's energetic block has `train` set. */
  readonly matTrain = this.arena.u8(256);
  /** 0 free, 1 to 3 a live neutron (2 background, 3 hot). */
  readonly nKind = this.arena.u8(MAX_NEUTRONS);

  // The electrical network

  /** Device area, m². */
  readonly devArea = this.arena.f64(this.room.ED);
  /** Eight parameters per device. */
  readonly devP = this.arena.f64(8 * this.room.ED);
  /** Eight state values per device. */
  readonly devS = this.arena.f64(8 * this.room.ED);
  /** Insulation limit (K) of wire materials (423 when the material gives none), 0 for others. */
  readonly matEInsul = this.arena.f32(this.room.E > 0 ? 256 : 0);
  /** Per-node distance value of the network, −1 when unset. */
  readonly eDist = this.arena.f32(this.room.E);
  /** Rest length of each adjacency. */
  readonly eAdjRest = this.arena.f32(this.room.EM);
  /** Node of each particle, −1 for none. */
  readonly eOf = this.arena.i32(this.room.E > 0 ? this.room.N : 0);
  /** Particle of each node. */
  readonly eList = this.arena.i32(this.room.E);
  /** Device of each node, −1 for none. */
  readonly eDev = this.arena.i32(this.room.E);
  /** Start of each node's adjacency entries. */
  readonly eAdjStart = this.arena.i32(this.room.E > 0 ? this.room.E + 1 : 0);
  /** Neighbour node of each adjacency. */
  readonly eAdjOther = this.arena.i32(this.room.EM);
  /** Bond of the adjacency, −1 for an extra conductive link that no bond carries. */
  readonly eAdjBond = this.arena.i32(this.room.EM);
  /** Nodes grouped by chunk. */
  readonly eChunkStart = this.arena.i32(this.room.E > 0 ? this.room.C + 1 : 0);
  /** Start of each device's members in `devList`. */
  readonly devStart = this.arena.i32(this.room.ED > 0 ? this.room.ED + 1 : 0);
  /** Member nodes of the devices. */
  readonly devList = this.arena.i32(this.room.EDL);
  /** Material of each device. */
  readonly devMat = this.arena.u16(this.room.ED);
  /** Scene body of each device. */
  readonly devBody = this.arena.u16(this.room.ED);
  /** `DEVICE_KIND` of each material. */
  readonly matEKind = this.arena.u8(this.room.E > 0 ? 256 : 0);
  /** `CIRCUIT_ROLE` of each material. */
  readonly matERole = this.arena.u8(this.room.E > 0 ? 256 : 0);
  /** The material's electrical channel, 0 for none. */
  readonly matEChannel = this.arena.u8(this.room.E > 0 ? 256 : 0);
  /** 1 for ferromagnetic materials. */
  readonly matEFerro = this.arena.u8(this.room.E > 0 ? 256 : 0);
  /** Node flag bits of the network. */
  readonly eFlags = this.arena.u8(this.room.E);
  /** The node particle's bond count at the bake. */
  readonly eBond0 = this.arena.u8(this.room.E);
  /** `DEVICE_KIND` of each device. */
  readonly devKind = this.arena.u8(this.room.ED);
  /** Device flag bits of the network. */
  readonly devF = this.arena.u8(this.room.ED);

  // Impact fuzes

  /** Particles whose material has a jolt threshold. */
  readonly fuzeList = this.arena.i32(this.room.F);
  /**
   * X of each fuze particle's reference velocity for the jolt test: its velocity at the bake, then following its
   * velocity.
   */
  readonly fuzeVX = this.arena.f32(this.room.F);
  /** Y of the reference velocity. */
  readonly fuzeVY = this.arena.f32(this.room.F);
  /** Jolt threshold of each material (m/s). */
  readonly matJolt = this.arena.f32(this.room.F > 0 ? 256 : 0);

  // Spalling

  /** Spall candidates, grouped by chunk. */
  readonly spallList = this.arena.i32(this.room.S);
  /** First candidate of each chunk. */
  readonly spallChunkStart = this.arena.i32(this.room.S > 0 ? this.room.C + 1 : 0);
  /** End of each chunk's remaining candidates (the spall pass shrinks it as candidates leave). */
  readonly spallChunkEnd = this.arena.i32(this.room.S > 0 ? this.room.C : 0);
}
