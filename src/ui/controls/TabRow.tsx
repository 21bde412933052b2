// The tabs of a screen or a dialog, of which one is shown.
import { type ReactNode, useEffect, useRef } from "react";
import { classNames } from "./classNames";
import controls from "./controls.module.css";
import { TabIcon } from "./icons";
import styles from "./TabRow.module.css";

interface TabRowProps<Id> {
  /** A tab with an icon may hide its label where there is no room. */
  readonly tabs: readonly { readonly id: Id; readonly label: string; readonly icon?: string }[];
  readonly shown: Id;
  readonly onShow: (id: Id) => void;
  readonly className?: string;
  /** Stands behind the last tab. */
  readonly children?: ReactNode;
}

export function TabRow<Id extends string>({ tabs, shown, onShow, className, children }: TabRowProps<Id>) {
  const current = useRef<HTMLButtonElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another button is the current one then
  useEffect(() => {
    current.current?.scrollIntoView({ block: "nearest", inline: "nearest" });
  }, [shown]);

  return (
    <nav className={classNames(styles.tabs, className)}>
      {tabs.map(({ id, label, icon }) => (
        <button
          key={id}
          ref={id === shown ? current : undefined}
          type="button"
          className={controls.quiet}
          title={icon && label}
          aria-current={id === shown ? "page" : undefined}
          onClick={() => onShow(id)}
        >
          {icon && <TabIcon shape={icon} />}
          <span>{label}</span>
        </button>
      ))}
      {children}
    </nav>
  );
}
