// The stage: the picture of the simulation, the marks for editing over it, and what is told in its corners.
import { type CSSProperties, type KeyboardEvent, memo, type ReactNode, useCallback, useRef } from "react";
import { isLowest } from "../../../content/quality";
import { useTranslate } from "../../../i18n/hooks";
import { clearGuardMarks } from "../../../render/gpu/gpuGuard";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { FLASK, WordIcon } from "../../../ui/controls/icons";
import { SymbolButton } from "../../../ui/controls/SymbolButton";
import { useCompactLayout } from "../../../ui/device/layout";
import { PERF_MODE } from "../../../ui/device/platform";
import { useAppStore } from "../../../ui/state/store";
import { toDisplaySpeed, useImperial } from "../../../ui/units";
import { AddMenu } from "../compose/AddMenu";
import { PressRing } from "../compose/PressRing";
import { RING_MS } from "../input/stagePress";
import { triggerRemote } from "../session/runControls";
import { builtComposition } from "../session/scenePlan";
import type { PlayerSession, SpeedEditor } from "../session/session";
import { closeAddMenu, MAX_SHOT_SPEED, pickFromCatalogue, setShotSpeed } from "../session/stageActions";
import { MAX_SHOTS, MAX_TARGETS } from "../stage/compositionEdits";
import styles from "./Stage.module.css";
import { usePlayer } from "./usePlayer";

/**
 * Shared by the boxes in the corner and by the text of the building cover, so a change of this
 * look reaches them together.
 */
const NOTICE = classNames(controls.floating, styles.notice);

interface StageProps {
  readonly session: PlayerSession;
  /** Lies over the picture. */
  readonly children?: ReactNode;
}

/**
 * What changes often goes through refs from session.slot, and what changes the structure goes
 * through usePlayer. The selectors here pick small parts of the state, so a change elsewhere in it
 * doesn't draw the whole stage again.
 */
export function Stage({ session, children }: StageProps) {
  const t = useTranslate();
  const compact = useCompactLayout();
  const running = usePlayer(session, ({ mode }) => mode === "sim");
  // The comparison with true turns a missing bakeInfo or electric part into false, so there is no
  // remote button before a scene has been built.
  const remote = usePlayer(session, ({ bakeInfo }) => bakeInfo?.electric?.remote === true);
  const speedEditor = usePlayer(session, (state) => state.speedEditor);
  // The callback has to stay the same between drawings. React calls a new ref callback again, the
  // old one with null first, and the session would lose its ring for a moment at every drawing.
  const setPressRing = useCallback(
    (ring: HTMLDivElement | null) => {
      session.pressRing = ring;
    },
    [session],
  );
  // The key gives each shot a speed field of its own. When the editor moves from shot 0 to shot 1,
  // the first field is unmounted, which stores its entry, and a new one starts with the other
  // shot's speed.
  return (
    <div className={classNames(styles.stage, compact && styles.compact)}>
      <Surfaces session={session} />
      <div className={styles.readings}>
        <TuningBadge />
        {running && <ReadingsStrip session={session} />}
        <div className={styles.scale}>
          <div ref={session.slot("scaleText")} className={controls.numeric}>
            -
          </div>
          <div ref={session.slot("scaleBar")} className={styles.scaleBar} />
        </div>
      </div>
      <Notices session={session} />
      {running && remote && <RemoteButton session={session} />}
      {!running && speedEditor && <SpeedField key={speedEditor.index} session={session} editor={speedEditor} />}
      <Probe session={session} />
      {children}
      <PressRing ref={setPressRing} totalMs={RING_MS} label={t("addMenu.hold")} />
      <StageAddMenu session={session} />
      <BuildingCover session={session} />
    </div>
  );
}

/** Never drawn again: the player holds on to these elements. */
const Surfaces = memo(function Surfaces({ session }: { readonly session: PlayerSession }) {
  // These two callbacks are new functions at every drawing, which would set the elements to null
  // and back. The memo prevents that as long as the session is the same object, so any further
  // prop that changes would undo it.
  const setSurface = (element: HTMLCanvasElement | null) => {
    session.surface = element;
  };
  const setOverlay = (element: SVGSVGElement | null) => {
    session.overlayLayer = element;
  };
  return (
    <>
      <canvas ref={setSurface} className={styles.surface} />
      <svg ref={setOverlay} className={styles.overlay} aria-hidden />
    </>
  );
});

