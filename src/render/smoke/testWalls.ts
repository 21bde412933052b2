// Maps of walls for tests, drawn with characters.
import type { SmokeWallFrame } from "../../sim/processes/shown/smokeWalls";

export interface WallDrawing {
  /** From the top down: `#` is concrete, `=` is steel, all else is air. */
  readonly rows: readonly string[];
  /** m */
  readonly cell: number;
  /** How fast the concrete moves, m/s. */
  readonly shake?: number;
}

/** The map's lower left corner is the origin. */
export function drawnWalls({ rows, cell, shake = 0 }: WallDrawing): SmokeWallFrame {
  const cells = [...rows].reverse().join("");
  const bytes = (of: (cell: string) => number) => Uint8Array.from(cells, of);
  return {
    data: bytes((c) => (c === "#" || c === "=" ? 255 : 0)),
    dust: bytes((c) => (c === "#" ? 1 : 0)),
    shake: bytes((c) => (c === "#" ? Math.round(shake / 0.05) : 0)),
    x0: 0,
    y0: 0,
    cell,
    w: rows[0].length,
    h: rows.length,
  };
}
