// The first choice on a computer: play, or set things up before.
import { type CSSProperties, useEffect, useId, useMemo, useRef } from "react";
import { useTranslate } from "../../i18n/hooks";
import { APP_VERSION } from "../../ui/controls/brand";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { closeAppWindow, HAS_DESKTOP_SHELL } from "../../ui/device/platform";
import { useAppStore } from "../../ui/state/store";
import cover from "./cover.module.css";
import { Emblem } from "./Emblem";
import { LanguageSelect } from "./headerControls";
import styles from "./MainMenu.module.css";

const EMBERS = 28;

/** Where the embers rise, how fast and how large; the same at every start. */
function useEmbers(count: number): readonly CSSProperties[] {
  return useMemo(() => {
    let state = 7;
    const draw = () => {
      state = (state * 16807) % 2147483647;
      return state / 2147483647;
    };
    return Array.from({ length: count }, () => {
      const left = `${(100 * draw()).toFixed(1)}%`;
      // Each is somewhere on its way when the menu appears.
      const animationDelay = `${(-9 * draw()).toFixed(2)}s`;
      const animationDuration = `${(6 + 6 * draw()).toFixed(2)}s`;
      const size = `${(2 + 3 * draw()).toFixed(1)}px`;
      return { left, animationDelay, animationDuration, width: size, height: size };
    });
  }, [count]);
}

function play(): void {
  useAppStore.getState().setScreen("game");
}

/** Enter plays, unless it belongs to a control. */
function useEnterKey(): void {
  useEffect(() => {
    const onKey = (event: KeyboardEvent) => {
      if (event.key !== "Enter" || useAppStore.getState().settingsTab !== null) return;
      const isFree = document.activeElement === document.body;
      // Held since before the menu came, it would end it before anyone has seen it.
      if (!event.repeat && !isFree) return;
      // The press must not go on to a button that has the focus by then.
      event.preventDefault();
      if (!event.repeat) play();
    };
    addEventListener("keydown", onKey);
    return () => removeEventListener("keydown", onKey);
  }, []);
}

export function MainMenu() {
  const t = useTranslate();
  const embers = useEmbers(EMBERS);
  const taglineId = useId();
  const playButton = useRef<HTMLButtonElement>(null);
  useEffect(() => playButton.current?.focus(), []);
  useEnterKey();
  return (
    <section aria-label="TARVEX" aria-describedby={taglineId} className={classNames(cover.cover, styles.menu)}>
      <div className={styles.grid} />
      <div className={styles.embers}>
        {embers.map((style) => (
          <span key={`${style.left} ${style.animationDelay}`} style={style} />
        ))}
      </div>
      <Emblem />
      <div className={cover.below}>
        <p id={taglineId} className={styles.tagline}>
          {t("menu.tagline")}
        </p>
        <div className={styles.choices}>
          <button ref={playButton} type="button" className={controls.primary} onClick={play}>
            ▶ {t("menu.play")}
          </button>
          <button type="button" className={controls.button} onClick={() => useAppStore.getState().openSettings()}>
            {t("menu.settings")}
          </button>
          {HAS_DESKTOP_SHELL && (
            <button type="button" className={controls.button} onClick={closeAppWindow}>
              {t("menu.quit")}
            </button>
          )}
        </div>
      </div>
      <div className={styles.language}>
        <LanguageSelect />
      </div>
      <span className={cover.version}>v{APP_VERSION}</span>
    </section>
  );
}
