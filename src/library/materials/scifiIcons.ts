// The animated pictures that stand for imaginary materials, in place of a swatch.
import type { CSSProperties } from "react";

/**
 * One entry of the icon table. The body is bare markup without an svg element around it, and the
 * glow is bare numbers without rgb(), because both are put into a larger text later.
 */
interface ScifiIcon {
  /** What is inside an SVG of 32 × 32 units. */
  readonly body: string;
  /** Red, green and blue. */
  readonly glow: string;
}

/** Stars strewn over the picture: the same ones for the same seed. */
export function starDots(seed: number, count: number, colour: string): string {
  // The state belongs to this call, so each call starts anew from its seed, and icons don't
  // disturb each other's stars whatever the order in which they are built.
  let state = seed;
  const draw = () => {
    // A linear congruential step, which keeps the state from 0 up to but not including 2 ** 31.
    // Seed 5 gives 5517588570, which leaves 1222621274. From larger states the product passes 2 **
    // 53 and is rounded as a double, the same way in every engine; exact integer arithmetic would
    // therefore strew other stars.
    state = (state * 1103515245 + 12345) % 2 ** 31;
    // From 0 up to but not including 1. For seed 5 the first draw is about 0.569.
    return state / 2 ** 31;
  };
  const star = () => {
    // Three draws in a fixed order: across, down, radius. Another order, or one draw more, would
    // move the stars of every icon. Centres lie from 2 to 30, which keeps them off the edges of
    // the 32 units, and radii from 0.25 to 0.55. The first draw for seed 5 gives 2 + 0.569 × 28,
    // so cx is 17.9.
    const [cx, cy, r] = [2 + draw() * 28, 2 + draw() * 28, 0.25 + draw() * 0.3];
    return `<circle cx="${cx.toFixed(1)}" cy="${cy.toFixed(1)}" r="${r.toFixed(2)}" fill="${colour}"/>`;
  };
  // Stars are made one after the other from the same state, so a larger count adds stars behind
  // the earlier ones and leaves those where they were. A count of 0 gives the empty text.
  return Array.from({ length: count }, star).join("");
}

// Animations are elements that close themselves: without them, the picture stands still.

/** Any attribute of the element that it stands in, through these values and on from the start. */
function changing(attribute: string, values: string, seconds: number): string {
  // The values are spread evenly over the duration: "7;10;7" in 1.2 seconds is widest after 0.6. A
  // list that ends as it began loops without a jump, while one such as "4;13" springs back to its
  // start, as a ripple does. The element has to end in "/>" and hold no other ">", or
  // scifiIconStyle can't cut it out for the still picture.
  return `<animate attributeName="${attribute}" values="${values}" dur="${seconds}s" repeatCount="indefinite"/>`;
}

/**
 * There and back within the given seconds: from 1 to 0.7 in 3 seconds is faintest after 1.5. While
 * it runs it overrides the element's own opacity attribute, which counts again in the still
 * picture; so a path with opacity .8 pulses from 0.8.
 */
function pulseAnimation(from: number, to: number, seconds: number): string {
  return changing("opacity", `${from};${to};${from}`, seconds);
}

/** Round the middle of the picture. */
function spinAnimation(seconds: number, reverse = false): string {
  // Both ends are the same angle to the eye, so the loop has no visible seam. Swapping them turns
  // the picture anticlockwise.
  const [from, to] = reverse ? [360, 0] : [0, 360];
  // The rotation replaces the transform attribute of the element it stands in and isn't added to
  // it. A shape that is also tilted or moved therefore needs a group around it for that, as the
  // disk of "bh_generator" has. The point 16 16 is the middle of the 32 units.
  return `<animateTransform attributeName="transform" type="rotate" from="${from} 16 16" to="${to} 16 16" dur="${seconds}s" repeatCount="indefinite"/>`;
}

