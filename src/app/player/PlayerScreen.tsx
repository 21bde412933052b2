// The simulation tab. It is mounted once and stays, hidden behind other tabs, for as long as the page lives.
import { useDeferredValue, useEffect, useLayoutEffect, useMemo, useState } from "react";
import { useLanguage } from "../../i18n/hooks";
import { useDesktopLayout } from "../../ui/device/layout";
import { useAppStore } from "../../ui/state/store";
import { mountPlayer } from "./mount";
import { planScene, type ScenePlan } from "./session/scenePlan";
import { PlayerSession } from "./session/session";
import { PlayerView } from "./view/PlayerView";
import { usePlayer } from "./view/usePlayer";

export function PlayerScreen() {
  const drawerMode = useDrawerMode();
  const [session] = useState(() => new PlayerSession(useAppStore.getState().settings, { drawerMode }));
  useLayoutEffect(() => session.set({ drawerMode }), [session, drawerMode]);
  useEffect(() => mountPlayer(session), [session]);
  return <PlayerView session={session} plan={useScenePlan(session)} />;
}

/** Without room beside the stage, the side panel lies over it. */
function useDrawerMode(): boolean {
  const wide = useDesktopLayout();
  return useAppStore(({ immersive }) => immersive) || !wide;
}

function useScenePlan(session: PlayerSession): ScenePlan {
  const maxQuality = useAppStore(({ settings }) => settings.maxQuality);
  const language = useLanguage();
  // A large composition is dragged more smoothly when its estimate may come a little later.
  const composition = useDeferredValue(usePlayer(session, ({ effective }) => effective));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the composer's warnings follow the language.
  return useMemo(() => planScene(composition, maxQuality), [composition, maxQuality, language]);
}
