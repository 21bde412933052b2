// Locks by which the windows and tabs of the browser know of each other: a page that ends, however it ends, lets go.

/** False when another page holds the lock; else this one does, for as long as it lives. Rejects where there are none. */
export function holdLock(name: string): Promise<boolean> {
  return new Promise((resolve, reject) => {
    const holdForGood = (lock: Lock | null) => {
      resolve(lock !== null);
      return lock && new Promise(() => {});
    };
    navigator.locks.request(name, { ifAvailable: true }, holdForGood).catch(reject);
  });
}
