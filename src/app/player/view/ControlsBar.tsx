// The controls under the stage, in as many rows as they need. A phone gets the same controls in another order, Fire first.
import { type Ref, useMemo, useRef } from "react";
import { getExperiment, LISTED_EXPERIMENTS } from "../../../content/experiments";
import { experimentName } from "../../../i18n/contentTexts";
import { useLanguage, useTranslate } from "../../../i18n/hooks";
import type { TextKey } from "../../../i18n/translate";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { FitIcon } from "../../../ui/controls/icons";
import { Select } from "../../../ui/controls/Select";
import { SymbolButton } from "../../../ui/controls/SymbolButton";
import { useCompactLayout } from "../../../ui/device/layout";
import { IS_ANDROID_APP } from "../../../ui/device/platform";
import {
  backToCompose,
  fitView,
  loadExperiment,
  playPause,
  requestScreenshot,
  restartRun,
  stepRun,
} from "../session/runControls";
import type { PlayerSession, PlayerState } from "../session/session";
import { sameComposition } from "../stage/compositionEdits";
import styles from "./ControlsBar.module.css";
import { firesScifi } from "./sciFiStyle";
import { usePlayer } from "./usePlayer";

/**
 * The parts of the bar take the whole session, not values from it: each reads the state it shows
 * through usePlayer and hands its actions back to the same session.
 */
interface ControlProps {
  readonly session: PlayerSession;
}

interface ControlsBarProps extends ControlProps {
  /** How many the composition would be built with. */
  readonly particles: number;
}

