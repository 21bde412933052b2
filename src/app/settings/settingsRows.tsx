// The rows that the tabs of the settings are made of. Every change counts at once.
import { useId } from "react";
import { useTranslate } from "../../i18n/hooks";
import { isTextKey } from "../../i18n/translate";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { ResetButton, ValueRow } from "../../ui/controls/ValueRow";
import { type FlagKey, type NumberKey, SETTINGS } from "../../ui/state/settings";
import { useAppStore } from "../../ui/state/store";
import styles from "./settingsRows.module.css";
import { type SliderSteps, sliderScale } from "./sliderScale";

/** Closes the text of a hint, which may be followed by more. Chinese has its own signs. */
export function withFullStop(text: string): string {
  // Trimming comes first, as a trailing space would hide the closing sign from the pattern: "It
  // falls. " would get a second full stop.
  const trimmed = text.trim();
  // Colons and closing brackets count as endings too, in their Latin and full-width forms. An
  // empty text becomes a lone full stop.
  return /[.!?…:)。！？：）]$/.test(trimmed) ? trimmed : `${trimmed}.`;
}

/**
 * The id is there for a control's aria-describedby; a hint that no control refers to can go
 * without.
 */
interface SettingHintProps {
  readonly id?: string;
  readonly text: string;
  readonly extra?: string;
  /** What a higher and a lower value do. */
  readonly up?: string;
  readonly down?: string;
}

/**
 * Only the main text is given a full stop; the other parts appear as they come. A part that is
 * absent or empty leaves no element behind.
 */
export function SettingHint({ id, text, extra, up, down }: SettingHintProps) {
  return (
    <div id={id} className={styles.hint}>
      {withFullStop(text)}
      {extra && <span className={styles.extra}> {extra}</span>}
      {up && <p>↑ {up}</p>}
      {down && <p>↓ {down}</p>}
    </div>
  );
}

interface SettingsSectionProps {
  readonly title: string;
  readonly note?: string;
}

export function SettingsSection({ title, note }: SettingsSectionProps) {
  return (
    <div className={styles.section}>
      <h3 className={controls.heading}>{title}</h3>
      {note && <p>{note}</p>}
    </div>
  );
}

interface SettingCheckboxProps {
  readonly setting: FlagKey;
}

/**
 * The setting's row in SETTINGS supplies the base text key, and the hint's key is that key with
 * "Hint" added, so each flag needs both texts.
 */
export function SettingCheckbox({ setting }: SettingCheckboxProps) {
  const { text } = SETTINGS[setting];
  const t = useTranslate();
  const hintId = useId();
  // Selecting the single flag keeps this row from rendering again when other settings change.
  const checked = useAppStore(({ settings }) => settings[setting]);
  // This id is built from the setting alone, so a setting may have only one checkbox on the page
  // at a time; with two, both labels would act on the first.
  const id = `set-${setting}`;
  return (
    <div>
      <label htmlFor={id} className={classNames(controls.check, styles.tick)}>
        <input
          id={id}
          type="checkbox"
          checked={checked}
          aria-describedby={hintId}
          onChange={({ target }) => useAppStore.getState().patchSettings({ [setting]: target.checked })}
        />
        <span>{t(text)}</span>
      </label>
      <SettingHint id={hintId} text={t(`${text}Hint`)} />
    </div>
  );
}

interface SettingSliderProps {
  readonly setting: NumberKey;
  readonly steps: SliderSteps;
  readonly format: (value: number) => string;
  /** What a moved value is rounded to. */
  readonly decimals?: number;
}

/**
 * The store holds the value, the input only a position. Rendering turns the value into a position
 * with positionOf; a move turns the position back with valueAt, rounds it if asked and patches the
 * store, which renders the row again. No copy is kept here, so a reset or a change from elsewhere
 * moves the slider as well.
 */
export function SettingSlider({ setting, steps, format, decimals }: SettingSliderProps) {
  const row = SETTINGS[setting];
  const { factory, text } = row;
  const t = useTranslate();
  const hintId = useId();
  const value = useAppStore(({ settings }) => settings[setting]);
  // A range meant for the slider alone goes before the setting's general range.
  const range = "slider" in row ? row.slider : row.range;
  const { min, max, step, valueAt, positionOf } = sliderScale(range, steps, factory);
  // The reset button writes through this directly, past the rounding, so the stored value equals
  // the factory value exactly and the button turns disabled.
  const write = (changed: number) => useAppStore.getState().patchSettings({ [setting]: changed });
  const move = (position: number) => {
    const moved = valueAt(position);
    // Rounding removes the noise of binary fractions: with 2 decimals, 0.15000000000000002 is
    // stored as 0.15. A factory value with more digits than decimals keeps would no longer compare
    // equal once the slider is moved onto it.
    write(decimals === undefined ? moved : Number(moved.toFixed(decimals)));
  };
  // The last two are only candidate keys. isTextKey decides below whether such a text exists, so a
  // setting without them simply shows no arrows.
  const [label, up, down] = [t(text), `${text}Up`, `${text}Down`];
  // The same words are shown and read out. Without them a screen reader would announce the bare
  // position, such as 87 on a logarithmic slider, which tells nothing about the value.
  const shown = format(value);
  const beside = (
    <>
      <ResetButton
        title={t("settings.defaultIs", { v: format(factory) })}
        disabled={value === factory}
        onClick={() => write(factory)}
      />
      <span className={classNames(styles.value, controls.numeric)}>{shown}</span>
    </>
  );
  return (
    <ValueRow title={label} beside={beside}>
      <input
        type="range"
        min={min}
        max={max}
        step={step}
        value={positionOf(value)}
        aria-label={label}
        aria-valuetext={shown}
        aria-describedby={hintId}
        onChange={({ target }) => move(target.valueAsNumber)}
      />
      <SettingHint
        id={hintId}
        text={t(`${text}Hint`)}
        up={isTextKey(up) ? t(up) : undefined}
        down={isTextKey(down) ? t(down) : undefined}
      />
    </ValueRow>
  );
}

interface SettingChoiceProps<Value> {
  /** Names the group. */
  readonly name: string;
  /**
   * Labels double as React keys, so they must differ within one group.
   */
  readonly options: readonly { readonly value: Value; readonly label: string }[];
  /**
   * The held option is found by strict equality; a value that matches none leaves all the buttons
   * unchecked.
   */
  readonly value: Value;
  readonly onChange: (value: Value) => void;
}

/** Buttons of which one holds. */
export function SettingChoice<Value extends number | boolean>(props: SettingChoiceProps<Value>) {
  const { name, options, value, onChange } = props;
  // The generated name ties the radio buttons into one group, so that arrow keys move among them,
  // and keeps two choices on the same page from unchecking each other.
  const group = useId();
  return (
    <div role="radiogroup" aria-label={name} className={styles.choice}>
      {options.map((option) => (
        <label key={option.label} className={controls.button}>
          <input type="radio" name={group} checked={option.value === value} onChange={() => onChange(option.value)} />
          {option.label}
        </label>
      ))}
    </div>
  );
}
