// A panel in which the sounds can be heard and compared without a run.
import { useEffect, useId, useState } from "react";
import { materialName } from "../../i18n/contentTexts";
import { useTranslate } from "../../i18n/hooks";
import { getLocale } from "../../i18n/language";
import { MATERIALS, materialIndex } from "../../sim/state/materials/materials";
import { MOST_VOICES } from "../director/voiceTable";
import { REVERB_QUALITY, soundEngine, soundOptions } from "../engine/SoundEngine";
import styles from "./SoundLab.module.css";
import { SOUND_LAB_CUES } from "./soundLabCues";
import { useLabSound } from "./useLabSound";

interface SoundLabProps {
  /** The lab starts with them, and never changes them. */
  readonly settings: {
    /** From 0 to 1. */
    readonly soundVolume: number;
    /**
     * Only compared with `REVERB_QUALITY`, to decide whether the echo starts switched on.
     */
    readonly maxQuality: number;
  };
}

/**
 * Closing unmounts the panel and drops its state. Nothing here sets `open` back to true, so the
 * panel returns only when this component is mounted anew.
 */
export function SoundLab(props: SoundLabProps) {
  const [open, setOpen] = useState(true);
  return open && <LabPanel {...props} onClose={() => setOpen(false)} />;
}

/** Far to the right of the view. */
const OFF_SCREEN = 3;

/**
 * The sliders keep whole numbers in state, and each render converts them to the units that the
 * sound needs. `settings` gives starting values only: a later change of it doesn't move the
 * controls.
 */
function LabPanel({ settings, onClose }: SoundLabProps & { readonly onClose: () => void }) {
  const t = useTranslate();
  const [collapsed, setCollapsed] = useState(false);
  // Rounded because the product can miss the whole number: 100 * 0.29 gives 28.999999999999996.
  const [percent, setPercent] = useState(Math.round(100 * settings.soundVolume));
  const [reverb, setReverb] = useState(settings.maxQuality >= REVERB_QUALITY);
  // Passed as a function so that the lookup isn't repeated on each render.
  const [mat, setMat] = useState(() => materialIndex("steel_rha"));
  // In tenths of a power of ten: 35 stands for 10^3.5 J, about 3.2 kJ.
  const [strength, setStrength] = useState(35);
  const [position, setPosition] = useState(0);
  const [slowMotion, setSlowMotion] = useState(40);
  // Read from the shared options and not from `settings`, so a choice made here is still there
  // when the panel is mounted again.
  const [cinema, setCinema] = useState(soundOptions.cinema);
  const [offScreen, setOffScreen] = useState(false);
  const [hyper, setHyper] = useState(false);
  // The slider is logarithmic, ten steps to a factor of ten: 0 gives 1×, 40 gives 10,000× and 60
  // gives 1,000,000×.
  const slowness = 10 ** (slowMotion / 10);
  const sound = useLabSound(slowness);
  // What all the cue buttons and the comparison have in common. An `x` from -1 to 1 comes from the
  // position slider, which has no effect while the off-screen box is ticked.
  const blow = { strength: strength / 10, x: offScreen ? OFF_SCREEN : position / 100, hyper };

  // Effects run in the order they are written, so the engine is attached before it first gets a
  // volume and a reverb setting. The empty list keeps this to once per mount.
  useEffect(() => soundEngine.attach(), []);
  // Also runs on mount, so the engine takes over the panel's starting value without the slider
  // being touched. Percent goes back to a share from 0 to 1.
  useEffect(() => soundEngine.setVolume(percent / 100), [percent]);
  useEffect(() => soundEngine.setReverb(reverb), [reverb]);

  // Both writes are needed: React doesn't notice a change of the shared object, and the state
  // alone would change only the checkbox.
  const chooseCinema = (on: boolean) => {
    soundOptions.cinema = on;
    setCinema(on);
  };
  // Sounds are stopped here because closing takes the stop button away with the panel.
  const close = () => {
    sound.stop();
    onClose();
  };
  return (
    <section className={styles.panel} aria-label={t("soundLab.title")}>
      <header className={styles.header}>
        <svg width="16" height="16" viewBox="0 0 24 24" fill="currentColor" aria-hidden>
          <path d="M3 9h4l5-4.5v15L7 15H3zM15 8l1.4-1.4a7.6 7.6 0 0 1 0 10.8L15 16a5.6 5.6 0 0 0 0-8Z" />
        </svg>
        <h2>{t("soundLab.title")}</h2>
        <button
          type="button"
          aria-label={t("soundLab.title")}
          aria-expanded={!collapsed}
          onClick={() => setCollapsed(!collapsed)}
        >
          {collapsed ? "▴" : "▾"}
        </button>
        <button type="button" aria-label={t("soundLab.close")} onClick={close}>
          ×
        </button>
      </header>
      <div className={styles.body} hidden={collapsed}>
        <p className={styles.quiet}>{t("soundLab.hint")}</p>
        <Slider label={t("soundLab.volume")} min={0} max={100} value={percent} onChange={setPercent} />
        <CheckBox label={t("soundLab.echo")} checked={reverb} onChange={setReverb} />
        <MaterialSelect value={mat} onChange={setMat} />
        <Slider
          label={t("soundLab.strength")}
          shown={labEnergyLabel(strength / 10)}
          min={0}
          max={90}
          value={strength}
          onChange={setStrength}
        />
        <Slider label={t("soundLab.position")} min={-100} max={100} value={position} onChange={setPosition} />
        <Slider
          label={t("soundLab.slowMo")}
          shown={`${Math.round(slowness).toLocaleString(getLocale())}×`}
          min={0}
          max={60}
          value={slowMotion}
          onChange={setSlowMotion}
        />
        <CheckBox label={t("soundLab.cinema")} checked={cinema} onChange={chooseCinema} />
        <CheckBox label={t("soundLab.offscreen")} checked={offScreen} onChange={setOffScreen} />
        <CheckBox label={t("soundLab.hyper")} checked={hyper} onChange={setHyper} />
        <div className={styles.cues}>
          {SOUND_LAB_CUES.map((kind) => (
            <button key={kind} type="button" onClick={() => sound.play({ ...blow, kind, mat })}>
              {t(`soundLab.${kind}`)}
            </button>
          ))}
        </div>
        <div className={styles.row}>
          <button type="button" onClick={() => sound.compare(blow)}>
            {t("soundLab.sideBySide")}
          </button>
          <button type="button" onClick={sound.stop}>
            {t("soundLab.stop")}
          </button>
        </div>
        <p role="status">{sound.status}</p>
        <p className={styles.quiet}>{t("soundLab.voices", { n: sound.voices, max: MOST_VOICES })}</p>
        {sound.blocked && (
          <p role="alert" className={styles.blocked}>
            {t("soundLab.blocked")}
          </p>
        )}
      </div>
    </section>
  );
}

