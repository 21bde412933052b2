// The player's shared state, outside the interface. The controls, the input, Fire and the frame loop are plain
// functions that work on one session; components show its `state` and call those functions.
import { createStore, type StoreApi } from "zustand/vanilla";
import { soundEngine, soundOptions } from "../../../audio/engine/SoundEngine";
import { SoundFeed, type SoundTap } from "../../../audio/feed/SoundFeed";
import { EXPERIMENTS } from "../../../content/experiments";
import type { GpuBrake } from "../../../render/gpu/gpuBrake";
import type { Composition, Point } from "../../../scene/sceneTypes";
import type { BakeInfo } from "../../../sim/state/bakeInfo";
import type { FrameRecords } from "../../../sim/state/renderRecord";
import type { SimClient } from "../../../sim/world/client/SimClient";
import { SAFE_START } from "../../../ui/device/startMarker";
import { defaultQualityId, type Settings } from "../../../ui/state/settings";
import type { CompositionOverlay } from "../stage/CompositionOverlay";
import { Camera2D } from "../stage/camera";
import {
  dropUnknownItems,
  type ItemRef,
  placedDesigns,
  type StageItem,
  sameComposition,
  sameTargets,
} from "../stage/compositionEdits";
import { createCostSampler, type LighterScene } from "./qualityRules";
import type { RenderLayers } from "./renderLayers";

/** "compose": the stage is edited. "sim": a scene is loaded and shown. */
type PlayerMode = "compose" | "sim";

/** The lines that tell of the particle under the pointer; the place is in pixels of the stage. */
interface ProbeTooltip {
  readonly x: number;
  readonly y: number;
  readonly lines: readonly string[];
}

/** The field that edits a shot's speed, over its label on the stage. */
export interface SpeedEditor {
  readonly index: number;
  readonly x: number;
  readonly y: number;
}

/** A press that asks what to add: its place on the stage and in the world, and the size of the view then. */
export interface AddMenuRequest {
  readonly x: number;
  readonly y: number;
  readonly wx: number;
  readonly wy: number;
  readonly vw: number;
  readonly vh: number;
  readonly touch: boolean;
}

/** What is picked from the catalogue for a point of the world. */
export interface PickerRequest {
  readonly kind: "projectile" | "target" | "body";
  readonly wx: number;
  readonly wy: number;
}

/** A scene too heavy for the device, and what would run instead. */
export interface HeavyOffer {
  readonly particles: number;
  /** It is heavy for its extent, not for its particles. */
  readonly wide: boolean;
  readonly lighter: LighterScene;
}

/** What the controls show. */
export interface PlayerState {
  readonly experimentId: string;
  /** What is edited and fired; `edit` changes it. */
  readonly composition: Composition;
  /** The same composition, but it stays the same object while only locks change. */
  readonly effective: Composition;
  readonly mode: PlayerMode;
  /** The simulation advances. */
  readonly playing: boolean;
  /** The run has not advanced yet. */
  readonly atStart: boolean;
  readonly speedMode: "auto" | "manual";
  /** Multiplies the automatic speed: 0.1 to 10. */
  readonly pace: number;
  /** Simulated seconds per wall-clock second. */
  readonly manualSpeed: number;
  /** Colours of the particles: 0 normal, 1 heat, 2 speed, 3 damage, 4 material, 5 electric. */
  readonly viewMode: number;
  /** The loaded scene. */
  readonly bakeInfo: BakeInfo | null;
  readonly errorText: string | null;
  /** A scene is composed and loaded. */
  readonly building: boolean;
  readonly probe: ProbeTooltip | null;
  readonly speedEditor: SpeedEditor | null;
  readonly selection: ItemRef | null;
  readonly addMenu: AddMenuRequest | null;
  readonly picker: PickerRequest | null;
  /** The notice of a safe start is still to be read. */
  readonly safeStartNotice: boolean;
  /** The side panel lies over the stage and follows the store's `panelOpen`. */
  readonly drawerMode: boolean;
  /** The column of readings beside the stage is open; only a run outside drawer mode can close it. */
  readonly readingsOpen: boolean;
  /** The level to which the automatic quality went down. */
  readonly autoQuality: number | null;
  /** The graphics driver can't draw at all. */
  readonly gpuFailed: boolean;
  /** A level above what the device is trusted with, to be confirmed in the dialog. */
  readonly riskyQuality: number | null;
  readonly heavyOffer: HeavyOffer | null;
}

/** A view element for each reading; its text is written directly. `capped` is a note that is hidden and shown. */
export type HudSlot =
  | "time"
  | "speed"
  | "fps"
  | "capped"
  | "active"
  | "projSpeed"
  | "projKe"
  | "pen"
  | "contact"
  | "broken"
  | "maxT"
  | "phase"
  | "reaction"
  | "pressure"
  | "fission"
  | "electric"
  | "energy"
  | "scaleBar"
  | "scaleText"
  | "perf";

export type HudSlots = Partial<Record<HudSlot, HTMLElement | null>>;

/** How the user has left the stage to see a run. */
interface LayoutView {
  /** The point of the world in the upper left corner. */
  readonly corner: Point;
  readonly zoom: number;
}

/** The view that the camera eases toward. */
export interface FollowTarget {
  readonly x: number;
  readonly y: number;
  readonly zoom: number;
}

/** An experiment opens with the quality that the user has chosen for all. */
export function openedComposition(composition: Composition, quality: string): Composition {
  return { ...composition, quality, shots: composition.shots.map((shot) => ({ ...shot })) };
}

