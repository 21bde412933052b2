/*
 * Checks the edits of a composition and the comparison that decides whether two compositions
 * describe the same experiment. All tests start from one shared stage, which works because an edit
 * returns a new composition and leaves its input alone. Where nothing changes, some tests ask for
 * the very same object, not just an equal one.
 */
import { expect, test } from "vitest";
import type { Composition } from "../../../scene/sceneTypes";
import {
  changeShot,
  dropUnknownItems,
  isLocked,
  sameComposition,
  toggleLock,
  withItem,
  withoutItem,
} from "./compositionEdits";

const STAGE: Composition = {
  targets: [{ targetId: "steel6", x: 0, y: 0, rotation: 0 }],
  shots: [
    { projectileId: "9mm_fmj", x: -0.1, y: 0, speed: 360, angle: 0 },
    { projectileId: "22lr", x: -0.1, y: 0.05, speed: 330, angle: 0, spin: 10 },
  ],
  quality: "low",
  seed: 1,
  gravity: false,
};

test("a lock is no change of the experiment, everything else is", () => {
  const locked = toggleLock(toggleLock(STAGE, "shot", 1), "target", 0);
  expect([isLocked(locked, "shot", 1), isLocked(locked, "target", 0), isLocked(locked, "shot", 0)]).toEqual([
    true,
    true,
    false,
  ]);
  expect(sameComposition(STAGE, locked)).toBe(true);
  // The second toggle leaves `locked: false`, not an absent field; neither form may count as a
  // difference.
  expect(sameComposition(locked, toggleLock(locked, "shot", 1))).toBe(true);
  expect(sameComposition(STAGE, { ...STAGE, budget: undefined })).toBe(true);

  // Besides plain changes, the list has a field that only one side owns and a spin of 10
  // overwritten with undefined.
  const edits: Composition[] = [
    { ...STAGE, budget: 20_000 },
    { ...STAGE, gravity: true },
    withoutItem(STAGE, "shot", 0),
    changeShot(STAGE, 1, { spin: undefined }),
    changeShot(STAGE, 0, { yaw: 0.1 }),
    changeShot(STAGE, 0, { x: 0 }),
  ];
  expect(edits.map((edit) => sameComposition(STAGE, edit))).toEqual(edits.map(() => false));
  // Compared the other way round as well, since a field present on one side only must be noticed
  // from either side.
  expect(edits.map((edit) => sameComposition(edit, STAGE))).toEqual(edits.map(() => false));
});

test("an item that isn't there has no lock to turn", () => {
  expect(toggleLock(STAGE, "target", 1)).toBe(STAGE);
});

test("the copy of a locked item is free", () => {
  const locked = toggleLock(STAGE, "shot", 0);
  const copied = withItem(locked, { kind: "shot", placement: locked.shots[0] });
  // The copy must lack the `locked` field altogether, while the shot it was taken from stays
  // locked.
  expect(copied.shots).toEqual([...locked.shots, STAGE.shots[0]]);
});

test("items whose design was deleted leave the stage", () => {
  expect(dropUnknownItems(STAGE)).toBe(STAGE);
  const gone = withItem(changeShot(STAGE, 0, { projectileId: "my_old_bullet" }), {
    kind: "target",
    placement: { targetId: "my_old_wall", x: 0, y: 0, rotation: 0 },
  });
  // Only the renamed shot and the added target go; the known target and the second shot remain.
  expect(dropUnknownItems(gone)).toEqual(withoutItem(STAGE, "shot", 0));
});
