// The root of the interface: the header, and the screens under it. A screen that has run once keeps running unseen.
import { Component, lazy, type ReactNode, Suspense, useEffect, useState } from "react";
import { useTranslate } from "../i18n/hooks";
import { followLibrary, loadLibrary } from "../library/designs/userLibrary";
import { pageParameter } from "../platformProbes";
import { classNames } from "../ui/controls/classNames";
import controls from "../ui/controls/controls.module.css";
import { setImmersiveScreen } from "../ui/device/fullscreen";
import { useCompactLayout } from "../ui/device/layout";
import { IS_DESKTOP_MODE } from "../ui/device/platform";
import { type DesignKind, editorTab, useAppStore } from "../ui/state/store";
import styles from "./App.module.css";
import { PlayerScreen } from "./player/PlayerScreen";
import { SettingsDialog } from "./settings/SettingsDialog";
import { CompactHeader, WideHeader } from "./shell/Header";
import { IntroDialog } from "./shell/IntroDialog";
import { MainMenu } from "./shell/MainMenu";
import { ReviewPrompt } from "./shell/ReviewPrompt";
import { SplashScreen } from "./shell/SplashScreen";

function MissingScreen() {
  const t = useTranslate();
  return (
    <p role="alert" className={classNames(controls.floating, styles.missing)}>
      {t("app.screenMissing")}
    </p>
  );
}

/**
 * Offline, or once a new version has replaced the files, a screen may be out of reach; another one may fail on damaged
 * data. The others go on without it.
 */
class ScreenGuard extends Component<{ readonly children: ReactNode }> {
  override readonly state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    return this.state.failed ? <MissingScreen /> : <Suspense>{this.props.children}</Suspense>;
  }
}

const LibraryScreen = lazy(async () => ({ default: (await import("../library/LibraryScreen")).LibraryScreen }));

const PaintEditor = lazy(async () => ({ default: (await import("../editor/PaintEditor")).PaintEditor }));

/** For whoever tunes the sound, and asks for it in the address. */
const SoundLabScreen =
  pageParameter("som") === "1"
    ? lazy(async () => ({ default: (await import("../audio/lab/SoundLab")).SoundLab }))
    : null;

followLibrary(() => useAppStore.getState().bumpLibrary(true));

/** Whether the user's designs are in the registries; also when they could not be read. */
function useLibraryReady(): boolean {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    let unmounted = false;
    const settle = (loaded: boolean) => {
      if (unmounted) return;
      if (loaded) useAppStore.getState().bumpLibrary();
      setReady(true);
    };
    loadLibrary().then(
      () => settle(true),
      () => settle(false),
    );
    return () => {
      unmounted = true;
    };
  }, []);
  return ready;
}

/** An editor comes with the first visit to its tab, and then keeps what is drawn in it. */
function EditorScreen({ kind }: { readonly kind: DesignKind }) {
  const active = useAppStore(({ tab }) => tab === editorTab(kind));
  const [visited, setVisited] = useState(false);
  if (active && !visited) setVisited(true);
  if (!visited) return null;
  return (
    <div className={styles.screen} hidden={!active}>
      <ScreenGuard>
        <PaintEditor kind={kind} active={active} />
      </ScreenGuard>
    </div>
  );
}

export function App() {
  const libraryReady = useLibraryReady();
  const t = useTranslate();
  const compact = useCompactLayout();
  const tab = useAppStore((state) => state.tab);
  const screen = useAppStore((state) => state.screen);
  const immersive = useAppStore((state) => state.immersive);
  const settingsOpen = useAppStore(({ settingsTab }) => settingsTab !== null);
  const { setScreen, setImmersive } = useAppStore.getState();

  // The phone's layout has no header to hide, and no button that would bring it back.
  useEffect(() => {
    if (!compact || !immersive) return;
    setImmersive(false);
    setImmersiveScreen(false);
  }, [compact, immersive, setImmersive]);

  // The browser's own key or gesture ends full screen too.
  useEffect(() => {
    const follow = () => {
      if (!document.fullscreenElement) setImmersive(false);
    };
    document.addEventListener("fullscreenchange", follow);
    return () => document.removeEventListener("fullscreenchange", follow);
  }, [setImmersive]);

  return (
    <>
      <div
        className={classNames(styles.app, IS_DESKTOP_MODE && screen !== "game" && styles.away)}
        inert={screen !== "game"}
      >
        {compact ? <CompactHeader /> : <WideHeader />}
        <main className={styles.main}>
          {libraryReady ? (
            <div className={styles.screen} hidden={tab !== "player"}>
              <ScreenGuard>
                <PlayerScreen />
              </ScreenGuard>
            </div>
          ) : (
            <p className={styles.loading}>{t("app.loadingLibrary")}</p>
          )}
          {libraryReady && <EditorScreen kind="projectile" />}
          {libraryReady && <EditorScreen kind="target" />}
          {libraryReady && tab === "library" && (
            <div className={classNames(styles.screen, compact && styles.underHeader)}>
              <ScreenGuard>
                <LibraryScreen />
              </ScreenGuard>
            </div>
          )}
        </main>
      </div>
      {screen === "game" && (
        <>
          <IntroDialog />
          <ReviewPrompt />
        </>
      )}
      {screen === "menu" && <MainMenu />}
      {settingsOpen && screen !== "splash" && (
        <ScreenGuard>
          <SettingsDialog />
        </ScreenGuard>
      )}
      {screen === "splash" && (
        <SplashScreen ready={libraryReady} onDone={() => setScreen(IS_DESKTOP_MODE ? "menu" : "game")} />
      )}
      {/* Not before the player: the page's gestures unlock the sound for whoever asks first, and the lab may be closed. */}
      {SoundLabScreen && libraryReady && screen !== "splash" && (
        <ScreenGuard>
          <SoundLabScreen settings={useAppStore.getState().settings} />
        </ScreenGuard>
      )}
    </>
  );
}
