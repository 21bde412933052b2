// Finds numbered things by where they lie: a list for each square cell that holds any.

/** Columns and rows up to this far from the origin, either way, have keys of their own. */
const KEY_RANGE = 2 ** 20;

function mapCellKey(column: number, row: number): number {
  return (column + KEY_RANGE) * 2 * KEY_RANGE + row + KEY_RANGE;
}

export class CellLists {
  /** What `findAround` found last. */
  found = new Int32Array(64);

  private side = 1;
  private count = 0;
  /** The first entry of each cell. */
  private readonly heads = new Map<number, number>();
  private items = new Int32Array(64);
  /** The next entry of the same cell, −1 after the last. */
  private following = new Int32Array(64);
  /** The last entry of a cell, kept at its first. */
  private tails = new Int32Array(64);

  /** Starts anew with cells of a side, m. */
  clear(side: number): void {
    this.side = side;
    this.count = 0;
    this.heads.clear();
  }

  add(item: number, x: number, y: number): void {
    const entry = this.count++;
    if (entry === this.items.length) this.grow();
    this.items[entry] = item;
    this.following[entry] = -1;
    const key = mapCellKey(Math.floor(x / this.side), Math.floor(y / this.side));
    const head = this.heads.get(key);
    if (head === undefined) {
      this.heads.set(key, entry);
      this.tails[entry] = entry;
      return;
    }
    this.following[this.tails[head]] = entry;
    this.tails[head] = entry;
  }

  /** Lists in `found` what lies in the cell of a point and in its eight neighbours, row by row; returns how many. */
  findAround(x: number, y: number): number {
    const column = Math.floor(x / this.side);
    const row = Math.floor(y / this.side);
    let count = 0;
    for (let dy = -1; dy <= 1; dy++) {
      for (let dx = -1; dx <= 1; dx++) {
        const head = this.heads.get(mapCellKey(column + dx, row + dy));
        if (head === undefined) continue;
        for (let entry = head; entry >= 0; entry = this.following[entry]) this.found[count++] = this.items[entry];
      }
    }
    return count;
  }

  private grow(): void {
    this.found = new Int32Array(2 * this.found.length);
    this.items = doubled(this.items);
    this.following = doubled(this.following);
    this.tails = doubled(this.tails);
  }
}

function doubled(array: Int32Array): Int32Array<ArrayBuffer> {
  const grown = new Int32Array(2 * array.length);
  grown.set(array);
  return grown;
}
