// The root of the interface: the header, and the screens under it. A screen that has run once keeps running unseen.
import { useEffect } from "react";
import styles from "./App.module.css";
import { setImmersiveScreen } from "./device/fullscreen";
import { useCompactLayout } from "./device/layout";
import { PlayerScreen } from "./player/PlayerScreen";
import { CompactHeader, WideHeader } from "./shell/Header";
import { useAppStore } from "./state/store";

export function App() {
  const compact = useCompactLayout();
  const tab = useAppStore((state) => state.tab);
  const screen = useAppStore((state) => state.screen);
  const immersive = useAppStore((state) => state.immersive);
  const { setScreen, setImmersive } = useAppStore.getState();

  // Nothing covers the start: the game is on as soon as the page is.
  useEffect(() => {
    if (screen === "splash") setScreen("game");
  }, [screen, setScreen]);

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
    <div className={styles.app}>
      {compact ? <CompactHeader /> : <WideHeader />}
      <main className={styles.main}>
        <div className={styles.screen} hidden={tab !== "player"}>
          <PlayerScreen />
        </div>
      </main>
    </div>
  );
}
