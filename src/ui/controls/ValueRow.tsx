// A value that can be changed: its name with what belongs beside it, and under them mostly a slider.
import type { ComponentProps, ReactNode } from "react";
import { classNames } from "./classNames";
import { SymbolButton } from "./SymbolButton";
import styles from "./ValueRow.module.css";

interface ValueRowProps {
  readonly title: ReactNode;
  /** Stands at the end of the title's line. */
  readonly beside?: ReactNode;
  readonly className?: string;
  readonly children?: ReactNode;
}

export function ValueRow({ title, beside, className, children }: ValueRowProps) {
  return (
    <div className={classNames(styles.row, className)}>
      <div className={styles.top}>
        <span className={styles.label}>{title}</span>
        {beside}
      </div>
      {children}
    </div>
  );
}

/** Takes the value back to the factory's. */
export function ResetButton(button: Omit<ComponentProps<typeof SymbolButton>, "symbol" | "className">) {
  return <SymbolButton symbol="↺" className={styles.reset} {...button} />;
}
