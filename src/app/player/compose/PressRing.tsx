// The ring round a held finger, with a hint above it. `pressRing.ts` shows, places and hides it.
import type { Ref } from "react";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import styles from "./PressRing.module.css";

interface PressRingProps {
  /**
   * Handed to the root element, through which code outside React can reach the ring.
   */
  readonly ref: Ref<HTMLDivElement>;
  /** From empty to full, ms. */
  readonly totalMs: number;
  readonly label: string;
}

/**
 * A path length of 1 lets the style sheet describe the arc as a fraction of the circle, whatever
 * its radius. An SVG circle starts at the right, so the turn by -90 degrees makes the arc start at
 * the top. The wider wave reaches 67 + 1.5 = 68.5 from the centre, within the 70 that the box
 * allows.
 */
export function PressRing({ ref, totalMs, label }: PressRingProps) {
  return (
    <div ref={ref} className={styles.ring} aria-hidden>
      <svg width="140" height="140" viewBox="0 0 140 140" fill="none" aria-hidden>
        <circle className={styles.disc} cx="70" cy="70" r="46.2" />
        <circle
          className={styles.arc}
          style={{ animationDuration: `${totalMs}ms` }}
          cx="70"
          cy="70"
          r="46.2"
          pathLength="1"
          transform="rotate(-90 70 70)"
        />
        <circle className={styles.wave} cx="70" cy="70" r="67" strokeWidth="3" />
        <circle className={styles.wave} cx="70" cy="70" r="67" strokeWidth="2" />
      </svg>
      <span className={classNames("press-hint", controls.floating, styles.hint)}>{label}</span>
    </div>
  );
}
