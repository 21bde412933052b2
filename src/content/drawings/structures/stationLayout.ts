// Where the parts of the petrol station stand.

/** The lines of the section, m. */
export const STATION_LAYOUT = {
  street: -12.6,
  back: 11.7,
  /** Undersides of the bedrock, the compacted soil and the yard slab, whose top is the ground. */
  rock: 2.35,
  subsoil: 2.47,
  slab: 2.92,
  ground: 3.12,
  /** The pit of the fuel tank; its floor is the lowest part. */
  pit: [-8.3, -4.7],
  tank: [-6.5, 1.52],
  /** Of the hole that the tank leaves in the backfill. */
  tankRadius: 1.1,
  islands: [-10, -3],
  canopy: [-12.4, -0.7],
  bottomChord: 8.12,
  topChord: 8.87,
  shop: 9.6,
  shopFloor: 3.16,
  roofSlab: [6.77, 6.97],
  vent: -0.4,
} as const;
