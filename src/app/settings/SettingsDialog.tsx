// The settings, over whatever screen is shown: a list of tabs, and what the chosen one holds.
import { type ComponentType, type KeyboardEvent, useRef, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { type LabGuard, labHasUnsavedEdits } from "../../library/materials/labGuard";
import { MaterialLab } from "../../library/materials/MaterialLab";
import { APP_VERSION } from "../../ui/controls/brand";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { FLASK, GEAR, TabIcon } from "../../ui/controls/icons";
import { firstFocus, Modal } from "../../ui/controls/modal";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { TabRow } from "../../ui/controls/TabRow";
import type { SettingsTab } from "../../ui/state/settings";
import { useAppStore } from "../../ui/state/store";
import styles from "./SettingsDialog.module.css";
import {
  GeneralSettings,
  PerformanceSettings,
  PhysicsSettings,
  SettingsTabFooter,
  ShortcutsHelp,
  SoundSettings,
  VisualSettings,
} from "./settingsTabs";

const EYE =
  "M12 5C6.5 5 2.6 9 1 12c1.6 3 5.5 7 11 7s9.4-4 11-7c-1.6-3-5.5-7-11-7Zm0 2.5a4.5 4.5 0 1 1 0 9 4.5 4.5 0 1 1 0-9Zm0 2.2a2.3 2.3 0 1 0 0 4.6 2.3 2.3 0 1 0 0-4.6Z";
const LOUDSPEAKER =
  "M2 9h4l5-4.5v15L6 15H2ZM14.3 8.2l1.3-1.5a7 7 0 0 1 0 10.6l-1.3-1.5a5 5 0 0 0 0-7.6ZM17.1 5.1l1.3-1.5a11 11 0 0 1 0 16.8l-1.3-1.5a9 9 0 0 0 0-13.8Z";
const ATOM =
  "M12 10a2 2 0 1 0 0 4 2 2 0 1 0 0-4ZM23 12A11 4.4 0 1 0 1 12 11 4.4 0 1 0 23 12ZM21.6 12A9.6 3 0 1 0 2.4 12 9.6 3 0 1 0 21.6 12ZM17.5 21.5A11 4.4 60 1 0 6.5 2.5 11 4.4 60 1 0 17.5 21.5ZM16.8 20.3A9.6 3 60 1 0 7.2 3.7 9.6 3 60 1 0 16.8 20.3ZM6.5 21.5A11 4.4 120 1 0 17.5 2.5 11 4.4 120 1 0 6.5 21.5ZM7.2 20.3A9.6 3 120 1 0 16.8 3.7 9.6 3 120 1 0 7.2 20.3Z";
const BOLT = "M13.5 1.5 4 14h6.5L9 22.5 20 9.5h-7Z";
const KEYBOARD =
  "M3 5h18a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H3a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2ZM4 8v2h2V8ZM8.7 8v2h2V8ZM13.3 8v2h2V8ZM18 8v2h2V8ZM7 14v2h10v-2Z";

/**
 * Leaving out Rows is what makes SettingsDialog mount the material lab instead of a scrolling list
 * of rows with a footer.
 */
interface TabContent {
  readonly id: SettingsTab;
  readonly icon: string;
  /** The material lab is none: it fills the dialog by itself. */
  readonly Rows?: ComponentType;
}

/**
 * The order here is the order of the tab buttons. Each id also completes a text key, so "sound" is
 * labelled by the text config.sound; a new entry needs such a text and a matching SettingsTab.
 */
const SETTINGS_TABS: readonly TabContent[] = [
  { id: "visual", icon: EYE, Rows: VisualSettings },
  { id: "sound", icon: LOUDSPEAKER, Rows: SoundSettings },
  { id: "physics", icon: ATOM, Rows: PhysicsSettings },
  { id: "performance", icon: BOLT, Rows: PerformanceSettings },
  { id: "materials", icon: FLASK },
  { id: "shortcuts", icon: KEYBOARD, Rows: ShortcutsHelp },
  { id: "general", icon: GEAR, Rows: GeneralSettings },
];

/** What the key stops at. Of the buttons of which one holds, that is the one. */
const TAB_STOPS = ':is(button, input, select):enabled:not([type="radio"]:not(:checked)), a[href]';

/** Tab goes round in the dialog, without a stop at the browser's own controls. */
function cycleFocus(event: KeyboardEvent<HTMLElement>): void {
  // The handler sits on the box and hears keys that bubble up from inside, so target is the
  // element with the focus and currentTarget is the box itself.
  const { key, shiftKey, target, currentTarget } = event;
  if (key !== "Tab") return;
  // The stops are gathered anew at each press, because switching tabs, ticking a box or disabling
  // a button changes them. The selector can't tell what CSS hides, so the visibility check drops
  // those elements; a hidden first or last stop would break the wrap.
  const stops = [...currentTarget.querySelectorAll<HTMLElement>(TAB_STOPS)].filter((element) =>
    element.checkVisibility({ visibilityProperty: true }),
  );
  const [first, last] = [stops.at(0), stops.at(-1)];
  // Only a step over either end is handled here; moves between inner stops stay with the browser.
  // The box can hold the focus itself without being a stop, and Shift+Tab from there counts as
  // leaving, so it lands on the last stop.
  const leaves = shiftKey ? target === first || target === currentTarget : target === last;
  if (!leaves) return;
  event.preventDefault();
  // With no stops at all, both ends are undefined and the optional call does nothing.
  (shiftKey ? last : first)?.focus();
}

export function SettingsDialog() {
  const t = useTranslate();
  // While the store names no tab, the dialog shows the visual one. The chosen tab lives in the
  // store and not here, so openSettings can also switch tabs while the dialog is open.
  const tab = useAppStore(({ settingsTab }) => settingsTab ?? "visual");
  // MaterialLab receives this ref as its guard. The closing code below reads it: a filled ref
  // means that the lab decides about closing and Escape, an empty one that the dialog does.
  const lab = useRef<LabGuard | null>(null);
  /** The lab opens with the question whether to discard what was left unsaved in it. */
  const [askFirst, setAskFirst] = useState(false);
  // Actions are taken from the store without subscribing, so this line causes no renders.
  const { openSettings, closeSettings } = useAppStore.getState();

  // Choosing a tab by hand withdraws a pending question, so the lab then opens plainly.
  // requestClose must not go through here, as this would clear the flag that it has just set.
  const show = (id: SettingsTab) => {
    setAskFirst(false);
    openSettings(id);
  };
  // Every way of closing ends here, in a fixed order: a mounted lab is asked first; otherwise
  // unsaved lab edits bring its tab up with the question; only when neither applies do the
  // settings close. The edits are read from the store at the moment of the request, so they are
  // current even though the dialog doesn't subscribe to them.
  const requestClose = () => {
    if (lab.current) {
      lab.current.requestClose();
    } else if (labHasUnsavedEdits(useAppStore.getState().materialTuning)) {
      setAskFirst(true);
      openSettings("materials");
    } else {
      closeSettings();
    }
  };
  // Escape has its own path because the lab may have something of its own to leave before the
  // dialog closes. On the other tabs it equals the close button.
  const answerEscape = () => (lab.current ? lab.current.escape() : requestClose());

  // The capital letter matters: JSX takes a lower-case name for an HTML tag, not for a component.
  const Rows = SETTINGS_TABS.find(({ id }) => id === tab)?.Rows;
  const title = t("menu.settings");
  return (
    <Modal label={title} className={styles.panel} onCancel={requestClose} onEscape={answerEscape}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only leads the focus */}
      <div ref={firstFocus} tabIndex={-1} className={styles.box} onKeyDown={cycleFocus}>
        <div className={styles.header}>
          <TabIcon shape={GEAR} />
          <h2>
            {title} <span>› {t(`config.${tab}`)}</span>
          </h2>
          <SymbolButton symbol="✕" title={t("menu.close")} onClick={requestClose} />
        </div>
        <TabRow
          className={styles.tabs}
          tabs={SETTINGS_TABS.map(({ id, icon }) => ({ id, icon, label: t(`config.${id}`) }))}
          shown={tab}
          onShow={show}
        >
          <span className={classNames(styles.version, controls.numeric)}>v{APP_VERSION}</span>
        </TabRow>
        {Rows ? (
          // A new tab begins at its top.
          <div key={tab} className={styles.content}>
            <Rows />
            <SettingsTabFooter tab={tab} />
          </div>
        ) : (
          <div className={styles.lab}>
            <MaterialLab guard={lab} askFirst={askFirst} />
          </div>
        )}
      </div>
    </Modal>
  );
}
