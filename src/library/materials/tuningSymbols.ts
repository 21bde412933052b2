// The symbols of the material lab, in a box of 24 × 24.
import type { TunableGroup } from "../../sim/state/tuning/tunables";

/** Slows the simulation down. */
export const STOPWATCH =
  "M9 1h6v2h-6ZM11 3.5h2v2h-2ZM12 5.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 1 0 0-17ZM12 7.5a6.5 6.5 0 1 1 0 13 6.5 6.5 0 1 1 0-13ZM11 9.5h2v5.5h-2Z";

export const FLAME =
  "M13 1.5c.5 4 6 6.6 6 12.8a7 7 0 0 1-14 0c0-3 1.3-5 3-6.6.2 1.7.8 2.8 1.8 3.3C9.8 7.3 10.6 4 13 1.5ZM12.3 13.5c-1.7 1.6-2.8 2.7-2.8 4.2a2.6 2.6 0 0 0 5.2 0c0-1.7-.9-2.9-2.4-4.2Z";

export const GROUP_SYMBOLS: Readonly<Record<TunableGroup, string>> = {
  structure:
    "M12 1.5 20.5 4.5V11C20.5 16.5 17 20.6 12 22.5 7 20.6 3.5 16.5 3.5 11V4.5ZM11 7v3.5H7.5v2H11V17h2v-4.5h3.5v-2H13V7Z",
  fracture: "M2.5 3.5H11L9.5 8.5 13 12 10 15.5 12 20.5H2.5ZM13.5 3.5h8v17h-7L12.7 15.8 16 12 12.3 8Z",
  contact: "M15 3.5 21 8 15 12.5V9.2H3V6.8H15ZM9 11.5V14.8H21v2.4H9v3.3L3 16Z",
  heat: "M9 5a3 3 0 0 1 6 0v8.5a5 5 0 1 1-6 0ZM11 5v9.6a3 3 0 1 0 2 0V5a1 1 0 0 0-2 0ZM11.3 9h1.4v7.2a1.5 1.5 0 1 1-1.4 0Z",
  fire: FLAME,
  explosive:
    "M12 .5 14 7.2 18.7 5.3 16.8 10 23.5 12 16.8 14 18.7 18.7 14 16.8 12 23.5 10 16.8 5.3 18.7 7.2 14 .5 12 7.2 10 5.3 5.3 10 7.2Z",
  nuclear:
    "M6.7 21.1A10.5 10.5 0 0 0 17.3 21.1L13.8 15.1A3.6 3.6 0 0 1 10.2 15.1ZM22.5 12A10.5 10.5 0 0 0 17.3 2.9L13.8 8.9A3.6 3.6 0 0 1 15.6 12ZM6.8 2.9A10.5 10.5 0 0 0 1.5 12L8.4 12A3.6 3.6 0 0 1 10.2 8.9ZM12 9.8a2.2 2.2 0 1 0 0 4.4 2.2 2.2 0 1 0 0-4.4Z",
  electric: "M14 1.5 5 13.5h5.5L9 22.5 19 10h-6Z",
};