/** Everything that needs saying, one under the other in the upper left corner. */
function Notices({ session }: { readonly session: PlayerSession }) {
  const t = useTranslate();
  const running = usePlayer(session, ({ mode }) => mode === "sim");
  const errorText = usePlayer(session, (state) => state.errorText);
  const gpuFailed = usePlayer(session, (state) => state.gpuFailed);
  const maxQuality = useAppStore(({ settings }) => settings.maxQuality);
  // The quality is judged after the limit from the settings has been applied. The advice to lower
  // it is left out when there is nothing lower to choose.
  const lowest = usePlayer(session, ({ composition }) => isLowest(builtComposition(composition, maxQuality)));
  // The box about the processor starts out hidden and is handed to the session by ref, like the
  // one for performance. Both exist during a run only, so whoever uses these slots has to expect
  // that the elements come and go.
  return (
    <div className={styles.notices}>
      <SafeStartNotice session={session} />
      {gpuFailed && <GpuFailure />}
      {errorText !== null && (
        <div role="alert" className={classNames(NOTICE, styles.error)}>
          {errorText}
        </div>
      )}
      {running && (
        <div ref={session.slot("capped")} className={classNames(NOTICE, controls.note)} hidden>
          {t("player.cpuLimited")}
          {!lowest && ` · ${t("player.lowerHelps")}`}
        </div>
      )}
      {running && PERF_MODE && <pre ref={session.slot("perf")} className={classNames(NOTICE, styles.performance)} />}
    </div>
  );
}

function SafeStartNotice({ session }: { readonly session: PlayerSession }) {
  const t = useTranslate();
  const immersive = useAppStore((state) => state.immersive);
  const unread = usePlayer(session, (state) => state.safeStartNotice);
  // Immersive mode only hides the notice. The flag stays set, so the notice comes back afterwards
  // until × clears it.
  if (!unread || immersive) return null;
  return (
    <div role="status" className={classNames(NOTICE, styles.safeStart)}>
      {t("player.safeStart")}
      <SymbolButton symbol="×" title={t("recorder.dismiss")} onClick={() => session.set({ safeStartNotice: false })} />
    </div>
  );
}

/** The driver crashed in every version of a shader: only a fresh start can help. */
function GpuFailure() {
  const t = useTranslate();
  // The marks have to be cleared before the reload, because the reload discards the script of this
  // page.
  const retry = () => {
    clearGuardMarks();
    location.reload();
  };
  return (
    <div role="alert" className={classNames(NOTICE, styles.failure)}>
      {t("player.gpuFailed")}
      <button type="button" className={controls.primary} onClick={retry}>
        {t("player.gpuRetry")}
      </button>
    </div>
  );
}

/** A reminder that materials don't behave as the factory made them. */
function TuningBadge() {
  const t = useTranslate();
  // This counts the tuned materials and not their changed properties: { steel_mild: { density:
  // 9000 } } gives 1, and a second property of the same steel still gives 1. An empty object hides
  // the badge.
  const tuned = useAppStore(({ materialTuning }) => Object.keys(materialTuning).length);
  if (tuned === 0) return null;
  return (
    <button
      type="button"
      className={classNames(NOTICE, styles.tuning)}
      title={t("tune.openHint")}
      onClick={() => useAppStore.getState().setMaterialLab(true)}
    >
      <WordIcon shape={FLASK} /> {t("tune.badge", { n: tuned })}
    </button>
  );
}

/**
 * Reads no state at all. The texts here are starting values inside elements that the session gets
 * by ref, so the time can advance without a drawing by React.
 */
function ReadingsStrip({ session }: { readonly session: PlayerSession }) {
  return (
    <div className={classNames(styles.strip, controls.numeric)}>
      <span>
        t = <span ref={session.slot("time")}>0</span>
      </span>
      <span ref={session.slot("speed")}>-</span>
      <span>
        <span ref={session.slot("fps")}>0</span> fps
      </span>
    </div>
  );
}

function RemoteButton({ session }: { readonly session: PlayerSession }) {
  const t = useTranslate();
  // As aria-label the hint replaces the visible word for screen readers, so it has to make sense
  // by itself.
  const hint = t("player.remoteHint");
  return (
    <button
      type="button"
      className={styles.remote}
      title={hint}
      aria-label={hint}
      onClick={() => triggerRemote(session)}
    >
      <span className={styles.remoteSymbol}>⚡</span>
      {t("player.remote")}
    </button>
  );
}

interface SpeedFieldProps {
  readonly session: PlayerSession;
  readonly editor: SpeedEditor;
}

