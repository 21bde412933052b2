// The state that the whole interface shares: which screen is shown, the settings, and what one screen hands to another.
import { create } from "zustand";
import type { PixelArt } from "../../scene/sceneTypes";
import { type MaterialTuning, sanitizeTuning } from "../../sim/state/tuning/tuning";
import { loadSettings, type Settings, type SettingsTab } from "./settings";
import { followTuning, loadTuning, saveTuning } from "./tuningStorage";

type Screen = "splash" | "menu" | "game";
/** The tabs of the two editors. */
type BuilderTab = "projectiles" | "targets";
export type Tab = "player" | "library" | BuilderTab;
export type DesignKind = "projectile" | "target";

interface PendingEdit {
  readonly kind: DesignKind;
  readonly id: string;
}

interface PendingArt {
  readonly kind: DesignKind;
  readonly art: PixelArt;
  readonly name: string;
}

export interface PendingItems {
  readonly projectile: string | null;
  readonly target: string | null;
}

export interface AppState {
  /** What lies over the app. */
  readonly screen: Screen;
  /** Replaced as a whole by every change; the player stores it. */
  readonly settings: Settings;
  readonly materialTuning: MaterialTuning;
  /** The tuning has come from another tab of the browser. */
  readonly tunedElsewhere: boolean;
  /** The settings dialog is open on this tab. */
  readonly settingsTab: SettingsTab | null;
  /** The material that the material lab opens on. */
  readonly materialLabFocus: string | null;
  readonly tab: Tab;
  /** The editor that was shown last. */
  readonly builder: BuilderTab;
  /** Full screen, without the header. */
  readonly immersive: boolean;
  /** The player's side panel, where it is a drawer. */
  readonly panelOpen: boolean;
  /** Hand-offs: the screen that a pending thing is meant for takes it once. */
  readonly pendingProjectile: string | null;
  readonly pendingTarget: string | null;
  readonly pendingEdit: PendingEdit | null;
  readonly pendingArt: PendingArt | null;
  /** Grows with every change of the user's designs. */
  readonly libraryVersion: number;
  /** The last of these changes has come from another tab of the browser. */
  readonly libraryChangedElsewhere: boolean;
  /** When the player last stopped and last started playing, ms since the epoch; 0 is never. */
  readonly simEndedAt: number;
  readonly simStartedAt: number;
  /** A recording runs, or its outcome is shown. */
  readonly recording: boolean;
  /** The player plays, builds a scene or asks something. */
  readonly playerBusy: boolean;

  setScreen(screen: Screen): void;
  setSettings(settings: Settings): void;
  patchSettings(changes: Partial<Settings>): void;
  /** False when it lasts for this visit only, since the device doesn't store it. */
  setMaterialTuning(overrides: MaterialTuning): boolean;
  openSettings(tab?: SettingsTab): void;
  closeSettings(): void;
  setMaterialLab(on: boolean, materialId?: string): void;
  setTab(tab: Tab): void;
  setImmersive(immersive: boolean): void;
  setPanelOpen(open: boolean | ((wasOpen: boolean) => boolean)): void;
  testInPlayer(kind: DesignKind, id: string): void;
  consumePending(): PendingItems;
  editItem(kind: DesignKind, id: string): void;
  consumeEdit(): PendingEdit | null;
  sendArt(kind: DesignKind, art: PixelArt, name: string): void;
  consumeArt(): PendingArt | null;
  bumpLibrary(elsewhere?: boolean): void;
  noteSimStarted(): void;
  noteSimEnded(): void;
  setRecording(recording: boolean): void;
  setPlayerBusy(playerBusy: boolean): void;
}

function selectTab(tab: Tab): Pick<AppState, "tab"> & Partial<Pick<AppState, "builder">> {
  return tab === "projectiles" || tab === "targets" ? { tab, builder: tab } : { tab };
}

export function editorTab(kind: DesignKind): BuilderTab {
  return kind === "projectile" ? "projectiles" : "targets";
}

export const useAppStore = create<AppState>()((set, get) => ({
  screen: "splash",
  settings: loadSettings(),
  materialTuning: loadTuning(),
  tunedElsewhere: false,
  settingsTab: null,
  materialLabFocus: null,
  tab: "player",
  builder: "projectiles",
  immersive: false,
  panelOpen: false,
  pendingProjectile: null,
  pendingTarget: null,
  pendingEdit: null,
  pendingArt: null,
  libraryVersion: 0,
  libraryChangedElsewhere: false,
  simEndedAt: 0,
  simStartedAt: 0,
  recording: false,
  playerBusy: false,

  setScreen: (screen) => set({ screen }),
  setSettings: (settings) => set({ settings }),
  patchSettings: (changes) => set(({ settings }) => ({ settings: { ...settings, ...changes } })),
  setMaterialTuning: (overrides) => {
    const materialTuning = sanitizeTuning(overrides);
    const stored = saveTuning(materialTuning);
    set({ materialTuning, tunedElsewhere: false });
    return stored;
  },
  openSettings: (settingsTab = "visual") => set({ settingsTab }),
  closeSettings: () => set({ settingsTab: null, materialLabFocus: null }),
  setMaterialLab: (on, materialId) =>
    set({ settingsTab: on ? "materials" : null, materialLabFocus: (on && materialId) || null }),
  setTab: (tab) => set(selectTab(tab)),
  setImmersive: (immersive) => set({ immersive }),
  setPanelOpen: (open) => set(({ panelOpen }) => ({ panelOpen: typeof open === "function" ? open(panelOpen) : open })),
  testInPlayer: (kind, id) =>
    set({ tab: "player", ...(kind === "projectile" ? { pendingProjectile: id } : { pendingTarget: id }) }),
  consumePending: () => {
    const { pendingProjectile: projectile, pendingTarget: target } = get();
    if (projectile !== null || target !== null) set({ pendingProjectile: null, pendingTarget: null });
    return { projectile, target };
  },
  editItem: (kind, id) => set({ ...selectTab(editorTab(kind)), pendingEdit: { kind, id } }),
  consumeEdit: () => {
    const { pendingEdit } = get();
    if (pendingEdit) set({ pendingEdit: null });
    return pendingEdit;
  },
  sendArt: (kind, art, name) => set({ ...selectTab(editorTab(kind)), pendingArt: { kind, art, name } }),
  consumeArt: () => {
    const { pendingArt } = get();
    if (pendingArt) set({ pendingArt: null });
    return pendingArt;
  },
  bumpLibrary: (libraryChangedElsewhere = false) =>
    set(({ libraryVersion }) => ({ libraryVersion: libraryVersion + 1, libraryChangedElsewhere })),
  noteSimStarted: () => set({ simStartedAt: Date.now() }),
  noteSimEnded: () => set({ simEndedAt: Date.now() }),
  setRecording: (recording) => set({ recording }),
  setPlayerBusy: (playerBusy) => set({ playerBusy }),
}));

followTuning((materialTuning) => useAppStore.setState({ materialTuning, tunedElsewhere: true }));
