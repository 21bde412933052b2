import styles from "./App.module.css";

/** The root of the interface. */
export function App() {
  return (
    <main className={styles.title}>
      <h1>TARVEX</h1>
      <p>An impact laboratory</p>
    </main>
  );
}