/** Takes the place of a shot's speed label. However it goes away, its entry holds; only Escape drops it. */
function SpeedField({ session, editor: { index, x, y } }: SpeedFieldProps) {
  const t = useTranslate();
  const imperial = useImperial();
  // The shot may be gone while the field is still mounted, and then 0 is taken instead of failing
  // on the missing entry.
  const speed = usePlayer(session, ({ composition }) => composition.shots[index]?.speed ?? 0);
  // A ref and not state, because the cleanup below has to see the latest value at the moment the
  // field goes, without another drawing.
  const dropped = useRef(false);
  // React runs the returned function when the field is removed, whether by Enter, by losing the
  // focus or because a run starts. An untouched field stores nothing: a speed of 853.4 is offered
  // as 853, and leaving it must not overwrite the exact value. The callback has to stay stable,
  // since a new one at every drawing would store half an entry and select the text again.
  const open = useCallback(
    (field: HTMLInputElement) => {
      field.focus();
      field.select();
      return () => {
        if (!dropped.current && field.value !== field.defaultValue) setShotSpeed(session, index, field.value);
      };
    },
    [session, index],
  );
  const hint = imperial ? `${t("compose.speed")} (${t("unit.fps")})` : t("player.speedField");
  // Closing only clears the editor in the state. The entry is stored by the cleanup that follows
  // from it, so a second call, such as a blur after Enter, does no harm.
  const close = () => session.set({ speedEditor: null });
  const onKeyDown = ({ key }: KeyboardEvent) => {
    // This has to be set before close, as the cleanup reads it when the field disappears. Any
    // other key sets it back to false.
    dropped.current = key === "Escape";
    if (key === "Enter" || key === "Escape") close();
  };
  return (
    <input
      ref={open}
      type="number"
      className={styles.speedField}
      style={{ left: x - 40, top: y - 22 }}
      title={hint}
      aria-label={hint}
      min={1}
      max={Math.round(toDisplaySpeed(MAX_SHOT_SPEED, imperial))}
      defaultValue={Math.round(toDisplaySpeed(speed, imperial))}
      onKeyDown={onKeyDown}
      onBlur={close}
    />
  );
}

function StageAddMenu({ session }: { readonly session: PlayerSession }) {
  const addMenu = usePlayer(session, (state) => state.addMenu);
  // The selectors return whether the limit is reached and not the number of items, so adding a
  // shot below the limit doesn't draw this component again. AddMenu gets the limit itself when
  // there is no room, and null otherwise.
  const projectilesFull = usePlayer(session, ({ composition }) => composition.shots.length >= MAX_SHOTS);
  const targetsFull = usePlayer(session, ({ composition }) => composition.targets.length >= MAX_TARGETS);
  if (!addMenu) return null;
  return (
    <AddMenu
      request={addMenu}
      projectileFull={projectilesFull ? MAX_SHOTS : null}
      targetFull={targetsFull ? MAX_TARGETS : null}
      onPick={(kind) => pickFromCatalogue(session, kind)}
      onClose={() => closeAddMenu(session)}
    />
  );
}

/** The particle under the pointer. */
function Probe({ session }: { readonly session: PlayerSession }) {
  const probe = usePlayer(session, (state) => state.probe);
  if (!probe) return null;
  // Beside the pointer, on the side that has room for it. An open drawer leaves less.
  const { width, height, coveredRight } = session.camera;
  // With a width of 1000 and 300 covered, 700 are seen and the box changes sides at 444: a pointer
  // at 400 gives left 414, one at 500 gives right 514. When only 400 are seen, half of that, 200,
  // is the larger bound and decides.
  const seen = width - coveredRight;
  // The distances for right and bottom start from the full width and height, because CSS measures
  // them from the edges of the stage and not from the edge of the drawer. In a height of 600, a
  // pointer at 550 lies below the bound of 514 and gives bottom 64.
  const place: CSSProperties = {
    ...(probe.x < Math.max(seen - 256, seen / 2) ? { left: probe.x + 14 } : { right: width - probe.x + 14 }),
    ...(probe.y < height - 86 ? { top: probe.y + 14 } : { bottom: height - probe.y + 14 }),
  };
  return (
    <div className={classNames(controls.floating, styles.probe)} style={place}>
      {probe.lines.map((line, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place.
        <div key={index}>{line}</div>
      ))}
    </div>
  );
}

function BuildingCover({ session }: { readonly session: PlayerSession }) {
  const t = useTranslate();
  const building = usePlayer(session, (state) => state.building);
  if (!building) return null;
  return (
    <div role="status" className={styles.building}>
      <span className={NOTICE}>{t("player.buildingScene")}</span>
    </div>
  );
}
