// The box around matter that something may reach.

export class MatterBox {
  /**
   * Inverted infinite bounds stand for an empty box: it holds no point, and the first point
   * included sets all four.
   */
  x0 = Number.POSITIVE_INFINITY;
  y0 = Number.POSITIVE_INFINITY;
  x1 = Number.NEGATIVE_INFINITY;
  y1 = Number.NEGATIVE_INFINITY;

  clear(): void {
    this.x0 = Number.POSITIVE_INFINITY;
    this.y0 = Number.POSITIVE_INFINITY;
    this.x1 = Number.NEGATIVE_INFINITY;
    this.y1 = Number.NEGATIVE_INFINITY;
  }

  include(x: number, y: number): void {
    // Both bounds are tested separately because the first point after clear has to set each of
    // them.
    if (x < this.x0) this.x0 = x;
    if (x > this.x1) this.x1 = x;
    if (y < this.y0) this.y0 = y;
    if (y > this.y1) this.y1 = y;
  }

  /** Becomes the square around a point. */
  around(x: number, y: number, halfSide: number): void {
    this.x0 = x - halfSide;
    this.y0 = y - halfSide;
    this.x1 = x + halfSide;
    this.y1 = y + halfSide;
  }

  /**
   * Edges count as inside, so a box around a single point holds that point.
   */
  holds(x: number, y: number): boolean {
    return x >= this.x0 && x <= this.x1 && y >= this.y0 && y <= this.y1;
  }
}
