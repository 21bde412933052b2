// The small controls that the header bars, the main menu and the settings share.
import { useEffect, useRef, useState } from "react";
import { soundEngine } from "../../audio/engine/SoundEngine";
import { useLanguage, useTranslate } from "../../i18n/hooks";
import { isLanguageId, LANGUAGES, setLanguage } from "../../i18n/language";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { GEAR, TabIcon } from "../../ui/controls/icons";
import { Select } from "../../ui/controls/Select";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { useDesktopLayout } from "../../ui/device/layout";
import { closeAppWindow, HAS_DESKTOP_SHELL } from "../../ui/device/platform";
import { useAppStore } from "../../ui/state/store";
import styles from "./headerControls.module.css";

export function LanguageSelect() {
  const t = useTranslate();
  const language = useLanguage();
  // A wide layout has room for the full label; a narrow one shows the id in capitals, so an id of
  // `en` would read EN.
  const wide = useDesktopLayout();
  return (
    <Select
      title={t("app.language")}
      options={LANGUAGES.map(({ id, label }) => ({ value: id, label: wide ? label : id.toUpperCase() }))}
      value={language}
      onChange={(id) => {
        // The check also narrows the type for `setLanguage`; a value that is no language id
        // changes nothing.
        if (isLanguageId(id)) setLanguage(id);
      }}
    />
  );
}

export function SettingsButton() {
  const t = useTranslate();
  return (
    <SymbolButton
      symbol={<TabIcon shape={GEAR} />}
      title={t("menu.settings")}
      onClick={() => useAppStore.getState().openSettings()}
    />
  );
}

export function SoundToggle() {
  const t = useTranslate();
  // Selecting the one value keeps this button from rendering again when other settings change.
  const on = useAppStore(({ settings }) => settings.sound);
  // `on` is the value of the last render, and the patch stores its opposite. Turning off ends
  // after the patch; only turning on goes to the engine directly.
  const toggle = () => {
    useAppStore.getState().patchSettings({ sound: !on });
    if (on) return;
    // Browsers let sound begin only in the user's own press.
    soundEngine.setEnabled(true);
    // This has to stay in the same synchronous run as the click: after an await the browser might
    // no longer count it as part of the press.
    soundEngine.unlock();
  };
  return (
    <SymbolButton
      symbol={<LoudspeakerIcon on={on} />}
      title={t(on ? "player.soundOn" : "player.soundOff")}
      aria-pressed={on}
      onClick={toggle}
    />
  );
}

function LoudspeakerIcon({ on }: { readonly on: boolean }) {
  // Two waves when on, a cross when off. Both are stroked lines to the right of the same filled
  // body, so the loudspeaker doesn't move when the state changes.
  const sound = on ? "M15.5 8.8a4.5 4.5 0 0 1 0 6.4M18.3 6a8.5 8.5 0 0 1 0 12" : "m16 9.5 5 5m0-5-5 5";
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" aria-hidden>
      <path d="M3 9h4l5-4.5v15L7 15H3z" fill="currentColor" />
      <path d={sound} fill="none" stroke="currentColor" strokeWidth="2" strokeLinecap="round" />
    </svg>
  );
}

// Few fonts have the characters.
const HOUSE = "M12 3 2 11.5h3V20h5v-6h4v6h5v-8.5h3Z";
/**
 * A bar 2 units wide, then a ring with a gap at the top: out along an arc of radius 9 and back
 * along one of radius 7, which leaves a band 2 units thick.
 */
const POWER = "M11 2h2v10h-2ZM17.5 5.9A9 9 0 1 1 6.5 5.9L7.7 7.5A7 7 0 1 0 16.3 7.5Z";

/** On a computer the settings stand in a menu, with the ways out of the game. */
export function HeaderMenu() {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);

  // The listener exists only while the menu is open. Closing it by any way changes `open`, and the
  // cleanup takes the listener off again.
  useEffect(() => {
    if (!open) return;
    const closeOnEscape = ({ key }: KeyboardEvent) => {
      if (key !== "Escape") return;
      setOpen(false);
      // The focused item disappears with the popover, so without this the focus would fall back to
      // the page body and a keyboard user would lose their place.
      button.current?.focus();
    };
    addEventListener("keydown", closeOnEscape);
    return () => removeEventListener("keydown", closeOnEscape);
  }, [open]);

  // The outer call runs while rendering and only builds the click handler; the action waits for
  // the press. The order matters: the menu closes and the focus moves first, so that an action
  // which opens something finds the gear button focused, not an item about to vanish.
  const choose = (action: () => void) => () => {
    setOpen(false);
    // What opens now gives the focus back to something that is still there.
    button.current?.focus();
    action();
  };
  // Only actions are taken from the store, so there is no subscription, and changes of the store
  // don't render the menu again.
  const { setScreen, openSettings } = useAppStore.getState();

  return (
    <div className={styles.menu}>
      <SymbolButton
        ref={button}
        symbol={<TabIcon shape={GEAR} />}
        title={t("menu.title")}
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      />
      {open && (
        <>
          {/* biome-ignore lint/a11y: the keyboard closes the menu with Escape */}
          <div className={controls.outside} onClick={() => setOpen(false)} />
          <div className={classNames(controls.popup, styles.popover)}>
            <MenuItem shape={HOUSE} text={t("menu.back")} onClick={choose(() => setScreen("menu"))} />
            <MenuItem shape={GEAR} text={t("menu.settings")} onClick={choose(() => openSettings())} />
            {HAS_DESKTOP_SHELL && <MenuItem shape={POWER} text={t("menu.quit")} onClick={choose(closeAppWindow)} />}
          </div>
        </>
      )}
    </div>
  );
}

interface MenuItemProps {
  /**
   * SVG path data such as `HOUSE`, handed on to `TabIcon`.
   */
  readonly shape: string;
  readonly text: string;
  readonly onClick: () => void;
}

function MenuItem({ shape, text, onClick }: MenuItemProps) {
  return (
    <button type="button" className={classNames(controls.quiet, styles.item)} onClick={onClick}>
      <TabIcon shape={shape} />
      {text}
    </button>
  );
}
