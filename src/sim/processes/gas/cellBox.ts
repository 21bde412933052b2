// A range of grid cells that grows and shrinks with what it holds.

/** Its last column and row are part of it; it is empty while they lie before the first ones. */
export class CellBox {
  x0 = 0;
  y0 = 0;
  x1 = -1;
  y1 = -1;

  get empty(): boolean {
    return this.x1 < this.x0 || this.y1 < this.y0;
  }

  set(x0: number, y0: number, x1: number, y1: number): void {
    this.x0 = x0;
    this.y0 = y0;
    this.x1 = x1;
    this.y1 = y1;
  }

  clear(): void {
    this.set(0, 0, -1, -1);
  }

  include(column: number, row: number): void {
    if (this.empty) {
      this.set(column, row, column, row);
      return;
    }
    if (column < this.x0) this.x0 = column;
    if (column > this.x1) this.x1 = column;
    if (row < this.y0) this.y0 = row;
    if (row > this.y1) this.y1 = row;
  }

  /** Grows to hold another box too. */
  join(other: CellBox): void {
    if (other.empty) return;
    if (this.empty) this.set(other.x0, other.y0, other.x1, other.y1);
    else {
      this.set(
        Math.min(this.x0, other.x0),
        Math.min(this.y0, other.y0),
        Math.max(this.x1, other.x1),
        Math.max(this.y1, other.y1),
      );
    }
  }

  /** Shrinks to what lies in another box too. */
  clip(other: CellBox): void {
    this.set(
      Math.max(this.x0, other.x0),
      Math.max(this.y0, other.y0),
      Math.min(this.x1, other.x1),
      Math.min(this.y1, other.y1),
    );
  }

  move(columns: number, rows: number): void {
    this.set(this.x0 + columns, this.y0 + rows, this.x1 + columns, this.y1 + rows);
  }

  /** Grows by `n` cells on every side; an empty box stays empty. */
  grow(n: number): void {
    if (!this.empty) this.set(this.x0 - n, this.y0 - n, this.x1 + n, this.y1 + n);
  }
}