/** A recording in which every picture is exactly one sixtieth of a second of the run. */
export interface FrameRecorder {
  readonly sound: SoundTap;
  /** It can take the next picture. */
  ready(): boolean;
  addFrame(surface: HTMLCanvasElement): void;
}

function startState(settings: Settings): PlayerState {
  const [experiment] = EXPERIMENTS;
  const composition = openedComposition(experiment.comp, defaultQualityId(settings));
  return {
    experimentId: experiment.id,
    composition,
    effective: composition,
    mode: "compose",
    playing: false,
    atStart: true,
    speedMode: "auto",
    pace: 1,
    manualSpeed: 0.001,
    viewMode: 0,
    bakeInfo: null,
    errorText: null,
    building: false,
    probe: null,
    speedEditor: null,
    selection: null,
    addMenu: null,
    picker: null,
    safeStartNotice: SAFE_START,
    drawerMode: false,
    readingsOpen: false,
    autoQuality: null,
    gpuFailed: false,
    riskyQuality: null,
    heavyOffer: null,
  };
}

/** Everything but the composition. */
export type PlayerChanges = Partial<Omit<PlayerState, "composition" | "effective">>;

/** Only an experiment comes without gravity. No control would turn it on again, so other targets have it. */
function withGravity(composition: Composition, before: Composition, { experimentId }: PlayerChanges): Composition {
  const isOwn = composition.gravity || experimentId !== undefined || sameTargets(composition, before);
  return isOwn ? composition : { ...composition, gravity: true };
}

export class PlayerSession {
  /** Components read it with `usePlayer`; whoever must act on a change subscribes. */
  readonly store: StoreApi<PlayerState>;
  readonly camera = new Camera2D();
  readonly sound = new SoundFeed(soundEngine, soundOptions);
  /** The user prefers pictures that move and flash less. */
  readonly calm = typeof matchMedia !== "undefined" && matchMedia("(prefers-reduced-motion: reduce)").matches;
  /** Elements of the stage: the drawing surface, the layer over it, and the ring that a long press shows. */
  surface: HTMLCanvasElement | null = null;
  overlayLayer: SVGSVGElement | null = null;
  pressRing: HTMLElement | null = null;
  readonly hud: HudSlots = {};
  /** From here to `brake`: null until the stage is mounted, and for good on a device that can't draw. */
  layers: RenderLayers | null = null;
  overlay: CompositionOverlay | null = null;
  client: SimClient | null = null;
  brake: GpuBrake | null = null;
  recorder: FrameRecorder | null = null;
  /** Set while the stage is filmed as it is: gets a picture in every display frame, or null while it is hidden. */
  filming: ((surface: HTMLCanvasElement | null) => void) | null = null;
  /** Requests to the frame loop: a frame of the simulation even while it is paused, and a new picture. */
  needTick = true;
  needRedraw = true;
  screenshotRequested = false;
  /** The camera is on its way; whoever moves the camera otherwise sets this to null first. */
  follow: FollowTarget | null = null;
  /** Comes back with the layout; null where the view was fitted. */
  layoutView: LayoutView | null = null;
  /** The pointer is over the stage, so that the frame loop keeps `probeCopy` fresh. */
  hovering = false;
  /** The particles of a drawn frame. */
  probeCopy: FrameRecords | null = null;
  clipboard: StageItem | null = null;
  /** The run stands still only because something is being added to the stage. */
  pausedByAddMenu = false;
  readonly costs = createCostSampler();
  /** The materials or their strength have changed since the scene was loaded. */
  matterChanged = false;
  /** The effective composition that is fired though it is heavy. */
  acceptedHeavy: Composition | null = null;
  /** Ends the note of an unfinished scene once the scene has run for a while. */
  markerTimer: ReturnType<typeof setTimeout> | undefined;

  /** What the items of the effective composition were when it was put on the stage. */
  private designs: readonly object[];

  constructor(settings: Settings, changes: PlayerChanges = {}) {
    this.store = createStore<PlayerState>(() => ({ ...startState(settings), ...changes }));
    this.designs = placedDesigns(this.state.effective);
  }

  get state(): PlayerState {
    return this.store.getState();
  }

  set(changes: PlayerChanges): void {
    this.store.setState(changes);
  }

  /** Lets the run go on or stand still. */
  setPlaying(playing: boolean): void {
    if (playing) this.client?.play();
    else this.client?.pause();
    this.set({ playing });
    this.needTick = true;
  }

  /** Shows the stage again as it is edited. */
  leaveRun(): void {
    if (this.state.mode === "compose") return;
    this.setPlaying(false);
    this.follow = null;
    this.set({ mode: "compose", probe: null });
  }

  /** Replaces the composition, along with other changes. Whatever changes more than locks ends a run. */
  edit(composition: Composition, changes: PlayerChanges = {}): void {
    const { effective } = this.state;
    const known = withGravity(dropUnknownItems(composition), effective, changes);
    const designs = placedDesigns(known);
    const redesigned = designs.some((design, i) => design !== this.designs[i]);
    if (sameComposition(effective, known) && !redesigned) {
      this.store.setState({ ...changes, composition: known });
      return;
    }
    this.designs = designs;
    // A design that was changed keeps its id, and yet the composition is another one.
    const edited = redesigned ? { ...known } : known;
    this.leaveRun();
    // An error tells of the scene as it was, unless nothing runs on this device.
    const errorText = this.client ? null : this.state.errorText;
    this.store.setState({ errorText, ...changes, composition: edited, effective: edited });
  }

  /** For the `ref` of the element that shows a reading. */
  slot(name: HudSlot): (element: HTMLElement | null) => void {
    return (element) => {
      this.hud[name] = element;
    };
  }
}
