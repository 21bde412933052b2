// Lets so many short sounds through in a second, and a few more at once after a silence.

export class TokenBucket {
  private tokens: number;

  constructor(
    private readonly perSecond: number,
    private readonly most: number,
  ) {
    this.tokens = most;
  }

  /** To be called with every frame; `step` in s. */
  fill(step: number): void {
    this.tokens = Math.min(this.most, this.tokens + this.perSecond * step);
  }

  /** How many of `n` may sound now. */
  allow(n: number): number {
    return Math.min(n, Math.floor(this.tokens));
  }

  take(n: number): void {
    this.tokens -= n;
  }
}
