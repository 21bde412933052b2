// Pictures of catalogue items: the shapes that the simulation bakes, as one vector image for each item.

import { gridPngDataUrl, materialColour } from "../../content/sheetColours";
import { trimNumber } from "../../numbers";
import { gridBounds, polygonOf, rectPoints } from "../../scene/geometry";
import type { Box, PixelsGeom, Shape, ShapeFill, ShapeGeom } from "../../scene/sceneTypes";
import { shapePath } from "../../ui/controls/shapePath";

/** The longer side of every drawing, in drawing units. */
const THUMB_SIZE = 1024;
/** Cells that are smaller, in drawing units, are finer than a card's pixels: left unsmoothed, thin walls get gaps. */
const MIN_SHARP_CELL = 8;
/** For shapes that fill nothing, m. */
const NO_BOUNDS: Box = [-0.01, -0.01, 0.01, 0.01];

/** Points that span the box of a shape: x0, y0, … */
function extremePoints(geom: ShapeGeom): readonly number[] {
  switch (geom.kind) {
    case "rect":
      return rectPoints(geom.x, geom.y, geom.w, geom.h, geom.rot ?? 0);
    case "circle":
      return [geom.x - geom.r, geom.y - geom.r, geom.x + geom.r, geom.y + geom.r];
    case "capsule": {
      const { x1, y1, x2, y2, r } = geom;
      return [x1 - r, y1 - r, x1 + r, y1 + r, x2 - r, y2 - r, x2 + r, y2 + r];
    }
    case "polygon":
      return geom.points;
    case "pixels":
      return paintedCorners(geom);
  }
}

/** None when nothing is painted. */
function paintedCorners(geom: PixelsGeom): readonly number[] {
  const painted = gridBounds(geom);
  if (!painted) return [];
  const { x, y, w, h, cell } = geom;
  const left = x - (w * cell) / 2;
  const bottom = y - (h * cell) / 2;
  const { c0, r0, c1, r1 } = painted;
  return [left + c0 * cell, bottom + r0 * cell, left + (c1 + 1) * cell, bottom + (r1 + 1) * cell];
}

/** The box round all shapes, hidden ones and voids included. */
export function shapeListBounds(shapes: readonly Shape[]): Box {
  const { n, minX, minY, maxX, maxY } = polygonOf(shapes.flatMap(({ geom }) => extremePoints(geom)));
  return n > 0 ? [minX, minY, maxX, maxY] : NO_BOUNDS;
}

/** In the order in which they are drawn. */
export function visibleShapesByZ(shapes: readonly Shape[]): Shape[] {
  return shapes.filter(({ hidden }) => !hidden).sort((a, b) => (a.z ?? 0) - (b.z ?? 0));
}

/** Numbers taken by each command of a vector path. */
const SVG_PATH_ARITY: ReadonlyMap<string, number> = new Map([
  ["M", 2],
  ["L", 2],
  ["T", 2],
  ["H", 1],
  ["V", 1],
  ["C", 6],
  ["S", 4],
  ["Q", 4],
  ["A", 7],
  ["Z", 0],
]);

