// Covers the start, while the library loads and the player builds itself below.
import { useEffect, useEffectEvent, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { APP_VERSION } from "../../ui/controls/brand";
import { classNames } from "../../ui/controls/classNames";
import cover from "./cover.module.css";
import { Emblem } from "./Emblem";
import styles from "./SplashScreen.module.css";
import { heldProgress, SPLASH_FADE_MS, splashKeyframes, splashStage } from "./splash";

const TICK_MS = 30;

interface SplashScreenProps {
  /** The library has loaded, or failed to. */
  readonly ready: boolean;
  /** Called once, when the splash has faded. */
  readonly onDone: () => void;
}

export function SplashScreen({ ready, onDone }: SplashScreenProps) {
  const t = useTranslate();
  const [progress, setProgress] = useState(0);
  // An effect event reads the `ready` of the latest render. The effect below runs once, so a plain
  // `ready` in it would stay as it was at the first render, and the bar would sit at 0.92 until
  // the wait runs out.
  const isReady = useEffectEvent(() => ready);
  const finish = useEffectEvent(onDone);

  useEffect(() => {
    const start = performance.now();
    const keyframes = splashKeyframes();
    let fade: ReturnType<typeof setTimeout>;
    const tick = setInterval(() => {
      // Progress comes from the time passed, not from the number of ticks, so late ticks make the
      // bar coarser but not slower.
      const reached = heldProgress(keyframes, performance.now() - start, isReady());
      setProgress(reached);
      if (reached < 1) return;
      // The ticking ends before the fade is scheduled; otherwise further ticks would each set a
      // timer and call `finish` again.
      clearInterval(tick);
      fade = setTimeout(() => finish(), SPLASH_FADE_MS);
    }, TICK_MS);
    return () => {
      clearInterval(tick);
      // Until the bar is full `fade` is undefined, which clearTimeout ignores.
      clearTimeout(fade);
    };
  }, []);

  return (
    <div
      role="status"
      className={classNames(cover.cover, styles.splash)}
      style={{ opacity: progress < 1 ? 1 : 0, transitionDuration: `${SPLASH_FADE_MS}ms` }}
    >
      <Emblem />
      <div className={cover.below}>
        <div className={styles.track}>
          <div className={styles.bar} style={{ width: `${(100 * progress).toFixed(1)}%` }} />
        </div>
        <p className={styles.stage}>{t(splashStage(progress))}</p>
      </div>
      <span className={cover.version}>v{APP_VERSION}</span>
    </div>
  );
}
