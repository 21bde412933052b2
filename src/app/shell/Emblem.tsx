// The program's mark and name, large, as the splash and the main menu show them in the same place.
import { LogoMark } from "../../ui/controls/brand";
import styles from "./Emblem.module.css";

export function Emblem() {
  return (
    <div className={styles.emblem}>
      <div className={styles.mark}>
        <LogoMark size={256} />
      </div>
      <h1 className={styles.name}>TARVEX</h1>
    </div>
  );
}