const PATH_TOKEN = /-?(?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?|[a-zA-Z]/g;

/** The path moved by the offset and then scaled; its relative commands are only scaled. */
export function scaleSvgPath(path: string, offsetX: number, offsetY: number, scale: number): string {
  const out: string[] = [];
  let command = "M";
  let numbers: number[] = [];
  for (const [token] of path.matchAll(PATH_TOKEN)) {
    if (/^[a-zA-Z]$/.test(token)) {
      command = token;
      numbers = [];
      if (SVG_PATH_ARITY.has(token.toUpperCase())) out.push(token);
      continue;
    }
    numbers.push(Number(token));
    const arity = SVG_PATH_ARITY.get(command.toUpperCase()) ?? 0;
    if (numbers.length < arity) continue;
    if (arity > 0) out.push(...scaledNumbers(command, numbers, offsetX, offsetY, scale));
    numbers = [];
  }
  return out.join(" ");
}

function scaledNumbers(
  command: string,
  numbers: readonly number[],
  offsetX: number,
  offsetY: number,
  scale: number,
): string[] {
  const absolute = command === command.toUpperCase();
  const x = (value: number) => trimNumber((value - (absolute ? offsetX : 0)) * scale, 2);
  const y = (value: number) => trimNumber((value - (absolute ? offsetY : 0)) * scale, 2);
  switch (command.toUpperCase()) {
    case "H":
      return numbers.map(x);
    case "V":
      return numbers.map(y);
    case "A": {
      const [rx, ry, turn, large, sweep, toX, toY] = numbers;
      const radii = [rx, ry].map((radius) => trimNumber(radius * scale, 2));
      return [...radii, trimNumber(turn, 4), trimNumber(large, 0), trimNumber(sweep, 0), x(toX), y(toY)];
    }
    default:
      return numbers.map((value, i) => (i % 2 === 0 ? x(value) : y(value)));
  }
}

function fillColour(material: string): string {
  // Bedrock is nearly black in the table; this is the middle of its mottled tones.
  return material === "bedrock" ? "rgb(70,70,73)" : materialColour(material);
}

/** `k` is the width of a line. */
function paint(fill: ShapeFill, k: number): string {
  const line = `stroke-width="${trimNumber(k, 2)}"`;
  if (fill.type === "material") {
    return `fill="${fillColour(fill.material)}" fill-opacity="0.9" stroke="rgba(255,255,255,0.35)" ${line}`;
  }
  const dashes = `stroke-dasharray="${trimNumber(4 * k, 2)} ${trimNumber(3 * k, 2)}"`;
  return `fill="#0b0e13" fill-opacity="1" stroke="rgba(255,255,255,0.25)" ${line} ${dashes}`;
}

/** A vector image of the shapes with a margin round them, a share of their longer side. */
export function shapesToSvg(shapes: readonly Shape[], margin = 0.12): string {
  const [x0, y0, x1, y1] = shapeListBounds(shapes);
  const w = Math.max(x1 - x0, 0.0001);
  const h = Math.max(y1 - y0, 0.0001);
  const m = Math.max(w, h) * margin;
  const left = x0 - m;
  const bottom = y0 - m;
  const scale = THUMB_SIZE / (Math.max(w, h) + 2 * m);
  const width = (w + 2 * m) * scale;
  const height = (h + 2 * m) * scale;
  const n = (value: number) => trimNumber(value, 2);

  const elements = visibleShapesByZ(shapes).map(({ geom, fill }) => {
    if (geom.kind !== "pixels") {
      const path = scaleSvgPath(shapePath(geom), left, bottom, scale).replace(
        /[^\d\s.,eE+\-MLTHVCSQAZmlthvcsqaz]/g,
        "",
      );
      return `<path d="${path}" ${paint(fill, width / 260)}/>`;
    }
    const a = geom.w * geom.cell * scale;
    const b = geom.h * geom.cell * scale;
    const centre = (geom.y - bottom) * scale;
    const box = `x="${n((geom.x - left) * scale - a / 2)}" y="${n(centre - b / 2)}" width="${n(a)}" height="${n(b)}"`;
    // Images stand on their heads where y points up.
    const upright = `transform="translate(0,${n(2 * centre)}) scale(1,-1)"`;
    const rendering = geom.cell * scale < MIN_SHARP_CELL ? "auto" : "pixelated";
    return `<image ${box} ${upright} style="image-rendering:${rendering}" href="${gridPngDataUrl(geom)}"/>`;
  });
  const size = `width="${n(width)}" height="${n(height)}" viewBox="0 ${n(-height)} ${n(width)} ${n(height)}"`;
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" ${size} preserveAspectRatio="xMidYMid meet">` +
    `<g transform="scale(1,-1)" fill-rule="evenodd">${elements.join("")}</g></svg>`
  );
}

export function shapesToSvgDataUrl(shapes: readonly Shape[]): string {
  const svg = shapesToSvg(shapes)
    .replaceAll('"', "'")
    .replaceAll("%", "%25")
    .replaceAll("#", "%23")
    .replaceAll("<", "%3C")
    .replaceAll(">", "%3E");
  return `data:image/svg+xml,${svg}`;
}

/** What each watched element is waiting for; it happens once. */
const approaching = new Map<Element, () => void>();
let observer: IntersectionObserver | null = null;

function nearViewportObserver(): IntersectionObserver {
  observer ??= new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const callback = approaching.get(target);
        if (!isIntersecting || !callback) continue;
        observer?.unobserve(target);
        // Each in a task of its own: a row of large drawings doesn't hold up the user's typing.
        setTimeout(() => {
          if (approaching.get(target) !== callback) return;
          approaching.delete(target);
          callback();
        });
      }
    },
    // The first margin is round the window, the second one round the list that scrolls in it.
    { rootMargin: "200px", scrollMargin: "200px" },
  );
  return observer;
}

/** Calls back once, as soon as the element is within 200 px of what is visible; the result ends the wait. */
export function observeNearViewport(element: Element, callback: () => void): () => void {
  if (typeof IntersectionObserver === "undefined") {
    callback();
    return () => {};
  }
  approaching.set(element, callback);
  nearViewportObserver().observe(element);
  return () => {
    approaching.delete(element);
    observer?.unobserve(element);
  };
}
