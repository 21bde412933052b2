// The pass that draws the screen from the finished picture: it bends the picture and lays the effects of imaginary
// physics over it.
import { ATTRIB_FULLSCREEN_VS, type ShaderPair, type ShaderProgramTable } from "./common";
import { ANTI_BURST, FUSION_BURST } from "./exotic/bursts";
import { DENSE } from "./exotic/denseMatter";
import { FIELD, TORN_FIELD } from "./exotic/field";
import { CHARGE, HELD } from "./exotic/held";
import { HOLE } from "./exotic/hole";
import { type ScreenEffect, TOOLS } from "./exotic/tools";
import { VACUUM } from "./exotic/vacuum";
import { WARP } from "./exotic/warp";
import { BINARY, MERGER, PULSE } from "./exotic/waves";

/** Most effects in one picture. */
export const ITEM_SLOTS = 8;

/** The types of effects, as the fourth value of an item's first vector. */
export const EXOTIC_ITEM = {
  HOLE: 1,
  DENSE: 2,
  HELD: 3,
  ANTI_BURST: 4,
  FUSION_BURST: 5,
  FIELD: 6,
  BINARY: 7,
  MERGER: 8,
  VACUUM: 9,
  WARP: 10,
  PULSE: 11,
  CHARGE: 12,
  TORN_FIELD: 13,
} as const;

export type ItemType = (typeof EXOTIC_ITEM)[keyof typeof EXOTIC_ITEM];

/** Some call functions of those before them. */
const EFFECTS: Readonly<Record<ItemType, ScreenEffect>> = {
  [EXOTIC_ITEM.HOLE]: HOLE,
  [EXOTIC_ITEM.DENSE]: DENSE,
  [EXOTIC_ITEM.HELD]: HELD,
  [EXOTIC_ITEM.ANTI_BURST]: ANTI_BURST,
  [EXOTIC_ITEM.FUSION_BURST]: FUSION_BURST,
  [EXOTIC_ITEM.FIELD]: FIELD,
  [EXOTIC_ITEM.BINARY]: BINARY,
  [EXOTIC_ITEM.MERGER]: MERGER,
  [EXOTIC_ITEM.VACUUM]: VACUUM,
  [EXOTIC_ITEM.WARP]: WARP,
  [EXOTIC_ITEM.PULSE]: PULSE,
  [EXOTIC_ITEM.CHARGE]: CHARGE,
  [EXOTIC_ITEM.TORN_FIELD]: TORN_FIELD,
};

const ALL_TYPES = Object.values(EXOTIC_ITEM);

/** Goes through the items in `slots` slots, and does a part of each whose type is one of `types`. */
function eachItem(part: "lens" | "light" | "cover", types: readonly ItemType[], slots: number): string {
  const cases = types.flatMap((type) => {
    const statement = EFFECTS[type][part];
    return statement ? [`if (a.w == ${type}.0) { ${statement} }`] : [];
  });
  if (cases.length === 0) return "";
  // Phones want a fixed end.
  return `for (int k = 0; k < ${slots}; k++) {
    if (k < uCount) {
      vec4 a = uA[k];
      vec4 b = uB[k];
      vec2 d = here + (uCenter - a.xy);
      float r = length(d) + 1e-9;
      ${cases.join("\n      else ")}
    }
  }`;
}

const fragment = (types: readonly ItemType[], slots: number) => `#version 300 es
precision highp float;
precision highp int;
uniform sampler2D uScene;
uniform int uCount;
uniform vec4 uA[${ITEM_SLOTS}];
uniform vec4 uB[${ITEM_SLOTS}];
out vec4 fragColor;
${TOOLS}${ALL_TYPES.map((type) => EFFECTS[type].source).join("")}
vec3 picture(vec2 at) { return textureLod(uScene, clamp(at, 0.0, 1.0), 0.0).rgb; }

void main() {
  pixel = gl_FragCoord.xy;
  px = 1.0 / uZoomPx;
  // All points are relative to the centre of the view: far from the origin, floats can't tell pixels apart.
  vec2 here = (pixel - 0.5 * uViewport) * px;

  Sight sight = Sight(here, 1.0, 0.0, vec2(0.0), 0.0);
  ${eachItem("lens", types, slots)}

  vec2 at = 0.5 + sight.at * uZoomPx / uViewport;
  vec3 colour = picture(at);
  if (sight.damage > 0.001) {
    vec2 split = sight.split * uZoomPx / uViewport;
    colour = vec3(picture(at + split).r, colour.g, picture(at - split).b) * sight.open;
    colour = damaged(colour, sight.damage, sight.lost);
  } else {
    colour *= sight.open;
  }

  ${eachItem("light", types, slots)}
  ${eachItem("cover", types, slots)}
  fragColor = vec4(colour, 1.0);
}
`;

export const EXOTIC_SHADERS: ShaderProgramTable = {
  main: { vs: ATTRIB_FULLSCREEN_VS, fs: fragment(ALL_TYPES, ITEM_SLOTS) },
};

/** The same picture of `slots` items that are all of some `types`. */
export function exoticShadersFor(types: readonly ItemType[], slots: number): ShaderPair {
  return { vs: ATTRIB_FULLSCREEN_VS, fs: fragment(types, slots) };
}
