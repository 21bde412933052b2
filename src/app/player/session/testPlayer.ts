// A player without a page, for tests: a small scene on its stage, and the simulation in the same thread.
import type { Composition } from "../../../scene/sceneTypes";
import { SimClient } from "../../../sim/world/client/SimClient";
import { TestThread } from "../../../sim/world/client/testThread";
import type { SimRequest } from "../../../sim/world/protocol";
import { DEFAULT_SETTINGS } from "../../../ui/state/settings";
import { useAppStore } from "../../../ui/state/store";
import { PlayerSession } from "./session";

/** A pistol round at a thin plate. */
export const SMALL_STAGE: Composition = {
  targets: [{ targetId: "steel3", x: 0, y: 0, rotation: 0 }],
  shots: [{ projectileId: "9mm_fmj", x: -0.02, y: 0, speed: 400, angle: 0 }],
  quality: "low",
  budget: 2000,
  seed: 7,
  gravity: true,
};

class RecordingThread extends TestThread {
  readonly requests: SimRequest[] = [];

  override postMessage(request: SimRequest, transfer: Transferable[]): void {
    this.requests.push(request);
    super.postMessage(request, transfer);
  }
}

export function startTestPlayer() {
  useAppStore.setState({
    screen: "game",
    tab: "player",
    materialTuning: {},
    tunedElsewhere: false,
    settings: DEFAULT_SETTINGS,
  });
  const session = new PlayerSession(DEFAULT_SETTINGS);
  const thread = new RecordingThread();
  session.client = new SimClient(thread, { on: false, engine: true, contacts: true });
  session.camera.width = 800;
  session.camera.height = 400;
  session.edit(SMALL_STAGE);
  /** All requests of one kind so far. */
  const asked = <Type extends SimRequest["type"]>(type: Type) =>
    thread.requests.filter((request): request is Extract<SimRequest, { type: Type }> => request.type === type);
  return { session, thread, asked };
}
