// The symbols of the material lab for which many devices have no font, in a box of 24 × 24.

/** Slows the simulation down. */
export const STOPWATCH =
  "M9 1h6v2h-6ZM11 3.5h2v2h-2ZM12 5.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 1 0 0-17ZM12 7.5a6.5 6.5 0 1 1 0 13 6.5 6.5 0 1 1 0-13ZM11 9.5h2v5.5h-2Z";

export const FLAME =
  "M13 1.5c.5 4 6 6.6 6 12.8a7 7 0 0 1-14 0c0-3 1.3-5 3-6.6.2 1.7.8 2.8 1.8 3.3C9.8 7.3 10.6 4 13 1.5ZM12.3 13.5c-1.7 1.6-2.8 2.7-2.8 4.2a2.6 2.6 0 0 0 5.2 0c0-1.7-.9-2.9-2.4-4.2Z";

export const SHIELD =
  "M12 1.5 20.5 4.5V11C20.5 16.5 17 20.6 12 22.5 7 20.6 3.5 16.5 3.5 11V4.5ZM11 7v3.5H7.5v2H11V17h2v-4.5h3.5v-2H13V7Z";

export const BURST =
  "M12 .5 14 7.2 18.7 5.3 16.8 10 23.5 12 16.8 14 18.7 18.7 14 16.8 12 23.5 10 16.8 5.3 18.7 7.2 14 .5 12 7.2 10 5.3 5.3 10 7.2Z";
