// One property of a material on a slider, between the values that the program can bear.
import { useId } from "react";
import { useTranslate } from "../../i18n/hooks";
import type { TunableRange } from "../../sim/state/tuning/tunables";
import { type MaterialOverrides, tunableRange } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { WordIcon } from "../../ui/controls/icons";
import { ResetButton, ValueRow } from "../../ui/controls/ValueRow";
import styles from "./TunableSlider.module.css";
import { STOPWATCH } from "./tuningSymbols";
import { formatTunable, movedOverride, SLIDER_STEPS, toSliderPosition, tuningDelta } from "./tuningValues";

/**
 * The slider is controlled: what it shows comes from the overrides, and a move only reports a
 * value for the parent to store.
 */
interface TunableSliderProps {
  readonly materialId: string;
  /**
   * Lays out the scale of the slider and holds the factory value. The limits that follow from
   * other overrides come in only when the handle is moved.
   */
  readonly range: TunableRange;
  /** All overrides of the material: some properties bound others. */
  readonly overrides: MaterialOverrides;
  /** Without a value, the property is back at its factory value. */
  readonly onChange: (key: string, value?: number) => void;
}

export function TunableSlider({ materialId, range, overrides, onChange }: TunableSliderProps) {
  const t = useTranslate();
  // Ties the explanation below to the slider for screen readers; each slider needs its own id, as
  // many are shown at once.
  const hintId = useId();
  const { tunable, def } = range;
  const { key, unit, slows } = tunable;
  // Asks for the key and not for the value, so an override of 0 counts as edited too.
  const edited = Object.hasOwn(overrides, key);
  const value = edited ? overrides[key] : def;
  // The current and the factory value go through the same format, so they can be compared at a
  // glance.
  const [label, shown, factory] = [t(`tune.prop.${key}`), formatTunable(unit, value), formatTunable(unit, def)];
  const reset = t("tune.resetProp", { v: factory });
  // The limits are worked out anew from all overrides at each move, since a change to one property
  // can shift what another may be. The position is still read on the full range, so the scale
  // stands still while the limits shift.
  const move = (position: number) => {
    onChange(key, movedOverride(range, position, value, tunableRange(materialId, range, overrides)));
  };
  // Where the factory value lies on the track, from 0 to 1, for the tick. At 0.5 the tick stands
  // in the middle; at 0 it stands 8px from the left edge, where the middle of the handle is at its
  // lowest position.
  const share = toSliderPosition(range, def) / SLIDER_STEPS;
  const title = (
    <>
      {label}
      {slows && (
        <span title={t("tune.slowHint")}>
          {" "}
          <WordIcon shape={STOPWATCH} />
        </span>
      )}
    </>
  );
  // The reset button is disabled rather than left out while nothing is changed, so the row keeps
  // its layout. Its click passes the key without a value, which takes the override away.
  const beside = (
    <>
      {edited && <span className={classNames(styles.delta, controls.numeric)}>{tuningDelta(unit, value, def)}</span>}
      <ResetButton title={reset} aria-label={`${label}: ${reset}`} disabled={!edited} onClick={() => onChange(key)} />
      <span className={controls.numeric}>{shown}</span>
    </>
  );
  return (
    <ValueRow title={title} beside={beside} className={classNames(styles.property, edited && styles.edited)}>
      <div className={styles.track}>
        <input
          type="range"
          min={0}
          max={SLIDER_STEPS}
          step={1}
          value={Math.round(toSliderPosition(range, value))}
          aria-label={label}
          aria-valuetext={shown}
          aria-describedby={hintId}
          onChange={({ target }) => move(target.valueAsNumber)}
        />
        {/* The middle of the handle never reaches the ends of the slider. */}
        <span className={styles.tick} style={{ left: `calc(8px + (100% - 16px) * ${share})` }} />
      </div>
      <div className={styles.under}>
        <span id={hintId}>{t(`tune.hint.${key}`)}</span>
        <span className={classNames(styles.factory, controls.numeric)}>{t("tune.factory", { v: factory })}</span>
      </div>
    </ValueRow>
  );
}
