// The panel at the right: the readings of a run, and while the stage is edited the choices for it.
import { type ReactNode, useEffect, useLayoutEffect } from "react";
import { useTranslate } from "../../../i18n/hooks";
import { getLocale } from "../../../i18n/language";
import type { TextKey } from "../../../i18n/translate";
import type { BakeInfo } from "../../../sim/state/bakeInfo";
import { pushBackHandler } from "../../../ui/controls/backStack";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { GEAR, TabIcon } from "../../../ui/controls/icons";
import { useKeptFocus } from "../../../ui/controls/keptFocus";
import { useCompactLayout } from "../../../ui/device/layout";
import { useAppStore } from "../../../ui/state/store";
import { METRES_PER_INCH, useImperial } from "../../../ui/units";
import { isPlayerShown } from "../session/fire";
import { backToCompose, coverRight } from "../session/runControls";
import type { HudSlot, PlayerSession } from "../session/session";
import styles from "./SidePanel.module.css";
import { usePlayer } from "./usePlayer";

interface PanelProps {
  readonly session: PlayerSession;
}

interface Reading {
  readonly key: TextKey;
  /**
   * The session hands out a ref for this name, which is how it gets hold of the element of the
   * row.
   */
  readonly slot: HudSlot;
  /** It tells several things at once. */
  readonly long?: boolean;
}

/**
 * The rows appear in this order. The slot is also the React key of its row, so a slot may stand
 * here only once.
 */
const READINGS: readonly Reading[] = [
  { key: "hud.projectile", slot: "projSpeed" },
  { key: "hud.kineticEnergy", slot: "projKe" },
  { key: "hud.penetration", slot: "pen" },
  { key: "hud.sinceImpact", slot: "contact" },
  { key: "hud.brokenBonds", slot: "broken" },
  { key: "hud.maxTemp", slot: "maxT" },
  { key: "hud.phases", slot: "phase", long: true },
  { key: "hud.reactions", slot: "reaction", long: true },
  { key: "hud.pressure", slot: "pressure", long: true },
  { key: "hud.fission", slot: "fission", long: true },
  { key: "hud.electric", slot: "electric", long: true },
  { key: "hud.active", slot: "active" },
];

/** Whether the panel is shown: a drawer opens and closes in both modes, a column only for the readings. */
export function useSidePanelOpen(session: PlayerSession): boolean {
  const drawerOpen = useAppStore((state) => state.panelOpen);
  // Both sources are read at every drawing, because hooks can't depend on the mode. For a drawer
  // the stored flag decides alone; a column is open in compose mode, and otherwise while
  // readingsOpen is set. The result is a boolean, so a change of the session that leaves the
  // answer as it was causes no new drawing.
  return usePlayer(session, ({ drawerMode, mode, readingsOpen }) =>
    drawerMode ? drawerOpen : mode === "compose" || readingsOpen,
  );
}

/** An open drawer is what the phone's back button closes, unless it is hidden with the player. */
function useClosingDrawer(open: boolean): void {
  const shown = useAppStore(isPlayerShown);
  // What pushBackHandler returns serves as the cleanup of the effect, so it runs when the drawer
  // closes, when the player is hidden and when the panel is unmounted.
  useEffect(() => {
    if (!open || !shown) return;
    return pushBackHandler(() => useAppStore.getState().setPanelOpen(false));
  }, [open, shown]);
}

interface SidePanelProps extends PanelProps {
  /** What the panel holds while the stage is edited. */
  readonly children: ReactNode;
}

/**
 * SidePanel stays mounted while it is closed and merely draws nothing. That lets its effects
 * notice the closing, and it is why the early return has to come after the last hook.
 */
