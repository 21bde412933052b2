// What the tabs of the settings hold, but for the material lab.
import { QUALITY_PRESETS } from "../../content/quality";
import { useTranslate } from "../../i18n/hooks";
import { getLocale } from "../../i18n/language";
import { isNativePlatform } from "../../platformProbes";
import { APP_VERSION } from "../../ui/controls/brand";
import controls from "../../ui/controls/controls.module.css";
import { CornersIcon } from "../../ui/controls/icons";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { ResetButton, ValueRow } from "../../ui/controls/ValueRow";
import { toggleFullscreen } from "../../ui/device/fullscreen";
import { IS_DESKTOP_MODE } from "../../ui/device/platform";
import {
  DEFAULT_SETTINGS,
  defaultQualityUnderCap,
  SETTING_KEYS,
  SETTINGS,
  type SettingKey,
  type Settings,
  type SettingsTab,
  saveSettings,
} from "../../ui/state/settings";
import { useAppStore } from "../../ui/state/store";
import { LanguageSelect } from "../shell/headerControls";
import { SettingCheckbox, SettingChoice, SettingHint, SettingSlider, SettingsSection } from "./settingsRows";
import styles from "./settingsTabs.module.css";

/**
 * Settings whose tab is null belong to no tab. As both restore buttons start from this list, they
 * leave those settings as they are.
 */
const USER_KEYS = SETTING_KEYS.filter((key) => SETTINGS[key].tab !== null);

/** Seconds; 0 is never, and the longest. */
const DEBRIS_LIFE_STEPS = [1, 2, 3, 5, 10, 20, 30, 60, 0];
/**
 * The slider moves over the indices 0 to 7 of this list, so the uneven gaps take equal room: 2.5
 * stands at position 4. A stored 3 isn't listed and is shown at position 5, where 4 stands. The
 * list must stay ascending for that search.
 */
const FAR_DEBRIS_STEPS = [0.25, 0.5, 1, 1.5, 2.5, 4, 6, 10];

const formatFactor = (value: number) => `${value.toFixed(2)}×`;
/**
 * Rounding is needed because 0.29 * 100 gives 28.999999999999996, which is to read as 29%.
 */
const formatPercent = (value: number) => `${Math.round(value * 100)}%`;
const formatTwoDecimals = (value: number) => value.toFixed(2);

/**
 * Compares with strict equality, which suits plain numbers, flags and strings; an object as a
 * setting would count as changed unless it were the very same one. An empty list of keys gives
 * true.
 */
function areDefaults(settings: Settings, keys: readonly SettingKey[]): boolean {
  return keys.every((key) => settings[key] === DEFAULT_SETTINGS[key]);
}

/**
 * Holds nothing but the given keys, so patching or spreading the result leaves all other settings
 * alone.
 */
function defaultsOf(keys: readonly SettingKey[]): Partial<Settings> {
  return Object.fromEntries(keys.map((key) => [key, DEFAULT_SETTINGS[key]]));
}

export function VisualSettings() {
  const t = useTranslate();
  // The small margin above 1 lets a value with a rounding error, such as 1.0000001, still read as
  // off. The next step up, 1.1, is shown as 1.1×.
  const formatBrake = (value: number) => (value <= 1.001 ? t("settings.impactBrakeOff") : `${value.toFixed(1)}×`);
  return (
    <>
      <SettingSlider setting="glow" steps={0.05} format={formatFactor} />
      <SettingSlider setting="particleScale" steps={0.01} format={formatTwoDecimals} />
      <SettingSlider setting="fireGain" steps={0.05} format={formatFactor} />
      <SettingSlider setting="flashGain" steps={0.05} format={formatFactor} />
      <SettingSlider setting="electricGain" steps={0.05} format={formatFactor} />
      <SettingSlider setting="gridAlpha" steps={0.05} format={formatPercent} />
      <SettingSlider setting="impactBrake" steps={0.1} format={formatBrake} decimals={1} />
      <SettingCheckbox setting="followImpact" />
      <SettingCheckbox setting="smoothRecording" />
    </>
  );
}

/**
 * The const assertion keeps the literal names, which the setting property of SettingSlider
 * demands; as plain strings they wouldn't compile. The order is that of the sliders.
 */
const VOLUMES = ["volHit", "volFracture", "volBoom", "volFire", "volElectric"] as const;

/**
 * The sliders don't depend on the sound flag, so volumes can be set while the sound is off.
 */
export function SoundSettings() {
  const t = useTranslate();
  return (
    <>
      <SettingCheckbox setting="sound" />
      <SettingSlider setting="soundVolume" steps={0.05} format={formatPercent} decimals={2} />
      <SettingsSection title={t("settings.volumesHeading")} note={t("settings.volumesNote")} />
      {VOLUMES.map((volume) => (
        <SettingSlider key={volume} setting={volume} steps={0.05} format={formatPercent} decimals={2} />
      ))}
    </>
  );
}

