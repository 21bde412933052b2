// The row of controls under the stage. A phone gets the same controls in another order, Fire first.
import { type ReactNode, useEffect, useMemo, useRef, type WheelEvent } from "react";
import { LISTED_EXPERIMENTS } from "../../../content/experiments";
import { experimentName } from "../../../i18n/contentTexts";
import { useLanguage, useTranslate } from "../../../i18n/hooks";
import { useCompactLayout } from "../../device/layout";
import { IS_ANDROID_APP } from "../../device/platform";
import { classNames } from "../../ui/classNames";
import controls from "../../ui/controls.module.css";
import { Select } from "../../ui/Select";
import { SymbolButton } from "../../ui/SymbolButton";
import { fire } from "../session/fire";
import {
  backToCompose,
  fitView,
  loadExperiment,
  playPause,
  requestScreenshot,
  restartRun,
  stepRun,
} from "../session/runControls";
import type { PlayerSession } from "../session/session";
import styles from "./ControlsBar.module.css";
import { firesScifi } from "./sciFiStyle";
import { usePlayer } from "./usePlayer";

interface ControlProps {
  readonly session: PlayerSession;
}

interface ControlsBarProps extends ControlProps {
  /** How many the composition would be built with. */
  readonly particles: number;
}

/** Simulated seconds per second, by text key. */
const TIME_SCALE_PRESETS: readonly { readonly key: string; readonly value: number }[] = [
  { key: "speed.preset.10000slow", value: 0.0001 },
  { key: "speed.preset.1000slow", value: 0.001 },
  { key: "speed.preset.100slow", value: 0.01 },
  { key: "speed.preset.10slow", value: 0.1 },
  { key: "speed.preset.realtime", value: 1 },
  { key: "speed.preset.10fast", value: 10 },
];

/** Spans that a run can be advanced by: in microseconds, and in seconds. */
const STEPS = [
  [1, 1e-6],
  [10, 1e-5],
  [100, 1e-4],
] as const;

/** Text keys; their places are the view modes. */
const VIEW_MODES = ["view.normal", "view.heat", "view.speed", "view.damage", "view.material", "view.electric"];

export function ControlsBar({ session, particles }: ControlsBarProps) {
  const compact = useCompactLayout();
  const running = usePlayer(session, ({ mode }) => mode === "sim");
  const experimentId = usePlayer(session, (state) => state.experimentId);
  const row = useRef<HTMLDivElement>(null);

  // On a narrow phone the button that fires is out of sight where the experiment is chosen.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new experiment is there to be fired.
  useEffect(() => {
    row.current?.scrollTo({ left: 0, behavior: session.calm ? "instant" : "smooth" });
  }, [experimentId]);

  const experiment = (
    <Group>
      <ExperimentSelect session={session} />
    </Group>
  );
  const speed = (
    <Group>
      <SpeedControls session={session} />
    </Group>
  );
  return (
    <div className={classNames(styles.bar, compact && styles.compact)}>
      <div ref={row} className={styles.row} onWheel={scrollSideways}>
        {!compact && experiment}
        <Group>{compact ? <PhoneRunButtons session={session} /> : <RunButtons session={session} />}</Group>
        {speed}
        {compact && experiment}
        {running && (
          <Group>
            <StepButtons session={session} />
          </Group>
        )}
        <Group>
          <ParticleEstimate particles={particles} />
        </Group>
        <Group>
          <ViewSelect session={session} />
          <ViewButtons session={session} />
        </Group>
      </div>
    </div>
  );
}

/** A mouse wheel turns only up and down, the row moves only sideways. */
function scrollSideways({ currentTarget, deltaX, deltaY }: WheelEvent<HTMLElement>): void {
  if (Math.abs(deltaY) > Math.abs(deltaX)) currentTarget.scrollLeft += deltaY;
}

function Group({ children }: { readonly children: ReactNode }) {
  return <div className={styles.group}>{children}</div>;
}

