// The vector layer over the stage on which a composition is edited. It shows the composition and answers what lies under
// a point; whoever handles the pointer changes the composition and hands it back.

import { placedBounds } from "../../../content/placement";
import { getProjectile } from "../../../content/projectiles/registry";
import { getTarget } from "../../../content/targets/registry";
import type { Box, Composition, Point } from "../../../scene/sceneTypes";
import type { Camera2D } from "./camera";
import { findItem, type ItemKind, type ItemRef, isLocked } from "./compositionEdits";
import { type ButtonHit, type HitResult, hitItem, isNear } from "./hitTest";
import { buttonRow, GRAB_REACH, longestArrow, shotRingHalf } from "./layout";
import {
  placeShot,
  placeTarget,
  type ShotMark,
  shotHandles,
  shotMark,
  type TargetMark,
  targetHandles,
  targetMark,
} from "./marks";
import styles from "./overlay.module.css";
import { ICONS, lockBadge, overlayButton, setAttributes, shapesGlow, show, svgElement } from "./shapes";

/** Between a target and the ring round it, pixels. */
const TARGET_RING_PAD = 8;
/** From this sine or cosine on, an arrow or a rotate handle stands above its item: the buttons go below. */
const UPWARD = 0.35;

interface OverlayButton {
  readonly kind: ButtonHit["kind"];
  readonly group: SVGGElement;
  at: Point;
}

/** Whether each mark was drawn from the definition that its item has now. */
function isDrawn(defs: readonly object[], marks: readonly { readonly def: object }[]): boolean {
  return defs.length === marks.length && defs.every((def, i) => def === marks[i].def);
}

export class CompositionOverlay {
  /** Grows with everything that `sync` has to show. */
  version = 0;
  /** Bodies, in metres. */
  private readonly world = svgElement("g");
  /** Handles, arrows and labels, in pixels. */
  private readonly screen = svgElement("g");
  private readonly ring = svgElement("rect", styles.ring, { rx: 4 });
  private readonly badgeGroup = svgElement("g");
  /** Kept and shown again; there are as many as were ever needed at once. */
  private readonly badges: SVGGElement[] = [];
  /** In the order in which they take a press. */
  private readonly buttons: readonly OverlayButton[] = [
    { kind: "lock", group: overlayButton(ICONS.unlocked, styles.lock), at: [0, 0] },
    { kind: "dup", group: overlayButton(ICONS.duplicate, styles.duplicate), at: [0, 0] },
    { kind: "del", group: overlayButton(ICONS.remove, styles.remove), at: [0, 0] },
  ];
  private comp: Composition | null = null;
  private shots: ShotMark[] = [];
  private targets: TargetMark[] = [];
  private selection: ItemRef | null = null;
  /** In the body of the selected item. */
  private glow: SVGGElement | null = null;
  private visible = false;
  /** The selected item is there, with its ring and buttons. */
  private ringShown = false;

  constructor(private readonly svg: SVGSVGElement) {
    svg.classList.add(styles.layer);
    show(this.ring, false);
    svg.append(this.world, this.screen, this.ring, this.badgeGroup, ...this.buttons.map(({ group }) => group));
    show(svg, false);
  }

  /** Items only move with the next `sync`; they are drawn anew when one comes, goes or has been designed anew. */
  setComposition(comp: Composition): void {
    this.version++;
    const targets = comp.targets.map(({ targetId }) => getTarget(targetId));
    const shots = comp.shots.map(({ projectileId }) => getProjectile(projectileId));
    this.comp = comp;
    if (isDrawn(targets, this.targets) && isDrawn(shots, this.shots)) return;

    this.targets = targets.map(targetMark);
    this.shots = shots.map(shotMark);
    this.world.replaceChildren(...[...this.targets, ...this.shots].map(({ body }) => body));
    this.screen.replaceChildren(...this.targets.flatMap(targetHandles), ...this.shots.flatMap(shotHandles));
    this.markSelected();
  }

  setSelected(kind: ItemKind | null, index: number): void {
    this.version++;
    this.selection = kind === null ? null : { kind, index };
    this.markSelected();
  }

  setVisible(visible: boolean): void {
    this.version++;
    this.visible = visible;
    show(this.svg, visible);
  }

  /** Brings everything to its place in the view. */
  sync(camera: Camera2D): void {
    const { comp, targets, shots } = this;
    if (!comp || !this.visible) return;
    this.placeRing(comp, camera);
    this.placeBadges(comp, camera);

    const { x, y, zoom, width, height } = camera;
    this.world.setAttribute(
      "transform",
      `translate(${width / 2} ${height / 2}) scale(${zoom} ${-zoom}) translate(${-x} ${-y})`,
    );
    const longest = longestArrow(zoom * Math.max(0, ...targets.map(({ radius }) => radius)));
    comp.targets.forEach((target, i) => {
      placeTarget(targets[i], target, camera);
    });
    comp.shots.forEach((shot, i) => {
      placeShot(shots[i], shot, camera, longest);
    });
  }