/**
 * Must stay in descending order, because the label takes the first unit that isn't larger than the
 * energy.
 */
const ENERGY_UNITS = [
  ["GJ", 1e9],
  ["MJ", 1e6],
  ["kJ", 1e3],
  ["J", 1],
] as const;

/** An energy of 10^`strength` J. */
function labEnergyLabel(strength: number): string {
  const energy = 10 ** strength;
  // The slider starts at 10^0 = 1 J, so a unit is always found for it. The fallback serves
  // energies below 1 J, which stay in joules.
  const [unit, size] = ENERGY_UNITS.find((candidate) => energy >= candidate[1]) ?? ["J", 1];
  const value = energy / size;
  // One decimal below 10, none from there on: a strength of 3.5 reads "3.2 kJ", and 4.5 reads "32
  // kJ".
  return `${value.toFixed(value >= 10 ? 0 : 1)} ${unit}`;
}

interface SliderProps {
  readonly label: string;
  /**
   * Text for the value, also announced by screen readers in place of the raw slider number.
   * Without it no value is displayed beside the label.
   */
  readonly shown?: string;
  readonly min: number;
  readonly max: number;
  readonly value: number;
  readonly onChange: (value: number) => void;
}

/**
 * The generated id ties the label to its input and differs for each slider on the page. A range
 * input always holds a valid number, so `valueAsNumber` needs no check for NaN.
 */
function Slider({ label, shown, min, max, value, onChange }: SliderProps) {
  const id = useId();
  return (
    <div className={styles.slider}>
      <label htmlFor={id}>{label}</label>
      <span>{shown}</span>
      <input
        id={id}
        type="range"
        min={min}
        max={max}
        value={value}
        aria-valuetext={shown}
        onChange={({ target }) => onChange(target.valueAsNumber)}
      />
    </div>
  );
}

interface CheckBoxProps {
  readonly label: string;
  readonly checked: boolean;
  readonly onChange: (checked: boolean) => void;
}

/**
 * The label encloses the input, so the text is clickable without an id. The state stays with the
 * caller.
 */
function CheckBox({ label, checked, onChange }: CheckBoxProps) {
  return (
    <label className={styles.check}>
      <input type="checkbox" checked={checked} onChange={({ target }) => onChange(target.checked)} />
      {label}
    </label>
  );
}

interface MaterialSelectProps {
  /** Its index. */
  readonly value: number;
  readonly onChange: (value: number) => void;
}

/**
 * Options are sorted by translated name, but each carries its index in `MATERIALS` as its value,
 * so the order on screen never affects which material is chosen. The DOM gives that value back as
 * a string, hence the conversion.
 */
function MaterialSelect({ value, onChange }: MaterialSelectProps) {
  const t = useTranslate();
  const id = useId();
  // `compare` is a getter that returns a function bound to its collator, so it can be taken out
  // and called alone.
  const { compare } = new Intl.Collator(getLocale());
  // Indices are attached before sorting, and `map` makes a new array, so the in-place sort leaves
  // `MATERIALS` as it is.
  const options = MATERIALS.map((material, index) => ({ index, name: materialName(material) }));
  options.sort((a, b) => compare(a.name, b.name));
  return (
    <div>
      <label htmlFor={id}>{t("soundLab.material")}</label>
      <select id={id} value={value} onChange={({ target }) => onChange(Number(target.value))}>
        {options.map(({ index, name }) => (
          <option key={index} value={index}>
            {name}
          </option>
        ))}
      </select>
    </div>
  );
}
