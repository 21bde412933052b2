// The controls above the screens: a bar in wide windows, two small groups in the corners of a phone's screen.
import { useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { APP_VERSION, LogoMark } from "../../ui/controls/brand";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { CornersIcon } from "../../ui/controls/icons";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { TabRow } from "../../ui/controls/TabRow";
import { setImmersiveScreen } from "../../ui/device/fullscreen";
import { ISLAND_REC_SLOT } from "../../ui/device/layout";
import { IS_DESKTOP_MODE } from "../../ui/device/platform";
import { type Tab, useAppStore } from "../../ui/state/store";
import styles from "./Header.module.css";
import { HeaderMenu, LanguageSelect, SettingsButton, SoundToggle } from "./headerControls";

/**
 * These are the buttons, not the screens: the store's Tab tells the two editors apart, and
 * mainTabOf folds them into one.
 */
type MainTab = "builder" | "library" | "player";

/** In the order of their buttons. The builder's button stands for both editors. */
const MAIN_TABS: readonly MainTab[] = ["builder", "library", "player"];

/**
 * "targets" and "projectiles" both give "builder"; the other tabs pass through unchanged. A
 * further editor has to be added here, or no button would be marked for it.
 */
function mainTabOf(tab: Tab): MainTab {
  return tab === "projectiles" || tab === "targets" ? "builder" : tab;
}

function Tabs() {
  const t = useTranslate();
  // The folding happens inside the selector, so going from one editor to the other yields
  // "builder" both times and causes no render here.
  const shown = useAppStore(({ tab }) => mainTabOf(tab));
  const { setTab } = useAppStore.getState();
  // "builder" is no screen that setTab could show, so it is replaced by the editor that the
  // store's builder field names. That field is read at the press, not at the render, and is thus
  // up to date without a subscription.
  return (
    <TabRow
      tabs={MAIN_TABS.map((id) => ({ id, label: t(`app.tab.${id}`) }))}
      shown={shown}
      onShow={(id) => setTab(id === "builder" ? useAppStore.getState().builder : id)}
    />
  );
}

export function WideHeader() {
  const t = useTranslate();
  const immersive = useAppStore((state) => state.immersive);
  // The store's flag and the device's screen are changed together, and both buttons go through
  // here, so that neither is switched alone. It should stay a direct part of the click: browsers
  // refuse fullscreen requests that don't come from a user's action.
  const switchTo = (on: boolean) => {
    useAppStore.getState().setImmersive(on);
    setImmersiveScreen(on);
  };
  // The whole bar gives way to a single button, which is then the only way back that this header
  // offers. The hooks stand above this branch because it returns early.
  if (immersive) {
    const title = t("app.exitFullscreen");
    return (
      <button
        type="button"
        className={classNames(controls.button, controls.square, styles.exit)}
        title={title}
        aria-label={title}
        onClick={() => switchTo(false)}
      >
        <CornersIcon inwards />
      </button>
    );
  }
  // The wide bar is the place where desktop mode matters: it gets a menu where other devices get
  // the plain settings button.
  return (
    <header className={styles.bar}>
      <LogoMark size={28} />
      <h1 className={styles.name}>Tarvex</h1>
      <Tabs />
      <div className={styles.end}>
        <SoundToggle />
        <LanguageSelect />
        {IS_DESKTOP_MODE ? <HeaderMenu /> : <SettingsButton />}
        <SymbolButton symbol={<CornersIcon />} title={t("app.fullscreen")} onClick={() => switchTo(true)} />
      </div>
      <span className={styles.version}>v{APP_VERSION}</span>
    </header>
  );
}

export function CompactHeader() {
  // The exact tab is kept and folded only for the comparison below, because the panel button
  // belongs to the player alone. While an editor is shown, the right group is absent as a whole,
  // and with it the element with the id ISLAND_REC_SLOT; whatever looks for that slot can find it
  // only on the library and player tabs.
  const tab = useAppStore((state) => state.tab);
  return (
    <>
      <header className={classNames(controls.floating, styles.island, styles.left)}>
        <h1 className={styles.mark} aria-label="Tarvex">
          <LogoMark size={28} />
        </h1>
        <FoldingTabs />
      </header>
      {mainTabOf(tab) !== "builder" && (
        <div className={classNames(controls.floating, styles.island, styles.right)}>
          <span id={ISLAND_REC_SLOT} className={styles.slot} />
          <SoundToggle />
          <SettingsButton />
          {tab === "player" && <PanelButton />}
        </div>
      )}
    </>
  );
}

function FoldingTabs() {
  const t = useTranslate();
  // The state is local and starts unfolded each time the header is mounted. Folding removes the
  // tabs from the page instead of hiding them, so they can't take the focus either.
  const [folded, setFolded] = useState(false);
  return (
    <>
      {!folded && <Tabs />}
      <SymbolButton
        symbol={folded ? "›" : "‹"}
        title={t(folded ? "app.showTabs" : "app.hideTabs")}
        aria-expanded={!folded}
        onClick={() => setFolded(!folded)}
      />
    </>
  );
}

/**
 * Passing a function to setPanelOpen makes the toggle work from the value in the store at that
 * moment, not from the one last rendered.
 */
function PanelButton() {
  const t = useTranslate();
  const panelOpen = useAppStore((state) => state.panelOpen);
  return (
    <SymbolButton
      symbol={panelOpen ? "✕" : "☰"}
      title={t(panelOpen ? "player.closePanel" : "player.openPanel")}
      aria-pressed={panelOpen}
      onClick={() => useAppStore.getState().setPanelOpen((wasOpen) => !wasOpen)}
    />
  );
}
