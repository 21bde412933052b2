// Finds room inside a tank for what has no place of its own.
import type { Box } from "../../scene/sceneTypes";

function overlap([ax0, ay0, ax1, ay1]: Box, [bx0, by0, bx1, by1]: Box): boolean {
  const touch = 1e-6;
  return ax0 < bx1 - touch && bx0 < ax1 - touch && ay0 < by1 - touch && by0 < ay1 - touch;
}

/**
 * The x nearest to the wished one where a thing stands clear of all boxes that are taken, between two ends; undefined
 * where it fits nowhere. `boxAt` tells the room that it needs with its middle at an x.
 */
export function freePlace(
  wished: number,
  [from, to]: readonly [number, number],
  taken: readonly Box[],
  boxAt: (x: number) => Box,
): number | undefined {
  const [x0, , x1] = boxAt(0);
  const edges = [from - x0, to - x1, ...taken.flatMap((box) => [box[0] - x1, box[2] - x0])];
  return [wished, ...edges]
    .filter((x) => x + x0 >= from - 1e-6 && x + x1 <= to + 1e-6 && !taken.some((box) => overlap(box, boxAt(x))))
    .sort((a, b) => Math.abs(a - wished) - Math.abs(b - wished))[0];
}