/**
 * Physics and performance share this heading and its note, so a change to the texts shows in both
 * tabs.
 */
function AdvancedSection() {
  const t = useTranslate();
  return <SettingsSection title={t("settings.advancedHeading")} note={t("settings.physicsAdvancedIntro")} />;
}

export function PhysicsSettings() {
  // Subscribing to the flag makes the two sliders below appear and vanish as soon as the box is
  // ticked. Hiding them changes no value: what was set is there again when they return.
  const spalling = useAppStore(({ settings }) => settings.spalling);
  return (
    <>
      <SettingCheckbox setting="gravity" />
      <SettingCheckbox setting="spalling" />
      {spalling && (
        <>
          <SettingSlider setting="spallAmount" steps={0.05} format={formatTwoDecimals} decimals={2} />
          <SettingSlider setting="spallTempC" steps={10} format={(value) => `${value.toFixed(0)} °C`} decimals={0} />
        </>
      )}
      <SettingCheckbox setting="plateRing" />
      <SettingCheckbox setting="dartRing" />
      <SettingCheckbox setting="airShock" />
      <SettingSlider setting="nukeShock" steps={0.05} format={formatFactor} decimals={2} />
      <SettingSlider setting="nukeHeat" steps={0.05} format={formatFactor} decimals={2} />
      <AdvancedSection />
      <SettingSlider setting="strength" steps="logarithmic" format={formatFactor} />
      <SettingSlider setting="projectileStrength" steps="logarithmic" format={formatFactor} />
      <SettingSlider setting="yieldScale" steps="logarithmic" format={formatFactor} />
      <SettingSlider setting="heatBoost" steps={0.25} format={formatFactor} />
      <SettingSlider
        setting="heatRate"
        steps="logarithmic"
        format={(value) => `${value.toFixed(value < 10 ? 1 : 0)}×`}
      />
      <SettingSlider setting="coolingGain" steps={0.25} format={formatFactor} />
    </>
  );
}

/**
 * The level is an index into QUALITY_PRESETS, or -1 for the automatic choice. The slider rows
 * don't fit here, since the options have names and one of them is no level at all.
 */
function DefaultQualityPicker() {
  const t = useTranslate();
  const level = useAppStore(({ settings }) => settings.defaultQuality);
  // The cap is needed only for the hint, which names the quality that the automatic choice comes
  // to under it. Subscribing keeps that name right when the cap changes while the tab is open.
  const maxQuality = useAppStore(({ settings }) => settings.maxQuality);
  const write = (defaultQuality: number) => useAppStore.getState().patchSettings({ defaultQuality });
  const title = t("settings.defaultQuality");
  const automatic = t("settings.qualityAuto");
  // The reset is built by hand because the default is to be shown as a word, where a formatted
  // number would say -1. The -1 here and in the options below must stay the same.
  const reset = (
    <ResetButton title={t("settings.defaultIs", { v: automatic })} disabled={level === -1} onClick={() => write(-1)} />
  );
  // A preset's place in the list is what gets stored: the third one is saved as 2. Reordering
  // QUALITY_PRESETS would therefore give saved choices another meaning. The extra text is shown
  // for a fixed level too, so a user can see what going back to automatic would bring.
  return (
    <ValueRow title={title} beside={reset}>
      <SettingChoice
        name={title}
        options={[
          { value: -1, label: automatic },
          ...QUALITY_PRESETS.map(({ id }, value) => ({ value, label: t(`quality.${id}`) })),
        ]}
        value={level}
        onChange={write}
      />
      <SettingHint
        text={t("settings.defaultQualityHint")}
        extra={t("settings.qualityAutoNow", { q: t(`quality.${defaultQualityUnderCap(maxQuality)}`) })}
      />
    </ValueRow>
  );
}

/**
 * The two list sliders store the listed value and not its position. For the debris lifetime, the
 * rightmost position 8 gives 0, which the format turns into the word for never; without that case
 * it would read "0 s", the opposite of what it means.
 */
export function PerformanceSettings() {
  const t = useTranslate();
  return (
    <>
      <DefaultQualityPicker />
      <SettingCheckbox setting="heavyWarn" />
      <SettingSlider
        setting="debrisLifeS"
        steps={DEBRIS_LIFE_STEPS}
        format={(value) => (value === 0 ? t("settings.debrisNever") : `${value} s`)}
      />
      <SettingSlider
        setting="farDebrisScreens"
        steps={FAR_DEBRIS_STEPS}
        format={(value) => t("settings.farDebrisValue", { n: value.toLocaleString(getLocale()) })}
      />
      <AdvancedSection />
      <SettingSlider setting="frameBudgetMs" steps={1} format={(value) => `${value.toFixed(0)} ms`} decimals={0} />
      <SettingSlider setting="maxSubsteps" steps={8} format={(value) => value.toFixed(0)} decimals={0} />
    </>
  );
}

/** Each key, and the name of its text. */
const KEYS = [
  ["Space", "space"],
  ["E", "back"],
  ["R", "restart"],
  [".", "frame"],
  [",", "step"],
  ["F", "fit"],
] as const;

