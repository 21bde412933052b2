// How finely the scene is built: by a quality level, or by hand.

import { QUALITY_PRESETS, withQuality } from "../../../content/quality";
import { useTranslate } from "../../../i18n/hooks";
import { getLocale } from "../../../i18n/language";
import { clamp } from "../../../numbers";
import type { Composition } from "../../../scene/sceneTypes";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { NumberField } from "../../../ui/controls/NumberField";
import styles from "./QualityPanel.module.css";

/**
 * Limits for a particle budget set by hand. They bound the typed number as well as the one that
 * the switch starts with.
 */
const LEAST_BUDGET = 1000;
const MAX_MANUAL_BUDGET = 4_000_000;
/** mm */
const LEAST_SPACING = 0.02;
/**
 * Also in mm, like the number field; the composition itself stores metres, so 50 becomes 0.05.
 */
const GREATEST_SPACING = 50;
/** Particles above which a run is slower than the screen. */
const HEAVY_HINT_PARTICLES = 400_000;

export interface QualityPanelProps {
  readonly comp: Composition;
  readonly onChange: (comp: Composition) => void;
  /** What the composition would be built with: particles, and the lattice spacing in m. */
  readonly particles: number;
  /**
   * The spacing in use, whoever chose it. The one in comp.resolution exists only while it is set
   * by hand.
   */
  readonly resolution: number;
  /**
   * Each text is also the React key of its paragraph, so no two may be equal.
   */
  readonly warnings: readonly string[];
  readonly disabled: boolean;
  /** Whether the user may have this level now. */
  readonly onPickQuality: (level: number) => boolean;
}

export function QualityPanel(props: QualityPanelProps) {
  const { comp, onChange, particles, resolution, warnings, disabled, onPickQuality } = props;
  const t = useTranslate();
  // A spacing set by hand takes precedence: the levels and the budget are locked meanwhile. The
  // budget stays in the composition and counts again once the spacing is automatic.
  const byHand = comp.resolution !== undefined;
  const millimetres = resolution * 1000;
  // The level is applied only if onPickQuality agrees; after a refusal the composition is
  // unchanged.
  const pick = (level: number) => {
    if (onPickQuality(level)) onChange(withQuality(comp, level));
  };
  // A level shows as pressed only while the budget is also the one it would set, so a budget typed
  // by hand releases it. The budget switch starts from the present estimate in whole thousands:
  // 123,456 gives 123,000, and 400 rounds to 0 and is raised to 1000. Both edits pass undefined on
  // as it is, which hands the number back to the automatic choice. Rounding the shown spacing to
  // three decimals hides the floating-point remains of the conversion to mm.
  return (
    <section>
      <h2 className={controls.heading}>{t("compose.quality")}</h2>
      <div className={classNames(controls.segments, styles.levels)}>
        {QUALITY_PRESETS.map((preset, level) => (
          <button
            key={preset.id}
            type="button"
            title={t(`quality.${preset.id}.note`)}
            disabled={disabled || byHand}
            aria-pressed={preset.id === comp.quality && comp.budget === withQuality(comp, level).budget && !byHand}
            onClick={() => pick(level)}
          >
            {t(`quality.${preset.id}`)}
          </button>
        ))}
      </div>

      <ByHand
        label={t("compose.particles")}
        hint={t("compose.particlesHint")}
        automatic={t("compose.fromLevel")}
        value={comp.budget}
        start={clamp(1000 * Math.round(particles / 1000), LEAST_BUDGET, MAX_MANUAL_BUDGET)}
        shown={!byHand}
        disabled={disabled || byHand}
        min={LEAST_BUDGET}
        max={MAX_MANUAL_BUDGET}
        step={5000}
        onChange={(budget) => onChange({ ...comp, budget: budget && Math.round(budget) })}
      />
      <ByHand
        label={t("compose.resolution")}
        hint={t("compose.resolutionHint")}
        automatic={t("compose.automatic")}
        value={comp.resolution && Number((comp.resolution * 1000).toFixed(3))}
        start={millimetres}
        shown
        disabled={disabled}
        min={LEAST_SPACING}
        max={GREATEST_SPACING}
        step={0.05}
        unit={t("unit.mm")}
        onChange={(spacing) => onChange({ ...comp, resolution: spacing && spacing / 1000 })}
      />

      <p className={styles.estimate}>
        {t("compose.estimate", { particles: particles.toLocaleString(getLocale()), mm: millimetres.toFixed(2) })}
      </p>
      {particles > HEAVY_HINT_PARTICLES && (
        <p className={classNames(controls.note, styles.note)}>{t("compose.heavyHint")}</p>
      )}
      {warnings.map((warning) => (
        <p key={warning} className={classNames(controls.note, styles.note)}>
          {warning}
        </p>
      ))}
    </section>
  );
}

interface ByHandProps {
  readonly label: string;
  readonly hint: string;
  /** Says where the number comes from while the user sets none. */
  readonly automatic: string;
  /**
   * Undefined means that the user has set nothing.
   */
  readonly value: number | undefined;
  /** The number that setting it by hand starts with. */
  readonly start: number;
  /** The number can be typed. */
  readonly shown: boolean;
  readonly disabled: boolean;
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly unit?: string;
  /**
   * Gets undefined when the switch goes back to automatic.
   */
  readonly onChange: (value: number | undefined) => void;
}

/** A number that follows from other choices until the user sets it. */
function ByHand(props: ByHandProps) {
  const { label, hint, automatic, value, start, shown, disabled, min, max, step, unit, onChange } = props;
  const t = useTranslate();
  // Tested against undefined, so that a value of 0 would still count as set.
  const manual = value !== undefined;
  // Switching on reports the start value, switching off reports undefined; the switch keeps no
  // state of its own. While a spacing set by hand hides the budget's field, its switch still says
  // whether a budget is set.
  return (
    <div className={styles.row} title={hint}>
      {label}
      <button
        type="button"
        role="switch"
        className={controls.button}
        aria-checked={manual}
        aria-label={label}
        disabled={disabled}
        onClick={() => onChange(manual ? undefined : start)}
      >
        {manual ? t("compose.manual") : automatic}
      </button>
      {manual && shown && (
        <span className={styles.entry}>
          <NumberField
            label={label}
            value={value}
            min={min}
            max={max}
            step={step}
            disabled={disabled}
            onChange={onChange}
          />
          {unit}
        </span>
      )}
    </div>
  );
}