  buttonAt(sx: number, sy: number): ButtonHit | null {
    const { selection } = this;
    if (!this.visible || !this.ringShown || !selection) return null;
    const button = this.buttons.find(({ at }) => isNear(at, sx, sy, GRAB_REACH));
    return button ? { kind: button.kind, item: selection.kind, index: selection.index } : null;
  }

  /** The middle of a shot's speed label. */
  labelAt(index: number): Point | null {
    const place = this.shots[index]?.labelPlace;
    return place ? [place.x, place.y] : null;
  }

  hitTest(sx: number, sy: number, camera: Camera2D): HitResult | null {
    const { comp, shots, targets } = this;
    if (!comp || !this.visible) return null;
    return this.buttonAt(sx, sy) ?? hitItem({ comp, shots, targets }, sx, sy, camera);
  }

  private markSelected(): void {
    const { selection } = this;
    const marks = selection?.kind === "shot" ? this.shots : this.targets;
    const selected = selection ? marks[selection.index] : undefined;
    if (this.glow?.parentNode === selected?.body) return;
    this.glow?.remove();
    this.glow = selected ? shapesGlow(selected.shapes) : null;
    if (this.glow) selected?.body.prepend(this.glow);
  }

  private targetScreenBox(comp: Composition, index: number, camera: Camera2D): Box {
    const { x, y, rotation } = comp.targets[index];
    const [x0, y0, x1, y1] = placedBounds(this.targets[index].box, [x, y], rotation);
    return [...camera.worldToScreen(x0, y1), ...camera.worldToScreen(x1, y0)];
  }

  private shotScreenBox(comp: Composition, index: number, camera: Camera2D): Box {
    const { x, y } = comp.shots[index];
    const [sx, sy] = camera.worldToScreen(x, y);
    const half = shotRingHalf(this.shots[index].radius * camera.zoom);
    return [sx - half, sy - half, sx + half, sy + half];
  }

  private placeRing(comp: Composition, camera: Camera2D): void {
    const item = this.selection && findItem(comp, this.selection.kind, this.selection.index);
    this.ringShown = item !== null;
    show(this.ring, this.ringShown);
    for (const { group } of this.buttons) show(group, this.ringShown);
    if (!this.selection || !item) return;

    const { index } = this.selection;
    const isShot = item.kind === "shot";
    const pad = isShot ? 0 : TARGET_RING_PAD;
    const box = isShot ? this.shotScreenBox(comp, index, camera) : this.targetScreenBox(comp, index, camera);
    const ring: Box = [box[0] - pad, box[1] - pad, box[2] + pad, box[3] + pad];
    setAttributes(this.ring, { x: ring[0], y: ring[1], width: ring[2] - ring[0], height: ring[3] - ring[1] });

    const locked = item.placement.locked === true;
    this.ring.classList.toggle(styles.ringLocked, locked);
    const [lock] = this.buttons;
    lock.group.classList.toggle(styles.lockClosed, locked);
    lock.group.lastElementChild?.setAttribute("d", locked ? ICONS.locked : ICONS.unlocked);

    // An arrow that points up, or the handle of an upright target, needs the room above.
    const upward = isShot ? Math.sin(item.placement.angle) : Math.cos(item.placement.rotation);
    const row = buttonRow(ring, upward > UPWARD, camera);
    this.buttons.forEach((button, i) => {
      button.at = row[i];
      button.group.setAttribute("transform", `translate(${row[i].join(" ")})`);
    });
  }

  /** Padlocks on the locked items; the selected one shows its lock by its ring. */
  private placeBadges(comp: Composition, camera: Camera2D): void {
    const isBadged = (kind: ItemKind, index: number) =>
      isLocked(comp, kind, index) && !(this.selection?.kind === kind && this.selection.index === index);
    const points: Point[] = [];
    for (const index of comp.shots.keys()) {
      if (!isBadged("shot", index)) continue;
      const [left, top, right, bottom] = this.shotScreenBox(comp, index, camera);
      const reach = 0.35 * (right - left);
      points.push([(left + right) / 2 + reach, (top + bottom) / 2 - reach]);
    }
    for (const index of comp.targets.keys()) {
      if (!isBadged("target", index)) continue;
      const [, top, right] = this.targetScreenBox(comp, index, camera);
      points.push([right, top]);
    }
    while (this.badges.length < points.length) {
      const badge = lockBadge();
      this.badges.push(badge);
      this.badgeGroup.append(badge);
    }
    this.badges.forEach((badge, i) => {
      show(badge, i < points.length);
      if (i < points.length) badge.setAttribute("transform", `translate(${points[i].join(" ")})`);
    });
  }
}