/**
 * The page only describes the keys: editing KEYS changes what is printed, not what a key does. The
 * names in both lists complete text keys that begin with "shortcuts.", and the const assertions
 * let the compiler check them.
 */
export function ShortcutsHelp() {
  const t = useTranslate();
  return (
    <>
      <SettingsSection title={t("shortcuts.keyboard")} />
      <dl className={styles.keys}>
        {KEYS.map(([key, text]) => (
          <div key={key}>
            <dt>
              <kbd>{key}</kbd>
            </dt>
            <dd>{t(`shortcuts.${text}`)}</dd>
          </div>
        ))}
      </dl>
      <SettingsSection title={t("shortcuts.pointer")} />
      <ul className={styles.lines}>
        {(["drag", "probe", "addMenu"] as const).map((text) => (
          <li key={text}>{t(`shortcuts.${text}`)}</li>
        ))}
      </ul>
      {IS_DESKTOP_MODE && <p className={styles.note}>{t("shortcuts.editorKeys")}</p>}
    </>
  );
}

export function GeneralSettings() {
  const t = useTranslate();
  // The whole settings object is selected, unlike in the other rows, because the restore button
  // compares every user setting and both writers below build a full object from it.
  const settings = useAppStore((state) => state.settings);
  // setSettings is given a complete object where patchSettings takes just the changed fields;
  // hence the spread of the current settings before each change.
  const { setSettings } = useAppStore.getState();
  const units = t("config.units");
  const fullscreen = t("config.fullscreen");
  const restoreAll = () => {
    // The order of the spreads matters: the defaults come last and win, while settings outside
    // USER_KEYS keep their present values.
    const restored = { ...settings, ...defaultsOf(USER_KEYS) };
    // What only another tab of the browser has changed is restored, too.
    saveSettings(restored);
    // The explicit save above comes in addition to this call, which brings the restored values to
    // the running program.
    setSettings(restored);
  };
  return (
    <>
      <ValueRow title={t("config.language")} beside={<LanguageSelect />} />
      <ValueRow title={units}>
        <SettingChoice
          name={units}
          options={[
            { value: false, label: t("config.unitsMetric") },
            { value: true, label: t("config.unitsImperial") },
          ]}
          value={settings.imperial}
          onChange={(imperial) => setSettings({ ...settings, imperial })}
        />
        <SettingHint text={t("config.unitsHint")} />
      </ValueRow>
      {IS_DESKTOP_MODE && document.fullscreenEnabled && (
        <ValueRow
          title={fullscreen}
          beside={<SymbolButton symbol={<CornersIcon />} title={fullscreen} onClick={toggleFullscreen} />}
        />
      )}
      <div>
        <button
          type="button"
          className={controls.button}
          disabled={areDefaults(settings, USER_KEYS)}
          onClick={restoreAll}
        >
          ↺ {t("settings.restoreAll")}
        </button>
        <SettingHint text={t("settings.restoreAllHint")} />
      </div>
      <p className={styles.note}>
        Tarvex v{APP_VERSION}
        {isNativePlatform() && <PrivacyLink />}
      </p>
    </>
  );
}

/**
 * The relative address is resolved against the page that hosts the program, so the document has to
 * lie beside it. It opens in a new window that gets no reference back to this one.
 */
function PrivacyLink() {
  const t = useTranslate();
  return (
    <a href="./privacy.html" target="_blank" rel="noopener noreferrer">
      {t("app.privacyPolicy")}
    </a>
  );
}

interface SettingsTabFooterProps {
  readonly tab: SettingsTab;
}

/**
 * Restores just the settings that belong to the given tab. SettingsDialog puts it beneath the rows
 * of every tab but the lab, and it decides for itself whether to show anything.
 */
export function SettingsTabFooter({ tab }: SettingsTabFooterProps) {
  const t = useTranslate();
  // Which settings belong here comes from the tab field in SETTINGS, not from the rows on screen.
  // A row placed in one tab whose setting names another is restored by that other tab.
  const keys = USER_KEYS.filter((key) => SETTINGS[key].tab === tab);
  // This hook has to run before the early return below, as React needs the same hooks in every
  // render. It selects a boolean, so the footer renders again only when the tab goes from
  // untouched to changed or back.
  const untouched = useAppStore(({ settings }) => areDefaults(settings, keys));
  // The general tab restores all settings instead.
  if (keys.length === 0 || tab === "general") return null;
  // The note about when changes apply is limited to the two tabs named here; a new tab that needs
  // it must be added to the condition.
  return (
    <div className={styles.footer}>
      {(tab === "physics" || tab === "performance") && <span>{t("settings.appliesNext")}</span>}
      <button
        type="button"
        className={controls.button}
        disabled={untouched}
        onClick={() => useAppStore.getState().patchSettings(defaultsOf(keys))}
      >
        ↺ {t("settings.restoreTab")}
      </button>
    </div>
  );
}