export function SidePanel({ session, children }: SidePanelProps) {
  const t = useTranslate();
  const compact = useCompactLayout();
  const immersive = useAppStore((state) => state.immersive);
  const drawer = usePlayer(session, ({ drawerMode }) => drawerMode);
  const running = usePlayer(session, ({ mode }) => mode === "sim");
  const open = useSidePanelOpen(session);
  const keptFocus = useKeptFocus();
  // A column counts as closed here: it takes no back handler and reports no covered width.
  const drawerOpen = open && drawer;
  useClosingDrawer(drawerOpen);
  // The aside must be in the document before its width can be measured, and a layout effect does
  // that before the browser paints. A closed drawer reports 0, which gives the covered part back
  // to the stage. The width is taken on opening, not again at every drawing.
  useLayoutEffect(() => {
    coverRight(session, drawerOpen ? (keptFocus.ref.current?.offsetWidth ?? 0) : 0);
  }, [session, drawerOpen, keptFocus.ref]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: readings and choices each begin at their top.
  useLayoutEffect(() => {
    // The value of running isn't used here, but it has to stay in the dependencies: readings and
    // choices share one aside, which would otherwise keep its scroll position when they are
    // swapped. A closed panel has no element, hence the check.
    if (keptFocus.ref.current) keptFocus.ref.current.scrollTop = 0;
  }, [running, keptFocus.ref]);
  if (!open) return null;
  return (
    <aside
      {...keptFocus}
      className={classNames(styles.panel, drawer && styles.drawer, (compact || immersive) && styles.underHeader)}
    >
      {running ? <RunReadings session={session} /> : children}
      <button
        type="button"
        className={classNames(controls.button, styles.settings)}
        onClick={() => useAppStore.getState().openSettings()}
      >
        <TabIcon shape={GEAR} />
        {t("menu.settings")}
        <span aria-hidden>›</span>
      </button>
    </aside>
  );
}

/**
 * The dashes are all that React draws for the readings. The session receives the elements by ref,
 * so their text can change without drawing this component again, and React leaves such text alone
 * while the dash in the code stays the same.
 */
function RunReadings({ session }: PanelProps) {
  const t = useTranslate();
  const bakeInfo = usePlayer(session, (state) => state.bakeInfo);
  return (
    <>
      <button
        type="button"
        className={classNames(controls.button, controls.tall, styles.editHint)}
        onClick={() => backToCompose(session)}
      >
        <span aria-hidden>✎</span>
        <span>
          {t("hud.editHint")}
          <small>{t("hud.editHintSub")}</small>
        </span>
      </button>
      <h2 className={controls.heading}>{t("hud.readings")}</h2>
      <dl className={styles.rows}>
        {READINGS.map(({ key, slot, long }) => (
          <Row key={slot} label={t(key)}>
            <span ref={session.slot(slot)} className={classNames(long && styles.long)}>
              -
            </span>
          </Row>
        ))}
      </dl>
      <h2 className={controls.heading}>{t("hud.energy")}</h2>
      <p ref={session.slot("energy")} className={classNames(styles.energy, controls.numeric)}>
        -
      </p>
      {bakeInfo && <SceneFacts info={bakeInfo} />}
    </>
  );
}

/**
 * The fragment keeps dt and dd direct children of the dl that the callers put round the rows.
 */
function Row({ label, children }: { readonly label: string; readonly children: ReactNode }) {
  return (
    <>
      <dt>{label}</dt>
      <dd className={controls.numeric}>{children}</dd>
    </>
  );
}

/**
 * Dormant bodies are left out of the list, but nothing is subtracted from the counts for them.
 * Masses below 1 appear in grams, so 0.008 becomes 8.00 g and 1 becomes 1.00 kg; imperial units
 * don't change that.
 */
function SceneFacts({ info: { particleCount, bondCount, h, bakeMs, bodies } }: { readonly info: BakeInfo }) {
  const t = useTranslate();
  const imperial = useImperial();
  const locale = getLocale();
  // h is in metres: 0.0005 is shown as 0.50 mm, and 0.000254 as 0.010 in. toFixed writes a decimal
  // point in every language, whereas the two counts follow the locale.
  const resolution = imperial
    ? `${(h / METRES_PER_INCH).toFixed(3)} ${t("unit.in")}`
    : `${(h * 1000).toFixed(2)} ${t("unit.mm")}`;
  return (
    <>
      <h2 className={controls.heading}>{t("hud.scene")}</h2>
      <dl className={styles.rows}>
        <Row label={t("hud.particles")}>{particleCount.toLocaleString(locale)}</Row>
        <Row label={t("hud.bonds")}>{bondCount.toLocaleString(locale)}</Row>
        <Row label={t("hud.resolution")}>{resolution}</Row>
        <Row label={t("hud.bake")}>{bakeMs.toFixed(0)} ms</Row>
      </dl>
      <ul className={styles.bodies}>
        {bodies
          .filter(({ dormant }) => !dormant)
          .map(({ id, name, mass }) => (
            <li key={id}>
              {name} · {mass < 1 ? `${(mass * 1000).toFixed(2)} g` : `${mass.toFixed(2)} kg`} (2D)
            </li>
          ))}
      </ul>
    </>
  );
}
