import controls from "./controls.module.css";
import styles from "./PanelHeader.module.css";
import { SymbolButton } from "./SymbolButton";

interface PanelHeaderProps {
  readonly title: string;
  /** What the button says that closes the panel. */
  readonly close: string;
  /** Without it the panel always shows. */
  readonly onClose?: () => void;
}

/** The title of a dialog, a drawer or a column. */
export function PanelHeader({ title, close, onClose }: PanelHeaderProps) {
  return (
    <div className={styles.header}>
      <h2 className={controls.title}>{title}</h2>
      {onClose && <SymbolButton symbol="✕" title={close} onClick={onClose} />}
    </div>
  );
}
