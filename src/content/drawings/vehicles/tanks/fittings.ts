// Sub-assemblies that the drawings of tanks share: racked rounds, an engine and gears in section. Millimetres.
import { fittingQuad, hollowFittingQuad, type TankFitting } from "../../../tanks/measured";

/** Rounds on shelves, each lying along x with its case at x. */
export function ammoRackFittings(
  x: number,
  y: number,
  count: number,
  roundLength: number,
  calibre: number,
  label: string,
  turret = false,
): TankFitting[] {
  const pitch = 1.25 * calibre;
  const end = x + roundLength;
  const caseLength = 0.58 * roundLength;
  const shell = x + caseLength;
  const inset = 0.14 * (end - shell);
  const lying = (x0: number, x1: number, middle: number, height: number, material: string, name: string) =>
    fittingQuad(x0, middle - height / 2, x1, middle + height / 2, material, name, turret);

  const rounds = Array.from({ length: count }, (_, k) => {
    const middle = y + pitch * (k + 0.5);
    const round = [
      lying(x, shell, middle, 0.95 * calibre, "brass", "estojo"),
      lying(x + 0.1 * caseLength, x + 0.9 * caseLength, middle, 0.72 * calibre, "propellant", "propelente"),
      lying(shell, end, middle, calibre, "steel_mild", "granada"),
      lying(shell + inset, end - inset, middle, 0.66 * calibre, "comp_b", "carga"),
    ];
    if (k < count - 1) round.push(lying(x - 20, end + 20, y + pitch * (k + 1), 16, "steel_mild", label));
    return round;
  });
  return [
    ...hollowFittingQuad(x - 20, y - 40, end + 20, y + count * pitch + 10, 16, "steel_mild", label, turret),
    ...rounds.flat(),
  ];
}

/** A round seen from its end, standing in a rack of the turret. */
export function roundEndFittings(x: number, y: number, caseRadius: number, chargeRadius: number): TankFitting[] {
  const octagon = (radius: number, material: string, label: string): TankFitting => ({
    turret: true,
    points: Array.from({ length: 8 }, (_, k) => {
      const angle = ((k + 0.5) * Math.PI) / 4;
      return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)] as const;
    }),
    material,
    label,
  });
  return [octagon(caseRadius, "brass", "estojo"), octagon(chargeRadius, "propellant", "propelente")];
}

/**
 * An engine in line between x0 and x1, in the frame of the hull, with one cylinder for each piston. `scale` stretches
 * its heights, those of the pistons too.
 */
export function engineCutawayFittings(
  x0: number,
  x1: number,
  scale: number,
  bore: number,
  pitch: number,
  pistonHeights: readonly number[],
): TankFitting[] {
  const h = (height: number) => Math.round(height * scale);
  const first = x0 + (x1 - x0 - (pistonHeights.length - 1) * pitch - bore) / 2;
  const lefts = pistonHeights.map((_, k) => first + k * pitch);

  const cylinders = pistonHeights.flatMap((piston, k) => {
    const left = lefts[k];
    const middle = left + bore / 2;
    return [
      fittingQuad(left, h(430), left + bore, h(670), null, "cilindro"),
      fittingQuad(middle - 12, h(355), middle + 12, h(piston) + 20, "steel_rha", "biela"),
      fittingQuad(left, h(piston), left + bore, h(piston + 90), "al_6061", "pistão"),
      fittingQuad(middle - 8, h(650), middle + 8, h(815), "steel_rha", "válvula"),
    ];
  });
  return [
    fittingQuad(x0 + 60, 20, x0 + 140, h(180), "steel_rha", "apoio do motor"),
    fittingQuad(x1 - 140, 20, x1 - 60, h(180), "steel_rha", "apoio do motor"),
    ...hollowFittingQuad(x0 + 20, h(130), x1 - 20, h(280), 22, "cast_iron", "cárter de óleo"),
    { ...fittingQuad(x0 + 42, h(130) + 22, x1 - 42, h(200), "oil_hydraulic", "óleo"), welded: false },
    ...hollowFittingQuad(x0, h(260), x1, h(420), 30, "cast_iron", "cárter do virabrequim"),
    fittingQuad(x0 - 30, h(320), x1 + 30, h(360), "steel_rha", "virabrequim"),
    ...lefts.map((left) =>
      fittingQuad(left + 0.3 * bore, h(290), left + 0.7 * bore, h(320), "steel_rha", "contrapeso"),
    ),
    fittingQuad(x0, h(400), x1, h(690), "cast_iron", "bloco do motor"),
    ...cylinders,
    fittingQuad(x0, h(690), x1, h(790), "al_6061", "cabeçote"),
    ...hollowFittingQuad(x0 - 10, h(780), x1 + 10, h(870), 22, "steel_mild", "tampa das válvulas"),
    fittingQuad(x0 + 15, h(780) + 30, x1 - 15, h(870) - 30, "steel_rha", "comando de válvulas"),
  ];
}

/** Gears in pairs, the lower ones on one shaft and the upper ones on another; `halves` are half their widths. */
export function gearPairFittings(
  x0: number,
  x1: number,
  y: number,
  diameter: number,
  halves: readonly [lower: number, upper: number],
  places: readonly number[],
): TankFitting[] {
  const rows = halves.map((half, k) => ({ half, bottom: y + k * diameter }));
  return [
    ...rows.map(({ bottom }) => {
      const axis = bottom + diameter / 2;
      return fittingQuad(x0, axis - 15, x1, axis + 15, "steel_rha", "eixo da transmissão");
    }),
    ...places.flatMap((x) =>
      rows.map(({ half, bottom }) =>
        fittingQuad(x - half, bottom, x + half, bottom + diameter, "steel_rha", "engrenagem"),
      ),
    ),
  ];
}
