// Drawn circuits for tests, stepped without the rest of the world.
import { bakeScene } from "../../state/bake/bakeScene";
import { STATE } from "../../state/circuits/deviceParams";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { sheet } from "../../state/testSheet";
import { newReactionStats } from "../fire/reactions";
import { GasGrid } from "../gas/gasGrid";
import { DEVICE_FLAGS } from "./electricCircuit";
import { ElectricNetwork, newElectricStats } from "./electricNetwork";

export class TestBoard {
  readonly state: SimState;
  readonly network = new ElectricNetwork();
  readonly stats = newElectricStats();
  readonly reactions = newReactionStats();
  readonly grid = new GasGrid();
  now = 0;
  private substep = 0;

  /** A sheet of millimetre cells, one string a row. */
  constructor(...rows: string[]) {
    // No lattice site lies on the border of a cell.
    const geom = { kind: "pixels", x: -1e-5, y: -1e-5, ...sheet(...rows) } as const;
    const shapes = [{ geom, fill: { type: "empty" }, welded: true } as const];
    const body = { id: "board", kind: "target", position: [0, 0], latticeAngle: 0, jitter: 0, shapes } as const;
    const { state, info } = bakeScene({ id: "board", name: "Board", h: 0.0005, bodies: [body] });
    this.state = state;
    this.grid.resize(info.bounds, info.h);
  }

  run(substeps = 1, dt = 1e-4): this {
    for (let k = 0; k < substeps; k++) {
      this.now += dt;
      this.network.step(this.state, dt, this.now, ++this.substep, this.grid, this.reactions, this.stats);
    }
    return this;
  }

  /** The device made of a material. */
  device(material: string): number {
    return this.state.devMat.indexOf(materialIndex(material));
  }

  /** A state value of the device made of a material. */
  value(material: string, place: keyof typeof STATE): number {
    return this.state.devS[8 * this.device(material) + STATE[place]];
  }

  is(material: string, mark: keyof typeof DEVICE_FLAGS): boolean {
    return (this.state.devF[this.device(material)] & DEVICE_FLAGS[mark]) !== 0;
  }

  particles(material: string): number[] {
    const index = materialIndex(material);
    return [...this.state.matId.keys()].filter((i) => this.state.matId[i] === index);
  }
}
