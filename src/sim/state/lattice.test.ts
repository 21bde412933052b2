/*
 * Checks the lattice geometry and the site search against worked numbers and brute force. The
 * frame tests call `span` before they read `qa` and `qb`, since a frame holds only the row last
 * asked for. The search test compares each answer with a plain `indexOf` over the same rows.
 */
import { expect, test } from "vitest";
import { findLatticeSite, latticeFrame, latticeMargin, latticeSiteEstimate } from "./lattice";
import { SeededRandom } from "./random";

test("an upright lattice covers its box and a margin", () => {
  const frame = latticeFrame(0, 0, 0.01, 0.01, 0.001, 0, 0.00005);
  expect(frame).toMatchObject({ rmin: -2, rmax: 14, qmin: -9, qmax: 13, W: 23, H: 17 });
  const span = (r: number) => {
    frame.span(r);
    return frame.qa > frame.qb ? null : [frame.qa, frame.qb];
  };
  // The margin is 2.05 spacings, so row 0 may run from −2.05 to 12.05; that rounds inward to −2
  // and 12, and each side gains a spare column.
  expect(span(0)).toEqual([-3, 13]);
  expect(span(13)).toEqual([-9, 6]);
  // Row 14 is within `rmax`, but it lies at 12.12 mm, past the limit of 12.05 mm, so it is empty.
  expect(span(14)).toBeNull();
  expect(latticeMargin(0.001, -0.0002)).toBeCloseTo(0.0022, 12);
  expect(latticeSiteEstimate(0.01, 0.01, 0.001, 0.00005)).toBeCloseTo(339.58, 2);
});

test("however the lattice is turned, the rows span every site that can lie in the body", () => {
  const [minX, minY, maxX, maxY, h] = [-0.02, 0.01, 0.05, 0.03, 0.001];
  for (const angle of [0, 0.3, Math.PI / 6, Math.PI / 3, Math.PI / 2, 2.5, -1]) {
    const frame = latticeFrame(minX, minY, maxX, maxY, h, angle, 0);
    const { ct, st, rowH, rmin, rmax } = frame;
    let walked = 0;
    let missed = 0;
    for (let r = rmin - 3; r <= rmax + 3; r++) {
      frame.span(r);
      const isRow = r >= rmin && r <= rmax && frame.qa <= frame.qb;
      if (isRow) walked += frame.qb - frame.qa + 1;
      for (let q = frame.qmin - 3; q <= frame.qmax + 3; q++) {
        const u = h * (q + r / 2);
        const x = u * ct - r * rowH * st;
        const y = u * st + r * rowH * ct;
        const near = x > minX - h && x < maxX + h && y > minY - h && y < maxY + h;
        // A near site in a row outside the frame counts as missed too, which tests `rmin` and
        // `rmax` along with the spans.
        if (near && !(isRow && q >= frame.qa && q <= frame.qb)) missed++;
      }
    }
    expect(missed, `${angle}`).toBe(0);
    expect(walked).toBeLessThan(latticeSiteEstimate(maxX - minX, maxY - minY, h, 0));
  }
});

test("a site is found from wherever the last search of its row ended", () => {
  const random = new SeededRandom(9);
  const rows = Array.from({ length: 12 }, (_, row) =>
    Array.from({ length: 40 }, (_, k) => k - 15).filter(() => row !== 5 && random.next() < 0.4),
  );
  const rowStart = new Int32Array(13);
  rows.forEach((row, k) => {
    rowStart[k + 1] = rowStart[k] + row.length;
  });
  // The cursors carry over between searches, so each starts where the last one in its row stopped,
  // hit or miss.
  const sites = { rmin: -3, H: 12, q: Int32Array.from(rows.flat()), rowStart, cursor: new Int32Array(12) };
  for (let k = 0; k < 5000; k++) {
    const q = random.int(50) - 20;
    const r = random.int(16) - 5;
    const at = rows[r + 3]?.indexOf(q) ?? -1;
    expect(findLatticeSite(sites, q, r), `${q}, ${r}`).toBe(at < 0 ? -1 : rowStart[r + 3] + at);
  }
});