/** A fill named "#id" that runs from the middle outwards; each stop is an offset, a colour and an opacity. */
function halo(id: string, ...stops: readonly (readonly [offset: number, colour: string, opacity: number])[]): string {
  // Stops have to come with rising offsets, from 0 in the middle to 1 at the rim, since SVG raises
  // an offset that is smaller than the one before it.
  const marks = stops.map(
    ([offset, colour, opacity]) => `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
  );
  // With no units given, the gradient is measured by the box of the shape it fills. On a circle,
  // offset 1 falls on the edge whatever the radius, and the glow grows along when the radius is
  // animated. The id has to be unique within one body only, as each icon becomes an SVG document
  // of its own; that is why many of them can use "h".
  return `<radialGradient id="${id}">${marks.join("")}</radialGradient>`;
}

/** The markup, turned about the middle by so many equal steps. */
function turned(count: number, markup: string): string {
  // The first copy is not turned, and the others follow clockwise: a count of 3 gives 0, 120 and
  // 240 degrees. Each copy has its own group, so the markup may be drawn as if it stood upright
  // above the middle.
  const copy = (_: unknown, k: number) => `<g transform="rotate(${(360 / count) * k} 16 16)">${markup}</g>`;
  return Array.from({ length: count }, copy).join("");
}

/**
 * Has to be the first thing in a body, because SVG paints in the order of the text and this covers
 * the whole square. It has the same colour as the background in scifiIconStyle.
 */
const ICON_BACKDROP = '<rect width="32" height="32" fill="#05060c"/>';

/**
 * Corners at (16, 4.5), (26, 10.25), (26, 21.75), (16, 27.5), (6, 21.75) and (6, 10.25), centred
 * on 16 16. The inner lines of "elemental_stabilizer" and "varnium" end on these corners with
 * written-out numbers, so they have to change along with it.
 */
const HEXAGON = "M16 4.5 26 10.25v11.5L16 27.5 6 21.75v-11.5Z";

/**
 * By material id; an id that isn't here keeps its ordinary swatch. Within a body, later shapes
 * cover earlier ones, and a shape's own attributes are what the still picture shows, so they must
 * look right without any animation. Dashes are fitted to their circles: a radius of 12.6 has a
 * circumference of about 79.2, which is six times the 13.2 of a dash and its gap in "fusion_core",
 * and 20 + 12 + 8 + 26 = 66 goes once round the radius of 10.5 in "bh_generator". Other numbers
 * would leave a seam that turns with the ring.
 */
const SCIFI_ICONS: ReadonlyMap<string, ScifiIcon> = new Map([
  [
    "bh_generator",
    {
      // The disk goes round behind the hole and before it.
      body: `${ICON_BACKDROP}${starDots(5, 12, "#c8d4ff")}
        ${halo("h", [0.4, "#ff8a2a", 0.75], [1, "#ff8a2a", 0])}
        <circle cx="16" cy="16" r="13" fill="url(#h)"/>
        <g transform="rotate(-18 16 16) translate(0 10.6) scale(1 .34)" fill="none" stroke-linecap="round">
          <circle cx="16" cy="16" r="12" stroke="#ff9a3c" stroke-width="4"/>
          <circle cx="16" cy="16" r="10.5" stroke="#fff0d0" stroke-width="2.5" stroke-dasharray="20 12 8 26">${spinAnimation(3)}</circle>
        </g>
        <circle cx="16" cy="16" r="6.4" fill="#000" stroke="#ffd9a0"/>
        <g transform="rotate(-18 16 16)">
          <path d="M4.4 17.2a12 3.6 0 0 0 23.2 0" fill="none" stroke="#ffc27a" stroke-width="2" stroke-linecap="round">${pulseAnimation(1, 0.7, 3)}</path>
        </g>`,
      glow: "255,150,60",
    },
  ],
  [
    "neutronium",
    {
      // A pulsar sweeps its two beams round.
      body: `${ICON_BACKDROP}${starDots(9, 8, "#b8c8ff")}
        ${halo("h", [0, "#9cc4ff", 0.9], [1, "#5a8cff", 0])}${halo("s", [0, "#fff", 1], [0.6, "#d4e4ff", 1], [1, "#7fa8f0", 1])}
        <g>${turned(2, '<path d="M16 16 12.2-6h7.6Z" fill="#8cb8ff" opacity=".6"/>')}${spinAnimation(4)}</g>
        <circle cx="16" cy="16" r="12" fill="url(#h)">${pulseAnimation(0.9, 0.5, 2)}</circle>
        <circle cx="16" cy="16" r="6" fill="url(#s)"/>`,
      glow: "160,200,255",
    },
  ],
  [
    "degenerate_matter",
    {
      // Nuclei packed as tightly as they go.
      body: `${ICON_BACKDROP}${starDots(13, 9, "#ffe6c0")}
        ${halo("h", [0.3, "#ffb84a", 0.7], [1, "#ff9a2a", 0])}${halo("n", [0, "#fff6dc", 1], [0.55, "#ffd27a", 1], [1, "#a8641c", 1])}
        <circle cx="16" cy="16" r="15" fill="url(#h)">${pulseAnimation(1, 0.55, 3)}</circle>
        <g>${turned(6, '<circle cx="16" cy="8.6" r="3.7" fill="url(#n)"/>')}<circle cx="16" cy="16" r="3.7" fill="url(#n)"/>${spinAnimation(24)}</g>`,
      glow: "255,200,110",
    },
  ],
  [
    "laser_generator",
    {
      body: `${ICON_BACKDROP}${starDots(21, 7, "#ffd0d0")}
        ${halo("h", [0, "#ff5a4a", 1], [1, "#ff2a2a", 0])}
        <g stroke-linecap="round">
          <path d="M11 16h21" stroke="#ff2a2a" stroke-width="7" opacity=".4">${changing("stroke-width", "7;10;7", 1.2)}</path>
          <path d="M11 16h21" stroke="#ff4a40" stroke-width="3.5"/>
          <path d="M11 16h21" stroke="#fff" stroke-width="1.4"/>
        </g>
        <circle cx="12" cy="16" r="8" fill="url(#h)">${pulseAnimation(0.9, 0.5, 1.2)}</circle>
        <path d="M2 10h7l4 3.5v5L9 22H2Z" fill="#3a424c" stroke="#8b97a5"/>
        <path d="M5 13v6M8 13v6" stroke="#ff6a5a" stroke-width="1.2"/>`,
      glow: "255,60,60",
    },
  ],
  [
    "plasma_generator",
    {
      // Filaments feel their way along the glass of a ball.
      body: `${ICON_BACKDROP}${starDots(25, 8, "#e0d0ff")}
        ${halo("h", [0, "#d9a8ff", 0.9], [0.5, "#7a3cff", 0.45], [1, "#3a1c90", 0.35])}
        <circle cx="16" cy="16" r="12.5" fill="url(#h)" stroke="#a88cff"/>
        <g fill="none" stroke="#f0d8ff" stroke-width="1.3" stroke-linecap="round" stroke-linejoin="round">
          <g>${turned(3, '<path d="M16 16l1.6-3.2-2.6-2.6 2.2-2.6L16 4"/>')}${spinAnimation(9)}</g>
          <g opacity=".6">${turned(2, '<path d="M16 16l-2-3 2.4-3-1.8-2.2L17 4"/>')}${spinAnimation(6, true)}</g>
        </g>
        <circle cx="16" cy="16" r="3" fill="#fff">${changing("r", "3;3.8;3", 0.9)}</circle>`,
      glow: "170,110,255",
    },
  ],
  [
    "gamma_generator",
    {
      // Waves run out in a cone.
      body: `${ICON_BACKDROP}
        <linearGradient id="c"><stop offset="0" stop-color="#7dffb0" stop-opacity=".8"/><stop offset="1" stop-color="#2ad070" stop-opacity="0"/></linearGradient>
        <path d="M6 16 34 1v30Z" fill="url(#c)"/>
        <g fill="none" stroke="#c8ffd8" stroke-width="1.7" stroke-linecap="round">
          <path d="M13 12.2a8 8 0 0 1 0 7.6">${pulseAnimation(1, 0.3, 1)}</path>
          <path d="M18.4 9.4a14 14 0 0 1 0 13.2" opacity=".8">${pulseAnimation(0.8, 0.2, 1.3)}</path>
          <path d="M23.8 6.6a20 20 0 0 1 0 18.8" opacity=".55">${pulseAnimation(0.55, 0.1, 1.6)}</path>
        </g>
        <circle cx="6.5" cy="16" r="4" fill="#e8fff0" stroke="#50e68c" stroke-width="1.5"/>`,
      glow: "80,230,140",
    },
  ],
  [
    "antimatter",
    {
      // A particle and its opposite circle each other.
      body: `${ICON_BACKDROP}${starDots(31, 8, "#ffd0f4")}
        ${halo("h", [0, "#ffd8f6", 0.95], [0.35, "#ff50d2", 0.6], [1, "#ff50d2", 0])}
        <circle cx="16" cy="16" r="11" fill="url(#h)">${changing("r", "11;13;11", 1.6)}</circle>
        <g fill="none" stroke-width="1.8" stroke-linecap="round">
          <path d="M16 5a11 11 0 0 0-11 11" stroke="#ff8ce4"/><path d="M16 27a11 11 0 0 0 11-11" stroke="#8cd8ff"/>
          <circle cx="16" cy="5" r="2.8" fill="#ff50d2" stroke="#ffe0f8" stroke-width="1"/>
          <circle cx="16" cy="27" r="2.8" fill="#50b8ff" stroke="#e0f4ff" stroke-width="1"/>
          ${spinAnimation(3)}
        </g>
        <circle cx="16" cy="16" r="2.4" fill="#fff"/>`,
      glow: "255,80,210",
    },
  ],
  [
    "elemental_stabilizer",
    {
      // A crystal that keeps something in.
      body: `${ICON_BACKDROP}
        <linearGradient id="c" x2="1" y2="1"><stop offset="0" stop-color="#e8faff"/><stop offset=".5" stop-color="#5aa8c8"/><stop offset="1" stop-color="#1c4a64"/></linearGradient>
        ${halo("h", [0, "#fff", 1], [0.4, "#8cd7f5", 0.9], [1, "#8cd7f5", 0])}
        <path d="${HEXAGON}" fill="url(#c)" stroke="#d0f2ff" stroke-width="1.3" stroke-linejoin="round"/>
        <path d="M16 10 21.2 13v6L16 22l-5.2-3v-6Z" fill="#08202e" stroke="#a8e4fa"/>
        <path d="M16 4.5V10M26 10.25 21.2 13M26 21.75 21.2 19M16 27.5V22M6 21.75 10.8 19M6 10.25 10.8 13" stroke="#c8eeff"/>
        <circle cx="16" cy="16" r="5" fill="url(#h)">${pulseAnimation(1, 0.4, 2.4)}</circle>`,
      glow: "140,215,245",
    },
  ],
  [
    "strange_matter",
    {
      // Three quarks in a drop that spreads.
      body: `${ICON_BACKDROP}${starDots(41, 6, "#c8ffe8")}
        ${halo("h", [0, "#2ad8a0", 0.85], [0.75, "#149a78", 0.6], [1, "#46e6b4", 0])}
        <circle cx="16" cy="16" r="13" fill="url(#h)">${changing("r", "13;15;13", 2.4)}</circle>
        <g>
          <path d="M16 9.5 21.6 19.2H10.4Z" fill="none" stroke="#d8fff0" stroke-width="1.4"/>
          <circle cx="16" cy="9.5" r="3.5" fill="#ff6a7a"/><circle cx="21.6" cy="19.2" r="3.5" fill="#ffd75a"/><circle cx="10.4" cy="19.2" r="3.5" fill="#6ab4ff"/>
          ${spinAnimation(7)}
        </g>`,
      glow: "70,230,180",
    },
  ],
  [
    "hyper_acid",
    {
      // A drop falls into a pool that never stops bubbling.
      body: `${ICON_BACKDROP}
        <linearGradient id="c" x2="0" y2="1"><stop offset="0" stop-color="#d8ff6a"/><stop offset="1" stop-color="#3c8a0c"/></linearGradient>
        <path d="M0 20q4-3 8 0t8 0 8 0 8 0v12H0Z" fill="url(#c)"/>
        <path d="M16 3.5c3.2 4.6 4.6 6.6 4.6 9a4.6 4.6 0 0 1-9.2 0c0-2.4 1.4-4.4 4.6-9Z" fill="#a8ff3c"/>
        <path d="M13.6 12.6a2.4 2.4 0 0 0 2 2.4" fill="none" stroke="#f4ffd8" stroke-width="1.2" stroke-linecap="round"/>
        <g fill="#eaffb0">
          <circle cx="7" cy="25" r="1.6">${changing("cy", "30;21", 2)}</circle>
          <circle cx="18" cy="27" r="1.2">${changing("cy", "31;21", 1.5)}</circle>
          <circle cx="25" cy="24" r="2">${changing("cy", "31;22", 2.6)}</circle>
        </g>`,
      glow: "150,255,60",
    },
  ],
  [
    "field_generator",
    {
      // Ripples run over a bubble.
      body: `${ICON_BACKDROP}${starDots(51, 7, "#cfe6ff")}
        ${halo("h", [0.5, "#3c8cff", 0.05], [0.85, "#5aaaff", 0.45], [1, "#a8d4ff", 0.85])}
        <circle cx="16" cy="16" r="13" fill="url(#h)" stroke="#c8e4ff" stroke-width="1.2"/>
        <circle cx="16" cy="16" r="9" fill="none" stroke="#8cc4ff">${changing("r", "4;13", 2)}${changing("opacity", "1;0", 2)}</circle>
        <path d="M7.5 11.5a9.6 9.6 0 0 1 5-4.6" fill="none" stroke="#fff" stroke-width="1.6" stroke-linecap="round"/>
        <path d="M16 12.2 19.3 14.1v3.8L16 19.8l-3.3-1.9v-3.8Z" fill="#e8f4ff" stroke="#5aaaff"/>`,
      glow: "90,170,255",
    },
  ],
  [
    "fusion_core",
    {
      // A small sun in its ring of magnets.
      body: `${ICON_BACKDROP}${starDots(61, 7, "#fff0c8")}
        ${halo("h", [0, "#fff", 1], [0.35, "#ffe28a", 1], [0.6, "#ff9a2a", 0.75], [1, "#ff7a1a", 0])}
        <circle cx="16" cy="16" r="12" fill="url(#h)">${changing("r", "12;13.5;12", 1.4)}</circle>
        <g fill="none">
          <circle cx="16" cy="16" r="12.6" stroke="#5a4a34" stroke-width="2.6"/>
          <circle cx="16" cy="16" r="12.6" stroke="#ffd27a" stroke-width="2.6" stroke-dasharray="6.6 6.6"/>
          ${spinAnimation(12)}
        </g>`,
      glow: "255,200,80",
    },
  ],
  [
    "vacuum_generator",
    {
      // A bubble of nothing grows.
      body: `${ICON_BACKDROP}${starDots(71, 9, "#e6dcff")}
        ${halo("h", [0.6, "#aa78ff", 0.8], [1, "#7a3cff", 0])}
        <circle cx="16" cy="16" r="14" fill="url(#h)">${changing("r", "9;16", 3)}</circle>
        <circle cx="16" cy="16" r="9" fill="#000" stroke="#e0ccff" stroke-width="1.6">${changing("r", "5.5;10.5", 3)}</circle>
        <circle cx="16" cy="16" r="1.3" fill="#fff">${pulseAnimation(1, 0.2, 1.5)}</circle>`,
      glow: "170,120,255",
    },
  ],
  [
    "warp_generator",
    {
      // Space flows past a bubble.
      body: `${ICON_BACKDROP}${starDots(83, 7, "#cfe0ff")}
        <linearGradient id="c"><stop offset="0" stop-color="#3c78ff" stop-opacity="0"/><stop offset=".6" stop-color="#78b4ff"/><stop offset="1" stop-color="#fff"/></linearGradient>
        <g fill="none" stroke="url(#c)" stroke-width="1.5" stroke-linecap="round">
          <path d="M1 6q12-1 17-2.5t13-1"/><path d="M1 11q9 0 13-3t17-1">${pulseAnimation(1, 0.4, 1.1)}</path>
          <path d="M1 21q9 0 13 3t17 1">${pulseAnimation(0.5, 1, 1.1)}</path><path d="M1 26q12 1 17 2.5t13 1"/>
        </g>
        <ellipse cx="17" cy="16" rx="9.5" ry="6" fill="#1c48a8" fill-opacity=".6" stroke="#a8ccff" stroke-width="1.3">${changing("rx", "9.5;11;9.5", 1.6)}</ellipse>
        <path d="M23.5 16 12 19.2l2.4-3.2L12 12.8Z" fill="#fff"/>`,
      glow: "80,150,255",
    },
  ],
  [
    "varnium",
    {
      // Light runs over the facets of a red metal.
      body: `<rect width="32" height="32" fill="#1a0406"/>
        <linearGradient id="c" x1="0" x2="1" y2="1"><stop offset="0" stop-color="#6a0c10"/><stop offset=".45" stop-color="#ff5040">${changing("offset", ".1;.9;.1", 4)}</stop><stop offset="1" stop-color="#7a1014"/></linearGradient>
        <path d="${HEXAGON}" fill="url(#c)" stroke="#ff9a8a" stroke-width="1.3" stroke-linejoin="round"/>
        <path d="M16 16 6 10.25M16 16l10-5.75M16 16v11.5" stroke="#ffb4a4" stroke-width="1.1"/>
        <path d="M16 4.5 26 10.25 16 16 6 10.25Z" fill="#fff" opacity=".22">${pulseAnimation(0.22, 0.4, 4)}</path>`,
      glow: "255,70,60",
    },
  ],
  [
    "kinetium",
    {
      // Blows go in from all sides, and one pulse comes out.
      body: `${ICON_BACKDROP}${starDots(97, 6, "#d8c8ff")}
        ${halo("h", [0, "#f0e4ff", 1], [0.5, "#965aff", 0.85], [1, "#5a28c8", 0])}
        <circle cx="16" cy="16" r="12" fill="none" stroke="#b48cff" stroke-width="1.5">${changing("r", "5;16", 1.8)}${changing("opacity", "1;0", 1.8)}</circle>
        <g fill="none" stroke="#d8c4ff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${turned(4, '<path d="M12.8 3.6 16 6.8l3.2-3.2"/>')}</g>
        <circle cx="16" cy="16" r="8.5" fill="url(#h)">${changing("r", "6.5;8.5;6.5", 1.8)}</circle>
        <path d="M16 11.4 20 13.7v4.6L16 20.6l-4-2.3v-4.6Z" fill="#2a1450" stroke="#f0e4ff" stroke-width="1.2"/>`,
      glow: "150,90,255",
    },
  ],
]);

/** The CSS image of an icon's body. */
function svgDataUrl(body: string): string {
  // The namespace is required: an image is parsed as a document of its own, and without it the
  // elements would not count as SVG. The viewBox lets the 32 units stretch to any size of swatch.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${body}</svg>`;
  // Encoding is needed for the "#" of colours and gradient references, which would otherwise begin
  // the fragment and cut the picture off, and for the double quotes, which would end the url()
  // early. Parentheses stay as they are, which the quotes around the address allow.
  return `url("data:image/svg+xml;utf8,${encodeURIComponent(svg)}")`;
}

/**
 * Asked anew for each style and not remembered, so a changed setting counts from the next call on.
 * Nothing here listens for the change itself.
 */
function prefersReducedMotion(): boolean {
  try {
    // Where matchMedia doesn't exist, as outside a browser, this line throws; the answer is then
    // false and the icons move.
    return matchMedia("(prefers-reduced-motion: reduce)").matches;
  } catch {
    return false;
  }
}

/** Finished images by material id, with and without motion. */
const images = new Map<string, string>();

/** The style of a swatch element; null for a material that shows its ordinary swatch. */
export function scifiIconStyle(materialId: string): CSSProperties | null {
  const icon = SCIFI_ICONS.get(materialId);
  if (!icon) return null;
  // Read before the cache is consulted, because the wish is part of the key.
  const still = prefersReducedMotion();
  // The moving picture of "neutronium" is kept under "neutronium:0" and the still one under
  // "neutronium:1". Without the last part, whichever was built first would be shown for both
  // wishes.
  const key = `${materialId}:${still ? 1 : 0}`;
  let backgroundImage = images.get(key);
  if (backgroundImage === undefined) {
    // Removes whole animation elements and leaves the shapes around them, which then show their
    // own attributes. [^>]* stops at the first ">", so a match can't run on into the next element;
    // an animation written with a separate closing tag would not be matched and would go on
    // moving.
    backgroundImage = svgDataUrl(still ? icon.body.replace(/<animate(Transform)?\s[^>]*\/>/g, "") : icon.body);
    // Unknown ids have returned by now, so the map holds two images at most for each icon.
    images.set(key, backgroundImage);
  }
  // A new object on each call; only the costly image text is shared. The glow "160,200,255"
  // becomes rgba(160,200,255,0.6) here, which is why the table holds it without brackets.
  return {
    backgroundColor: "#05060c",
    backgroundImage,
    backgroundSize: "100% 100%",
    boxShadow: `0 0 5px 1px rgba(${icon.glow},0.6), inset 0 0 0 1px rgba(255,255,255,0.14)`,
  };
}
