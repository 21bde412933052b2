// Where the parts of the office building stand, and what all of it is glazed with.

/** The lines of the section, m. */
export const OFFICE_LAYOUT = {
  /** Outer faces of the facades. */
  front: -5.5,
  back: 5.5,
  /** Glass, steel decks, chords and posts of the trusses, panels of the furniture. */
  sheet: 0.055,
  /** Tops of the slabs, from the ground floor up. */
  floors: [0.4, 4, 7.6, 11.2, 14.8, 18.4],
  roof: 22,
  slab: 0.15,
  trussDepth: 0.4,
  /** Left and right rooms; between them stand the walls of the core. */
  spans: [
    [-5.39, -1.4],
    [1.4, 5.39],
  ],
  coreWall: 0.15,
  columns: [-5.05, 5.05],
  /** Top and bottom of the panes over the floor. */
  glazing: [0.08, 2.6],
  /** The ceiling hangs so far under the next floor. */
  ceilingDrop: 1,
  machineRoom: 23.6,
  coreTop: 26.2,
  coreRoof: 26.4,
  /** Centre and radius. */
  sheave: [0.6, 24.2, 0.3],
  carRope: 0.3,
  counterweightRope: 0.9,
} as const;

/** Every glazed part of the building. */
export const GLAZING = "glass";