function ExperimentSelect({ session }: ControlProps) {
  const t = useTranslate();
  const language = useLanguage();
  const experimentId = usePlayer(session, (state) => state.experimentId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the names follow the language.
  const options = useMemo(
    () => LISTED_EXPERIMENTS.map((experiment) => ({ value: experiment.id, label: experimentName(experiment) })),
    [language],
  );
  return (
    <Select
      dot
      className={styles.experiment}
      title={t("player.experiments")}
      value={experimentId}
      options={options}
      onChange={(id) => loadExperiment(session, id)}
    />
  );
}

function useFireStyle(session: PlayerSession): string {
  const scifi = usePlayer(session, ({ experimentId, composition }) => firesScifi(experimentId, composition));
  return classNames(controls.primary, scifi && styles.scifi);
}

function FireButton({ session }: ControlProps) {
  const t = useTranslate();
  const building = usePlayer(session, (state) => state.building);
  const targets = usePlayer(session, ({ composition }) => composition.targets.length);
  const shots = usePlayer(session, ({ composition }) => composition.shots.length);
  const title = targets === 0 ? "player.needTarget" : shots === 0 ? "player.noShotHint" : "player.fireHint";
  return (
    <button
      type="button"
      className={classNames(useFireStyle(session), styles.fire)}
      title={t(title)}
      disabled={building || targets === 0}
      onClick={() => fire(session)}
    >
      {t("player.fire")}
    </button>
  );
}

function PlayButton({ session }: ControlProps) {
  const t = useTranslate();
  const playing = usePlayer(session, (state) => state.playing);
  const atStart = usePlayer(session, (state) => state.atStart);
  const fireStyle = useFireStyle(session);
  return (
    <button
      type="button"
      className={classNames(playing ? controls.button : fireStyle, styles.play)}
      title={t("player.playPause")}
      onClick={() => playPause(session)}
    >
      {t(playing ? "player.pause" : atStart ? "player.fire" : "player.resume")}
    </button>
  );
}

function EditAndRestart({ session }: ControlProps) {
  const t = useTranslate();
  const composing = usePlayer(session, ({ mode }) => mode === "compose");
  return (
    <>
      <SymbolButton
        symbol="✎"
        title={t("player.backToCompose")}
        disabled={composing}
        onClick={() => backToCompose(session)}
      />
      <SymbolButton symbol="⟲" title={t("player.restart")} disabled={composing} onClick={() => restartRun(session)} />
    </>
  );
}

function RunButtons({ session }: ControlProps) {
  if (usePlayer(session, ({ mode }) => mode === "compose")) return <FireButton session={session} />;
  return (
    <>
      <EditAndRestart session={session} />
      <PlayButton session={session} />
    </>
  );
}

/** The thumb finds every button where it was. */
function PhoneRunButtons({ session }: ControlProps) {
  const composing = usePlayer(session, ({ mode }) => mode === "compose");
  return (
    <>
      {composing ? <FireButton session={session} /> : <PlayButton session={session} />}
      <EditAndRestart session={session} />
    </>
  );
}

function SpeedControls({ session }: ControlProps) {
  const t = useTranslate();
  const speedMode = usePlayer(session, (state) => state.speedMode);
  const manualSpeed = usePlayer(session, (state) => state.manualSpeed);
  return (
    <>
      <div className={controls.segments}>
        <button type="button" aria-pressed={speedMode === "auto"} onClick={() => session.set({ speedMode: "auto" })}>
          {t("player.auto")}
        </button>
        <button
          type="button"
          aria-pressed={speedMode === "manual"}
          onClick={() => session.set({ speedMode: "manual" })}
        >
          {t("player.manual")}
        </button>
      </div>
      {speedMode === "auto" ? (
        <PaceSlider session={session} />
      ) : (
        <Select
          htmlList={IS_ANDROID_APP}
          className={styles.timeScale}
          label={t("player.manual")}
          value={String(manualSpeed)}
          options={TIME_SCALE_PRESETS.map(({ key, value }) => ({ value: String(value), label: t(key) }))}
          onChange={(value) => session.set({ manualSpeed: Number(value) })}
        />
      )}
    </>
  );
}

function PaceSlider({ session }: ControlProps) {
  const t = useTranslate();
  const pace = usePlayer(session, (state) => state.pace);
  return (
    <label className={styles.pace} title={t("player.paceHint")}>
      {t("player.pace")}
      <input
        type="range"
        min={-1}
        max={1}
        step={0.05}
        value={Math.log10(pace)}
        onChange={({ currentTarget }) => session.set({ pace: 10 ** currentTarget.valueAsNumber })}
      />
      <output className={controls.numeric}>{pace.toFixed(1)}×</output>
    </label>
  );
}

function StepButtons({ session }: ControlProps) {
  const t = useTranslate();
  return (
    <div className={styles.steps}>
      <StepButton label={t("player.step")} title={t("player.stepHint")} onClick={() => stepRun(session, "substep")} />
      <StepButton label={t("player.frame")} title={t("player.frameHint")} onClick={() => stepRun(session, "visual")} />
      {STEPS.map(([microseconds, seconds]) => (
        <StepButton
          key={microseconds}
          label={`${microseconds} ${t("unit.us")}`}
          title={t(`player.advance${microseconds}us`)}
          onClick={() => stepRun(session, "time", seconds)}
        />
      ))}
    </div>
  );
}

interface StepButtonProps {
  readonly label: string;
  readonly title: string;
  readonly onClick: () => void;
}

function StepButton({ label, title, onClick }: StepButtonProps) {
  return (
    <button type="button" className={controls.quiet} title={title} onClick={onClick}>
      {label}
    </button>
  );
}

function ParticleEstimate({ particles }: { readonly particles: number }) {
  const t = useTranslate();
  return (
    <span className={classNames(styles.estimate, controls.numeric)} title={t("player.particlesHint")}>
      {t("player.particles", { v: (particles / 1000).toFixed(0) })}
    </span>
  );
}

function ViewSelect({ session }: ControlProps) {
  const t = useTranslate();
  const viewMode = usePlayer(session, (state) => state.viewMode);
  const composing = usePlayer(session, ({ mode }) => mode === "compose");
  return (
    <Select
      htmlList={IS_ANDROID_APP}
      label={t("config.visual")}
      value={String(viewMode)}
      options={VIEW_MODES.map((key, value) => ({ value: String(value), label: t(key) }))}
      disabled={composing}
      onChange={(value) => session.set({ viewMode: Number(value) })}
    />
  );
}

function ViewButtons({ session }: ControlProps) {
  const t = useTranslate();
  return (
    <>
      <SymbolButton symbol={<Crosshair />} title={t("player.frameIt")} onClick={() => fitView(session)} />
      <SymbolButton symbol="⤓" title={t("player.screenshot")} onClick={() => requestScreenshot(session)} />
    </>
  );
}

function Crosshair() {
  return (
    <svg width="18" height="18" viewBox="0 0 18 18" fill="none" stroke="currentColor" strokeWidth="1.5" aria-hidden>
      <circle cx="9" cy="9" r="5" />
      <path d="M9 1v4M9 13v4M1 9h4M13 9h4" strokeLinecap="round" />
    </svg>
  );
}