/** Simulated seconds per second. */
const TIME_SCALE_PRESETS: readonly { readonly key: TextKey; readonly value: number }[] = [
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

/** Their places are the view modes. */
const VIEW_MODES: readonly TextKey[] = [
  "view.normal",
  "view.heat",
  "view.speed",
  "view.damage",
  "view.material",
  "view.electric",
];

/**
 * Makes each group of controls once and lets the layout decide nothing but their order.
 * Object.entries yields the groups in the order they are written in, so moving a name in one of
 * the two literals moves the group on the screen. The names are also the React keys: when the
 * layout changes, a group is moved with its state instead of being built anew, which holds only
 * while both literals use the same names.
 */
export function ControlsBar({ session, particles }: ControlsBarProps) {
  const compact = useCompactLayout();
  const running = usePlayer(session, ({ mode }) => mode === "sim");
  const experiment = <ExperimentSelect session={session} />;
  const run = <RunButtons session={session} compact={compact} />;
  const speed = <SpeedControls session={session} />;
  // False outside a run. The check in the map below then leaves out the wrapper too, so that no
  // empty group takes up room in the bar.
  const steps = running && <StepButtons session={session} />;
  const count = <ParticleCount session={session} planned={particles} />;
  const view = (
    <>
      <ViewSelect session={session} />
      <ViewButtons session={session} />
    </>
  );
  // In an order that fills the short rows of a phone.
  const groups = compact
    ? { run, count, speed, experiment, view, steps }
    : { experiment, run, speed, steps, count, view };
  return (
    <div className={styles.bar}>
      <div className={classNames(styles.groups, compact && styles.compact)}>
        {Object.entries(groups).map(
          ([name, controls]) =>
            controls && (
              <div key={name} className={styles.group}>
                {controls}
              </div>
            ),
        )}
      </div>
    </div>
  );
}

/** None once the stage has been changed, but for its quality: then the experiment can be chosen again as it was. */
function shownExperiment({ experimentId, composition }: PlayerState): string {
  // These three are copied from the present composition into the experiment's own, so they can't
  // make the two differ. A stage with nothing but another quality still shows its experiment; one
  // with a target moved doesn't.
  const { quality, budget, resolution } = composition;
  const untouched = { ...getExperiment(experimentId).comp, quality, budget, resolution };
  return sameComposition(composition, untouched) ? experimentId : "";
}

function ExperimentSelect({ session }: ControlProps) {
  const t = useTranslate();
  // Read only for the memo below: experimentName isn't given the language, so nothing else here
  // would tell that the labels are out of date.
  const language = useLanguage();
  const experimentId = usePlayer(session, shownExperiment);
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

/** The button that fires and then lets the run stand still and go on. */
function runText({ mode, playing, atStart }: PlayerState): TextKey {
  // Comes first because playing and atStart matter in a run only. In a run that stands still,
  // atStart decides: true gives "player.fire" again, false gives "player.resume".
  if (mode === "compose") return "player.fire";
  return playing ? "player.pause" : atStart ? "player.fire" : "player.resume";
}

/**
 * The order of the checks counts, since RunButton is disabled by the key returned here. A run is
 * asked about first, so its button can be pressed whatever the composition holds. While composing,
 * a missing target goes before a missing shot: with neither, the hint is "player.needTarget" and
 * the button is disabled. With a target but no shot only the hint changes, and the button still
 * works.
 */
function runHint({ mode, composition: { targets, shots } }: PlayerState): TextKey {
  if (mode === "sim") return "player.playPause";
  if (targets.length === 0) return "player.needTarget";
  return shots.length === 0 ? "player.noShotHint" : "player.fireHint";
}

/** One button for all, so that pointer and focus stay on it. */
function RunButton({ ref, session }: ControlProps & { readonly ref: Ref<HTMLButtonElement> }) {
  const t = useTranslate();
  const text = usePlayer(session, runText);
  // Serves as the tooltip and also decides whether the button is disabled, so a renamed key has to
  // be changed in both places.
  const hint = usePlayer(session, runHint);
  const building = usePlayer(session, (state) => state.building);
  const scifi = usePlayer(session, ({ experimentId, composition }) => firesScifi(experimentId, composition));
  // The look follows the text: pausing is a plain button, firing and resuming are primary ones.
  // The sci-fi style is added to the primary look only, so it goes away while the run plays.
  const look = text === "player.pause" ? controls.button : classNames(controls.primary, scifi && styles.scifi);
  return (
    <button
      ref={ref}
      type="button"
      className={classNames(look, styles.run)}
      title={t(hint)}
      disabled={hint === "player.needTarget"}
      // It does nothing while a scene is built, but a disabled button would lose the focus.
      aria-disabled={building}
      onClick={() => playPause(session)}
    >
      {t(text)}
    </button>
  );
}

/** In a wide window the two buttons show in a run only, but always keep their room; on a phone they show always. */
function RunButtons({ session, compact }: ControlProps & { readonly compact: boolean }) {
  const t = useTranslate();
  const composing = usePlayer(session, ({ mode }) => mode === "compose");
  const run = useRef<HTMLButtonElement>(null);
  // The focus moves first, while the pressed button can still pass it on. Back in compose mode
  // this button is disabled, and a disabled button can't keep the focus, so keyboard users would
  // lose their place.
  const edit = () => {
    run.current?.focus();
    backToCompose(session);
  };
  // The class is set only while composing in a wide window. On a phone the buttons stay visible,
  // but they are disabled while composing there as well.
  const place = classNames(composing && !compact && styles.kept);
  // Stands before the other two buttons on a phone and after them in a wide window. The key lets
  // React recognise it in either place and move it, where it would otherwise remove one button and
  // make another.
  const runButton = <RunButton key="run" ref={run} session={session} />;
  return (
    <>
      {compact && runButton}
      <SymbolButton
        className={place}
        symbol="✎"
        title={t("player.backToCompose")}
        disabled={composing}
        onClick={edit}
      />
      <SymbolButton
        className={place}
        symbol="⟲"
        title={t("player.restart")}
        disabled={composing}
        onClick={() => restartRun(session)}
      />
      {!compact && runButton}
    </>
  );
}

/**
 * The mode chooses which control follows the two buttons. They set speedMode alone, and pace and
 * manualSpeed are separate fields of the session, so each control reads its own value when it
 * comes back.
 */
function SpeedControls({ session }: ControlProps) {
  const t = useTranslate();
  const speedMode = usePlayer(session, (state) => state.speedMode);
  // Goes through the list as text: 0.01 is matched as "0.01" and turned back by Number. A speed
  // that isn't among the presets would match no option.
  const manualSpeed = usePlayer(session, (state) => state.manualSpeed);
  return (
    <>
      <div className={classNames(controls.segments, styles.modes)}>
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

/**
 * The slider works on the power of ten, so slower and faster get equal room: -1 is a pace of 0.1,
 * the middle 1, and 1 is 10. One step of 0.05 multiplies the pace by about 1.12. At 0.3 the pace
 * is 1.995 and the output reads 2.0×. The pace has to be above zero, as the logarithm has no
 * finite value there.
 */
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

/**
 * The first two buttons advance by a unit of the run, the others by a span of time. In STEPS the
 * first number makes the key, the label and the name of the hint, and the second is what stepRun
 * gets: [10, 1e-5] reads 10, takes its hint from "player.advance10us" and advances by 1e-5
 * seconds. A new span needs a hint text of that form, and its two numbers must agree.
 */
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

/** The plan counts twice where shapes overlap; what runs is counted. */
function ParticleCount({ session, planned }: ControlProps & { readonly planned: number }) {
  const t = useTranslate();
  // Falls back to the plan while composing, but also in a run that has no bakeInfo yet or a count
  // of 0, since both are falsy.
  const particles = usePlayer(session, ({ mode, bakeInfo }) => (mode === "sim" && bakeInfo?.particleCount) || planned);
  // Shown in whole thousands: 12,400 particles give "12", and fewer than 500 give "0".
  return (
    <span className={classNames(styles.count, controls.numeric)} title={t("player.particlesHint")}>
      {t("player.particles", { v: (particles / 1000).toFixed(0) })}
    </span>
  );
}

function ViewSelect({ session }: ControlProps) {
  const t = useTranslate();
  // A number that is the index into VIEW_MODES: choosing "view.damage" sets 3. Putting a new mode
  // anywhere but at the end would shift the numbers of those after it. The list is disabled while
  // composing, but still shows the mode that is set.
  const viewMode = usePlayer(session, (state) => state.viewMode);
  const composing = usePlayer(session, ({ mode }) => mode === "compose");
  return (
    <Select
      htmlList={IS_ANDROID_APP}
      label={t("view.title")}
      value={String(viewMode)}
      options={VIEW_MODES.map((key, value) => ({ value: String(value), label: t(key) }))}
      disabled={composing}
      onChange={(value) => session.set({ viewMode: Number(value) })}
    />
  );
}

/**
 * Fitting the view is possible in both modes, a screenshot in a run only.
 */
function ViewButtons({ session }: ControlProps) {
  const t = useTranslate();
  const composing = usePlayer(session, ({ mode }) => mode === "compose");
  return (
    <>
      <SymbolButton symbol={<FitIcon />} title={t("player.frameIt")} onClick={() => fitView(session)} />
      <SymbolButton
        symbol="⤓"
        title={t("player.screenshot")}
        disabled={composing}
        onClick={() => requestScreenshot(session)}
      />
    </>
  );
}
